import type { Category, SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { type Answers, countryOf, type SummaryRow } from '../answers';
import { View } from '../enums';
import { IbnUtils } from '../ibn-utils';
import { yesOrNo } from '../protocol';
import type { StorageSystemIbn } from './storage-system-ibn';

const RESERVE = 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE';

/** A row of the summary or of the protocol with its label still as a key; false where there is none. */
export type Line = [key: string, value: SummaryRow['value'], params?: Record<string, unknown>] | false;

export function toRows(translate: Translate, ...lines: Line[]): SummaryRow[] {
  return lines.filter(line => line !== false).map(([key, value, params]) => ({ label: translate.instant(key, params), value }));
}

/** The protocol holds texts only, and leaves a zero blank. */
export function toItems(category: Category, rows: SummaryRow[]): SetupProtocol['items'] {
  return rows.map(({ label, value }) => ({ category, name: label, value: String(value || '') }));
}

/** The rows of the protocol about emergency power. */
export function reserveRows({ answers, translate }: Pick<StorageSystemIbn, 'answers' | 'translate'>): SummaryRow[] {
  const { isEnabled, isReserveSocEnabled, value } = answers.emergencyReserve;
  return toRows(
    translate,
    [`${RESERVE}.EMERGENCY_RESERVE_LABEL`, yesOrNo(isEnabled, translate), { symbol: '?' }],
    isEnabled && isReserveSocEnabled === true && [`${RESERVE}.EMERGENCY_RESERVE`, value, { symbol: '[%]' }],
  );
}

/** The rows of the summary's table "Battery". A system that isn't asked about emergency power has none. */
export function addCustomBatteryData({
  answers,
  facts,
  translate,
  views,
}: Pick<StorageSystemIbn, 'answers' | 'facts' | 'translate' | 'views'>): SummaryRow[] {
  const { isEnabled, isReserveSocEnabled, value } = answers.emergencyReserve;
  const hasEmergencyPower = views.includes(View.ConfigurationEmergencyReserve);
  return toRows(
    translate,
    hasEmergencyPower && [`${RESERVE}.EMERGENCY_RESERVE_LABEL`, yesOrNo(isEnabled, translate), { symbol: '' }],
    hasEmergencyPower &&
      isEnabled && [`${RESERVE}.EMERGENCY_RESERVE`, isReserveSocEnabled ? `${value} %` : yesOrNo(false, translate), { symbol: '' }],
    ['Index.TYPE', facts.systemType],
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
