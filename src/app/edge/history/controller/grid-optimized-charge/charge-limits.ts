/*
 * Defines the two charts of a grid-optimized charge controller: the storage's charge between its
 * limits, and the power sold to the grid against its maximum. Each definition names its inputs,
 * and output receives their series under the same names, so a renamed input must be renamed there
 * too. The calculating converters use `?.`, since a series may be missing.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import { ENERGY_AXIS, RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { meterChannels } from '@shared/edge/watched-meter';
import { ChartAxis } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import { multiplySafely, subtractSafely } from '@shared/utils/arithmetic';
import { ValueConverter } from '@shared/utils/history-utils';

const { NEGATIVE_AS_ZERO, POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE } = ValueConverter;
/**
 * The dash pattern of the limits, which tells them from the solid lines of power.
 */
const DOTTED = [3, 3];
/** The storage steps in a little before the limit, so that the production is never throttled. */
const SHARE_WITH_CHARGE = 0.95;

/** The two limits of the charge, and what the storage made of them. */
export function chargeLimits(id: string, translate: Translate): ChartDefinition {
  return {
    input: [
      { name: 'maximum', scale: 1000, powerChannel: `${id}/DelayChargeMaximumChargeLimit` },
      { name: 'minimum', scale: 1000, powerChannel: `${id}/SellToGridLimitMinimumChargeLimit`, converter: NEGATIVE_AS_ZERO },
      { name: 'dcProduction', scale: 1000, powerChannel: '_sum/ProductionDcActualPower' },
      { name: 'storage', scale: 1000, powerChannel: '_sum/EssActivePower' },
      { name: 'soc', scale: 1, powerChannel: '_sum/EssSoc' },
    ],
    // The first three lines are powers on the same axis; only the state of charge goes to the
    // right one, in percent.
    output: ({ maximum, minimum, dcProduction, storage, soc }) => [
      {
        name: translate.instant('Edge.Index.Widgets.GridOptimizedCharge.maximumCharge'),
        color: Colors.YELLOW,
        borderDash: DOTTED,
        converter: () => maximum,
      },
      {
        name: translate.instant('Edge.Index.Widgets.GridOptimizedCharge.minimumCharge'),
        color: Colors.RED,
        borderDash: DOTTED,
        converter: () => minimum,
      },
      {
        name: translate.instant('General.CHARGE'),
        color: Colors.GREEN,
        // The storage's power includes the DC production, so that is taken off first; what is
        // negative then is charging. With 1.5 from the storage and 2 from DC production the
        // difference is -0.5, drawn as a charge of 0.5. With 3 and 2 the battery discharges, and
        // the line stays at 0.
        converter: () => storage?.map((power, index) => POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE(subtractSafely(power, dcProduction?.[index]))),
      },
      {
        name: translate.instant('General.soc'),
        ...Colors.STATE_OF_CHARGE,
        borderDash: [10, 10],
        yAxisId: ChartAxis.RIGHT,
        converter: () => soc,
      },
    ],
    yAxes: [ENERGY_AXIS, RIGHT_PERCENT_AXIS],
    tooltip: { formatNumber: '1.0-2' },
  };
}

/** What was sold, and what might have been. */
export function sellLimits(id: string, controller: EdgeComponent | undefined, translate: Translate): ChartDefinition {
  const limit = { borderDash: DOTTED, hideShadow: true };
  // Where meterChannels gives no address, no `sold` input is asked for, and the line of that name
  // has no series. The meter's power is negative while selling, so the converter turns -3 into 3
  // and makes 0 of what is bought.
  return {
    input: [
      ...meterChannels(controller, ['ActivePower']).map(address => ({
        name: 'sold',
        scale: 1000,
        powerChannel: String(address),
        converter: POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE,
      })),
      { name: 'maximum', scale: 1000, powerChannel: `${id}/_PropertyMaximumSellToGridPower` },
      { name: 'production', scale: 1000, powerChannel: '_sum/ProductionActivePower' },
    ],
    output: ({ sold, maximum, production }) => [
      { name: translate.instant('General.gridSell'), color: Colors.PURPLE, converter: () => sold },
      {
        ...limit,
        name: translate.instant('Edge.Index.Widgets.GridOptimizedCharge.maximumGridFeedIn'),
        color: Colors.YELLOW,
        converter: () => maximum,
      },
      {
        ...limit,
        name: translate.instant('Edge.Index.Widgets.GridOptimizedCharge.MAXIMUM_GRIDSELL_WITH_CHARGE'),
        color: Colors.RED,
        // Derived from the same series as the line above, so no further channel is needed: a
        // maximum of 10 puts this line at 9.5.
        converter: () => maximum?.map(power => multiplySafely(power, SHARE_WITH_CHARGE)),
      },
      { name: translate.instant('General.production'), color: 'rgb(45,143,171)', converter: () => production },
    ],
    yAxes: [ENERGY_AXIS],
    tooltip: { formatNumber: '1.0-2' },
  };
}
