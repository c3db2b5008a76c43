/*
 * Compares larger batteries with the present one, which is the first entry of the simulation.
 * compareExtensions yields plain numbers, on which both the table and the chart build, so the two
 * can't disagree. getTableData turns them into texts for a given language, and only there do watts
 * become kilowatts.
 */
import { IF_NUMBER } from '@shared/format/converter';
import { formatNumber } from '@shared/format/format-number';
import type { SimulationEntry } from '@shared/jsonrpc/simulation';
import type { Value } from '@shared/type/value';
import { divideSafely, subtractSafely } from '@shared/utils/arithmetic';
import { add } from '@shared/utils/calendar';

/** The year that has ended yesterday. */
export function analysisWindow(now: Date): { fromDate: Date; toDate: Date } {
  const toDate = add(-1, 'day', now);
  return { fromDate: add(-1, 'year', toDate), toDate };
}

/** What each larger battery adds to the present one, and what it saves. */
export function compareExtensions([present, ...larger]: readonly SimulationEntry[]) {
  // Size is reckoned as larger minus present, but purchases as present minus larger, so a saving
  // is positive: 138,600 less 128,700 cents makes 99 euros. An empty list is harmless, although
  // present is then undefined, because there is no larger entry for which it would be read.
  return larger.map(entry => ({
    entry,
    modules: subtractSafely(entry.numberOfModules, present.numberOfModules),
    watts: subtractSafely(entry.kWPeak, present.kWPeak),
    wattHours: subtractSafely(entry.capacity, present.capacity),
    savedKilowattHours: subtractSafely(present.gridBuy, entry.gridBuy),
    savedEuros: divideSafely(subtractSafely(present.gridBuyCosts, entry.gridBuyCosts), 100),
  }));
}

export function getTableData(entries: readonly SimulationEntry[], locale: string) {
  // The keys are referred to by ROWS in the detail table.
  return compareExtensions(entries).map(({ entry, modules, watts, wattHours, savedEuros }) => ({
    numberOfModulesDiff: IF_NUMBER(modules, count => `+ ${count}`),
    gridSaving: FORMAT_EUROS(savedEuros, locale),
    maxChargeDischargePowerIncrease: FORMAT_TO_INCREASE(watts, locale),
    totalChargeDischargePower: FORMAT_TO_TOTAL(entry.kWPeak, 'kW', locale),
    capacityIncrease: FORMAT_TO_INCREASE(wattHours, locale),
    totalCapacity: FORMAT_TO_TOTAL(entry.capacity, 'kWh', locale),
  }));
}

function FORMAT_TO_INCREASE(value: Value, locale: string): string {
  // 1120 becomes "+ 1.12" in English: at most two decimals, and none if they aren't needed. A
  // missing value leaves the cell empty.
  return value == null ? '' : IF_NUMBER(value, number => `+ ${formatNumber(number / 1000, '1.0-2', locale)}`);
}

function FORMAT_TO_TOTAL(value: Value, label: string, locale: string): string {
  return value == null ? '' : IF_NUMBER(value, number => `(= ${formatNumber(number / 1000, '1.0-2', locale)} ${label})`);
}

function FORMAT_EUROS(value: Value, locale: string): string {
  // Nothing saved and nothing known both give a dash, as 0 and null are falsy. A loss is not, and
  // appears with its minus sign.
  return value ? formatNumber(value, '1.2-2', locale) : '-';
}
