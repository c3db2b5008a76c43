import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import { RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import { priceAxis, priceBars, socStyle, tariffStyles } from '@shared/components/chart/schedule-plot';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { findSmallestNumber } from '@shared/utils/array-utils';
import { ValueConverter } from '@shared/utils/history-utils';
import { State } from '@shared/utils/time-of-use-tariff-utils';

/** Each quarter of an hour as high as its price, in the colour of what the storage did. */
export function pricesByState(id: string, currency: string | null, translate: Translate): ChartDefinition {
  return {
    input: [
      { name: 'QuarterlyPrice', scale: 1, powerChannel: `${id}/QuarterlyPrices` },
      { name: 'StateMachine', scale: 1, powerChannel: `${id}/StateMachine` },
      { name: 'Soc', scale: 1, powerChannel: '_sum/EssSoc' },
      { name: 'GridBuy', scale: 1000, powerChannel: '_sum/GridActivePower', converter: ValueConverter.NEGATIVE_AS_ZERO },
    ],
    output(data) {
      const prices = data['QuarterlyPrice'];
      const states = data['StateMachine']?.map(nearestState) ?? [];
      return [
        ...tariffStyles(translate).map(({ state, ...style }) => {
          const { data, ...bars } = priceBars({ ...style, opacity: 0.5, order: 2 }, prices ?? [], states, state);
          return { ...bars, stack: 1, converter: () => prices && data };
        }),
        { ...socStyle(translate), order: 1, converter: () => data['Soc'] },
        {
          name: translate.instant('General.gridBuyAdvanced'),
          color: Colors.BLUE_GREY,
          opacity: 0.2,
          type: 'line',
          yAxisId: ChartAxis.RIGHT_2,
          order: 0,
          formatNumber: '1.0-2',
          hiddenOnInit: true,
          converter: () => data['GridBuy'],
        },
      ];
    },
    yAxes: [priceAxis(currency), RIGHT_PERCENT_AXIS, { unit: YAxisType.POWER, yAxisId: ChartAxis.RIGHT_2, displayGrid: false }],
    tooltip: { formatNumber: '1.1-4' },
  };
}

/** The site gives the mean of a quarter of an hour, which may lie between the states. */
function nearestState(mean: Value): State | null {
  if (mean == null) {
    return null;
  }
  return mean < 0.5 ? State.DelayDischarge : mean > 2.5 ? State.ChargeGrid : State.Balancing;
}

/** A little below the lowest price, so that it still has a bar, and never above it. */
export function getMinimumAxisValue(prices: readonly (readonly Value[])[]): number {
  const lowest = Math.floor(findSmallestNumber(prices.map(series => findSmallestNumber(series))) ?? 0);
  return Math.min(lowest, Math.floor(lowest - 0.05 * lowest));
}
