/*
 * Turns a model's answers into the tables of the summary: general data first, then the people and,
 * if it differs from the customer's, the battery's location. The model finally appends its own
 * tables to the same array.
 */
import { environment } from '@environments/environment';
import { exactValue } from '@shared/format/exact-value';
import { toTranslatedString, Category } from '@shared/jsonrpc/commissioning';
import { type Person, type SummaryTable, ratingOf } from '../../answers';
import { IbnUtils } from '../../ibn-utils';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';

/** All that has been answered: what every system has, then the model's own. */
export function summaryTables(ibn: StorageSystemIbn, edgeId: string, now: Date): SummaryTable[] {
  const { answers, translate } = ibn;
  const { lineSideMeterFuse: fuse, installer, customer, location } = answers;
  const text = (name: string) =>
    translate.instant(`INSTALLATION.CONFIGURATION_SUMMARY.${name}`, { edgeShortName: environment.edgeShortName });
  const tableOf = (header: Category, person: Person) => ({ header, rows: IbnUtils.fillData(person, header, translate) });
  const tables: SummaryTable[] = [
    {
      header: Category.GENERAL,
      rows: [
        { label: text('TIME_OF_INSTALLATION'), value: now.toLocaleString() },
        { label: text('EDGE_NUMBER'), value: edgeId },
        { label: toTranslatedString(fuse.category, translate)!, value: exactValue(ratingOf(fuse), 'A') },
      ],
    },
    tableOf(Category.INSTALLER, installer),
    tableOf(Category.CUSTOMER, customer),
    ...(location.isEqualToCustomerData ? [] : [tableOf(Category.BATTERY_LOCATION, location)]),
  ];
  // The model pushes into this very array and its result isn't used, so the call has to stand
  // before the return, and its tables land after the common ones.
  ibn.addSystemSpecificFields(tables);
  return tables;
}
