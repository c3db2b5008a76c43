/*
 * Describes the lines for a controller that delays selling: its two limits, and the power sold at
 * its meter. The channels to query are taken from the same entries as the lines, so a line can't
 * lack its channel.
 */
import { meterChannels } from '@shared/edge/watched-meter';
import { ValueConverter } from '@shared/utils/history-utils';
import { CHARGE_LIMIT, type DescribeLimits, DISCHARGE_LIMIT, METER_LINE } from '../limit-lines';

export const DELAYED_SELLING: DescribeLimits = (controller, translate) => {
  const limits = [
    {
      ...CHARGE_LIMIT,
      name: translate.instant('Edge.Index.Widgets.DelayedSellToGrid.sellToGridPowerLimit'),
      channel: `${controller.id}/_PropertySellToGridPowerLimit`,
    },
    {
      ...DISCHARGE_LIMIT,
      name: translate.instant('Edge.Index.Widgets.DelayedSellToGrid.continuousSellToGridPower'),
      channel: `${controller.id}/_PropertyContinuousSellToGridPower`,
    },
  ];
  // One line for each address that the meter gives. Selling is negative there, so -3000 becomes
  // 3000.
  const sold = meterChannels(controller, ['ActivePower']).map(address => ({
    ...METER_LINE,
    name: translate.instant('General.gridSell'),
    channel: String(address),
    converter: ValueConverter.POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE,
  }));
  return { channels: [...limits, ...sold].map(({ channel }) => channel), lines: [...sold, ...limits], storageDash: [10, 10] };
};
