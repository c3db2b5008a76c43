import { formatNumber } from '@shared/format/format-number';
import { YAxisType } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { addSafely } from '@shared/utils/arithmetic';
import { findBiggestNumber, findSmallestNumber } from '@shared/utils/array-utils';
import { formatSecondsToDuration } from '@shared/utils/time-utils';
import { getUnitText, getValueText, type Wording } from './chart-texts';
import type { ChartType, Dataset, Plot, YAxis } from './plot';

export const NUMBER_OF_Y_AXIS_TICKS = 7;

/** What is absent is left to the drawing. */
export interface Bounds {
  readonly min?: number;
  readonly max?: number;
  readonly stepSize?: number;
}

/** The ticks tell minutes, above a day hours: a fifth of the axis is a whole number of them. */
const FIVE_MINUTES = 300;
const FIVE_HOURS = 18_000;
const DAY = 86_400;

const FIXED_BOUNDS: Partial<Record<YAxisType, Bounds>> = {
  [YAxisType.RELAY]: { min: 0, max: 1, stepSize: 1 },
  [YAxisType.PERCENTAGE]: { min: 0, max: 100, stepSize: 20 },
  [YAxisType.HEAT_PUMP]: { min: 1, max: 4, stepSize: 1 },
  [YAxisType.HEATING_ELEMENT]: { min: 0, max: 3, stepSize: 1 },
};

/** From the lowest to the highest value that is shown on the axis, in five steps. */
export function getScaleOptions(datasets: readonly Dataset[], axis: YAxis, chartType: ChartType): Bounds {
  const fixed = FIXED_BOUNDS[axis.unit];
  if (fixed) {
    return fixed;
  }
  const shown = datasets.filter(({ hidden, yAxisId }) => !hidden && yAxisId === axis.yAxisId);
  const series = chartType === 'bar' ? sumUpStacks(shown) : shown.map(({ data }) => data);
  const [least, most] = [findSmallestNumber(series.map(findSmallestNumber)), findBiggestNumber(series.map(findBiggestNumber))];
  if (least === null || most === null) {
    return {};
  }
  // The lowest bar must still be one.
  const start = chartType === 'bar' ? least - 0.05 * Math.abs(least) : least;
  const {
    dynamicScale,
    min = Math.floor(dynamicScale ? start : Math.min(least, 0)),
    max = Math.ceil(Math.max(most, 0)),
  } = axis.scale ?? {};
  if (min === 'auto' || max === 'auto') {
    // Without anything below it, an upper end of 0 would turn the axis down.
    return { min: min === 'auto' ? undefined : min, max: max === 'auto' || max <= Math.min(least, 0) ? undefined : max };
  }
  const top = axis.unit === YAxisType.TIME ? roundUpDuration(max) : max > min ? max : min + 1;
  return { min, max: top, stepSize: calculateStepSize(min, top) };
}

/** So that the axis has six ticks, the first and the last at its ends. */
export function calculateStepSize(min: Value, max: Value): number | undefined {
  return min == null || max == null || min > max ? undefined : (max - min) / (NUMBER_OF_Y_AXIS_TICKS - 2);
}

export function isDataSeriesPositive(datasets: readonly Pick<Dataset, 'data'>[]): boolean {
  return datasets.every(({ data }) => data.every(value => value == null || value >= 0));
}

function roundUpDuration(seconds: number): number {
  const step = seconds > DAY ? FIVE_HOURS : FIVE_MINUTES;
  return Math.max(1, Math.ceil(seconds / step)) * step;
}

/** What is below 0 hangs down from there, and takes nothing from the height above. */
function sumUpStacks(datasets: readonly Dataset[]): Value[][] {
  const stacks = new Map<string, Value[]>();
  for (const { stack, data } of datasets) {
    for (const sign of [1, -1]) {
      const part = data.map(value => (value != null && (value < 0 ? -1 : 1) === sign ? value : null));
      const key = `${sign} ${stack}`;
      stacks.set(key, stacks.get(key)?.map((sum, index) => addSafely(sum, part[index])) ?? part);
    }
  }
  return [...stacks.values()];
}

export function getYAxisTitle(unit: YAxisType, translate: Translate, chartType: ChartType): string {
  if (unit === YAxisType.TIME || (unit === YAxisType.RELAY && chartType === 'bar')) {
    return translate.instant('Edge.Index.Widgets.Channeltreshold.ACTIVE_TIME_OVER_PERIOD');
  }
  return unit === YAxisType.HEAT_PUMP ? translate.instant('General.state') : getUnitText(unit, chartType);
}

export function getYTickText(
  plot: Pick<Plot, 'chartType' | 'tooltip'>,
  { unit }: YAxis,
  value: number,
  step: number,
  wording: Wording,
): string {
  switch (unit) {
    case YAxisType.RELAY:
      return getValueText(value, '1.0-0', unit, plot.chartType, wording);
    case YAxisType.TIME:
      return formatSecondsToDuration(value, wording.locale)!;
    case YAxisType.HEAT_PUMP:
      return `${value} ${getValueText(value, '1.0-0', unit, plot.chartType, wording)}`;
    case YAxisType.HEATING_ELEMENT:
      return String(value);
    default: {
      // The steps are fifths of whole numbers, and a site has few kilowatts.
      const needsTenths = plot.tooltip.formatNumber === '1.0-0' && (step < 1 || (unit === YAxisType.ENERGY && plot.chartType === 'line'));
      return formatNumber(value, needsTenths ? '1.0-1' : plot.tooltip.formatNumber, wording.locale);
    }
  }
}
