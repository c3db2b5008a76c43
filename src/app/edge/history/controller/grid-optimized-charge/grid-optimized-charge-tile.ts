/*
 * Describes the tile that shows how long a grid-optimized charge controller was in each of three
 * states, from the seconds that its channels count.
 */
import { FORMAT_SECONDS_TO_DURATION } from '@shared/format/converter';
import { Language } from '@shared/type/language';
import { type DescribeDurations, FILTER_NULL_WITH_THRESHOLD } from '../duration-tile';

/**
 * Text key first, then the channel without its component; the tile keeps this order.
 */
const ROWS = [
  ['Edge.Index.Widgets.GridOptimizedCharge.chargingDelayed', 'AvoidLowChargingTime'],
  ['Edge.Index.Widgets.GridOptimizedCharge.State.chargeLimitActive', 'DelayChargeTime'],
  ['Edge.Index.Widgets.GridOptimizedCharge.gridFeedInLimitationAvoided', 'SellToGridLimitTime'],
];

/**
 * The filter drops a row of 59 seconds or less, so the tile can be left with its title alone.
 */
export const OPTIMIZED_CHARGE_DURATIONS: DescribeDurations = (translate, { id, alias }) => ({
  title: alias,
  icon: { name: 'ax-grid-storage', color: 'normal' },
  link: [id, 'gridOptimizedChargeChart'],
  format: FORMAT_SECONDS_TO_DURATION(Language.numberLocale()),
  rows: ROWS.map(([name, channelId]) => ({
    name: translate.instant(name),
    channel: `${id}/${channelId}`,
    filter: FILTER_NULL_WITH_THRESHOLD,
  })),
});
