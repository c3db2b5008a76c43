import type { Category, SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { type Answers, countryOf, type EmergencyReserve, type SummaryRow } from '../answers';
import type { SystemType } from '../enums';
import { IbnUtils } from '../ibn-utils';
import { yesOrNo } from '../protocol';

/** A row of the summary or of the protocol with its label still as a key; false where there is none. */
export type Line = [key: string, value: SummaryRow['value'], params?: Record<string, unknown>] | false;

export function toRows(translate: Translate, ...lines: Line[]): SummaryRow[] {
  return lines.filter(line => line !== false).map(([key, value, params]) => ({ label: translate.instant(key, params), value }));
}

/** The protocol holds texts only, and leaves a zero blank. */
export function toItems(category: Category, rows: SummaryRow[]): SetupProtocol['items'] {
  return rows.map(({ label, value }) => ({ category, name: label, value: String(value || '') }));
}

/** The rows of the summary's table "Battery". */
export function batteryRows({ isEnabled, value }: EmergencyReserve, systemType: SystemType, translate: Translate): SummaryRow[] {
  const reserve = 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE';
  return toRows(
    translate,
    [`${reserve}.IS_ACTIVATED`, yesOrNo(isEnabled, translate)],
    isEnabled && [`${reserve}.EMERGENCY_RESERVE_VALUE`, value],
    ['Index.TYPE', systemType],
  );
}

export function countryRow(answers: Answers, translate: Translate): SummaryRow {
  return {
    label: translate.instant('INSTALLATION.CONFIGURATION_SUMMARY.COUNTRY_SETTING'),
    value: IbnUtils.getCountryLabel(countryOf(answers), translate),
  };
}

export function limiterRow({ isController14aActivated }: Answers, translate: Translate): SummaryRow {
  return { label: translate.instant('INSTALLATION.CONFIGURATION_ESS_LIMITER.TITLE'), value: yesOrNo(isController14aActivated, translate) };
}
