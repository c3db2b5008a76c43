import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import type { DescribeDurations } from '../duration-tile';

const ROWS = [
  ['Edge.Index.Widgets.GridOptimizedCharge.chargingDelayed', 'AvoidLowChargingTime'],
  ['Edge.Index.Widgets.GridOptimizedCharge.State.chargeLimitActive', 'DelayChargeTime'],
  ['Edge.Index.Widgets.GridOptimizedCharge.gridFeedInLimitationAvoided', 'SellToGridLimitTime'],
];

const isAMinute = (seconds: ChannelValue) => Number(seconds) > 59;

export const OPTIMIZED_CHARGE_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'ax-grid-storage', color: 'normal' },
  link: [id, 'gridOptimizedChargeChart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: ROWS.map(([name, channelId]) => ({ name: translate.instant(name), channel: `${id}/${channelId}`, filter: isAMinute })),
});
