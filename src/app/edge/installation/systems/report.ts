import type { Category, SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { AbstractIbn } from '../abstract-ibn';
import type { SummaryRow } from '../answers';
import { IbnUtils } from '../ibn-utils';
import { yesOrNo } from '../protocol';

/** A row of the summary or of the protocol with its label still as a key; false where there is none. */
export type Line = [key: string, value: SummaryRow['value'], params?: Record<string, unknown>] | false;

export function toRows({ translate }: AbstractIbn, ...lines: Line[]): SummaryRow[] {
  return lines.filter(line => line !== false).map(([key, value, params]) => ({ label: translate.instant(key, params), value }));
}

/** The protocol holds texts only, and leaves a zero blank. */
export function toItems(category: Category, rows: SummaryRow[]): SetupProtocol['items'] {
  return rows.map(({ label, value }) => ({ category, name: label, value: String(value || '') }));
}

export function countryRow({ country, translate }: AbstractIbn): SummaryRow {
  return {
    label: translate.instant('INSTALLATION.CONFIGURATION_SUMMARY.COUNTRY_SETTING'),
    value: IbnUtils.getCountryLabel(country, translate),
  };
}

export function limiterRow({ isController14aActivated, translate }: AbstractIbn): SummaryRow {
  return { label: translate.instant('INSTALLATION.CONFIGURATION_ESS_LIMITER.TITLE'), value: yesOrNo(isController14aActivated, translate) };
}
