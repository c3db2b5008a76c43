import { writeNumber } from '@shared/format/typed-number';
import type { AlertingSetting } from '@shared/jsonrpc/backend';
import { Language } from '@shared/type/language';
import type { Translate } from '@shared/type/translate';

/** Delays are minutes. */
const NO_ALERTING = 0;
const USUAL_DELAYS = [15, 60, 1440];

const UNITS = [
  { minutes: 1440, one: 'General.TIME.DAY', many: 'General.TIME.DAYS' },
  { minutes: 60, one: 'General.TIME.HOUR', many: 'General.TIME.HOURS' },
  { minutes: 1, one: 'General.TIME.MINUTE', many: 'General.TIME.MINUTES' },
];

/** One user's setting on the screen. The delay is kept while the alerting is switched off. */
export interface AlertingRow {
  readonly stored: AlertingSetting;
  readonly isActive: boolean;
  readonly delay: number;
  readonly isChanged: boolean;
}

export function toRow(stored: AlertingSetting): AlertingRow {
  const isActive = stored.offlineEdgeDelay > NO_ALERTING;
  return { stored, isActive, delay: isActive ? stored.offlineEdgeDelay : USUAL_DELAYS[0], isChanged: false };
}

/** The delays for faults and warnings go back as they came. */
export function toSetting({ stored, isActive, delay }: AlertingRow): AlertingSetting {
  const { userLogin, warningEdgeDelay, faultEdgeDelay } = stored;
  return { userLogin, offlineEdgeDelay: isActive ? delay : NO_ALERTING, warningEdgeDelay, faultEdgeDelay };
}

/** The usual ones, and after them what somebody has stored besides. */
export function delayOptions(...rows: AlertingRow[]): number[] {
  return [...new Set([...USUAL_DELAYS, ...rows.map(({ stored }) => toRow(stored).delay)])];
}

export function getLabelToDelay(delay: number, translate: Translate): string {
  if (delay <= NO_ALERTING) {
    return translate.instant('Edge.Config.ALERTING.DEACTIVATED');
  }
  const unit = UNITS.find(({ minutes }) => delay >= minutes) ?? UNITS[2];
  const count = delay / unit.minutes;
  return `${writeNumber(count, { locale: Language.numberLocale() })} ${translate.instant(count === 1 ? unit.one : unit.many)}`;
}
