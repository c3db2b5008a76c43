/* What the charts of a controller's plans are put together from. */
import type { ScheduleEntry } from '@shared/jsonrpc/component';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { getChartCurrencyUnitLabel } from '@shared/type/currency';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS, ValueConverter } from '@shared/utils/history-utils';
import { formatPrice, State, TARIFF_STATES } from '@shared/utils/time-of-use-tariff-utils';
import { Colors } from './colors';
import type { Dataset, DatasetStyle, TimeAxis, YAxis } from './plot';

export const POWER_AXIS: YAxis = { unit: YAxisType.POWER, yAxisId: ChartAxis.LEFT, scale: { min: 'auto', max: 'auto' } };

export function priceAxis(currency: string | null): YAxis {
  return {
    unit: YAxisType.CURRENCY,
    yAxisId: ChartAxis.LEFT,
    customTitle: getChartCurrencyUnitLabel(currency),
    scale: { dynamicScale: true },
  };
}

/** For the charts of popups, which show the hours around now. */
export function popupTimeAxis(times: readonly number[]): TimeAxis {
  return { times, timeFormat: 'hour', shortHours: true };
}

/** A bar as high as its price, given for a megawatt hour, wherever the controller is in one state. */
export function priceBars(style: DatasetStyle, prices: readonly Value[], states: readonly Value[], state: number): Dataset {
  const data = prices.map((price, index) => (states[index] === state ? formatPrice(price) : null));
  return { type: 'bar', order: 1, opacity: 0.8, formatNumber: '1.0-4', ...style, data };
}

/** From watts. */
export function powerLine(style: DatasetStyle & { hidden?: boolean }, powers: readonly Value[]): Dataset {
  return { type: 'line', order: 1, opacity: 0.2, ...style, data: CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(powers) };
}

/** Buying and selling, hidden at first, and the production: with these every forecast begins. */
export function forecastLines(schedule: readonly Pick<ScheduleEntry, 'grid' | 'production'>[], translate: Translate): Dataset[] {
  const grid = schedule.map(({ grid }) => grid);
  return [
    powerLine(
      { name: translate.instant('General.gridBuy'), color: Colors.BLUE_GREY, hidden: true },
      grid.map(ValueConverter.NEGATIVE_AS_ZERO),
    ),
    powerLine(
      { name: translate.instant('General.gridSell'), color: Colors.PURPLE, hidden: true },
      grid.map(ValueConverter.POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE),
    ),
    powerLine(
      { name: translate.instant('General.production'), color: Colors.BLUE },
      schedule.map(({ production }) => production),
    ),
  ];
}

/** Of the state of charge beside prices or powers. */
export function socStyle(translate: Translate): DatasetStyle {
  return {
    name: translate.instant('General.soc'),
    ...Colors.STATE_OF_CHARGE,
    // A filling would wash out the colours of the bars beneath it.
    hideShadow: true,
    type: 'line',
    yAxisId: ChartAxis.RIGHT,
    borderDash: [10, 10],
    formatNumber: '1.0-0',
  };
}

/** A tariff controller's states in the order of the legend. They have the same colours in its plan and in its history. */
export function tariffStyles(translate: Translate): (DatasetStyle & { state: State })[] {
  return [
    { state: State.Balancing, color: 'rgb(51,102,0)', darkColor: 'rgb(112,168,56)' },
    { state: State.ChargeGrid, color: 'rgb(0,204,204)', opacity: 0.5 },
    { state: State.DelayDischarge, color: 'rgb(0,0,0)', darkColor: 'rgb(236,238,244)' },
  ].map(style => ({ ...style, name: translate.instant(TARIFF_STATES[style.state].text) }));
}
