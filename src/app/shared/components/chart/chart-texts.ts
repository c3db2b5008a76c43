/*
 * Turns values and totals into the texts beside a plot. The unit of a dataset, or else of its
 * axis, decides between a number with a unit, a duration and the name of a state. Totals go into
 * the legend's labels; getTooltip gathers the visible values at one index, sorts them, adds a sum
 * for a stack and formats each through getValueText. Language and currency come with the wording
 * that the caller passes.
 */
import { heatPumpState } from '@shared/edge/heat-pump';
import { OFF, ON } from '@shared/edge/modes';
/* The words and figures of legend and tooltip. */
import { type Digits, formatNumber } from '@shared/format/format-number';
import { YAxisType } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import { formatDate, toDateText } from '@shared/utils/date-utils';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';
import { axisOf, type ChartType, type Dataset, type Plot } from './plot';
import type { ChronoUnit } from './resolution';

export interface Wording {
  readonly translate: Translate;
  /** Of the numbers. */
  readonly locale: string;
  /** "Cent/kWh" */
  readonly currencyLabel: string;
}

export interface Tooltip {
  readonly title: string;
  readonly sum?: { readonly name: string; readonly value: string };
  readonly lines: readonly { readonly dataset: Dataset; readonly name: string; readonly value: string }[];
}

/**
 * Units that are missing here get an empty text. Energy is missing because its unit depends on the
 * type of chart.
 */
const UNIT_TEXTS: Partial<Record<YAxisType, string>> = {
  [YAxisType.CURRENT]: 'A',
  [YAxisType.PERCENTAGE]: '%',
  [YAxisType.POWER]: 'kW',
  [YAxisType.REACTIVE]: 'var',
  [YAxisType.VOLTAGE]: 'V',
};

/**
 * Bars hold the energy of a step, in kWh, and lines the power at a time, in kW.
 */
export function getUnitText(unit: YAxisType, chartType: ChartType): string {
  return unit === YAxisType.ENERGY ? (chartType === 'bar' ? 'kWh' : 'kW') : (UNIT_TEXTS[unit] ?? '');
}

/** The legend's text: "Production: 12.3 kWh". */
export function getLabel(plot: Plot, dataset: Dataset, locale: string): string {
  // ChartView cuts the name, the colon and the space off this label to get the figure, and uses
  // the whole label as key for what the user has hidden. Another format has to be changed there
  // too.
  const { name, total } = dataset;
  // A total of 0 is still shown; only null and undefined leave the bare name.
  if (total == null) {
    return name;
  }
  switch (axisOf(plot, dataset).unit) {
    case YAxisType.ENERGY:
      // The total comes in Wh: 12,345 becomes 12.3 kWh.
      return `${name}: ${formatNumber(total / 1000, '1.0-1', locale)} kWh`;
    case YAxisType.PERCENTAGE:
      return `${name}: ${formatNumber(total, '1.0-1', locale)} %`;
    case YAxisType.RELAY:
    case YAxisType.HEAT_PUMP:
    case YAxisType.TIME:
      return `${name}: ${formatSecondsToFullDuration(total, locale)}`;
    default:
      return name;
  }
}

export function getValueText(value: number, digits: Digits, unit: YAxisType, chartType: ChartType, wording: Wording): string {
  const { translate, locale, currencyLabel } = wording;
  switch (unit) {
    case YAxisType.RELAY:
      // The mean of a longer step is the share of it in which the relay was on.
      return value > 0 && value < 1 ? `${formatNumber(value * 100, digits, locale)} %` : translate.instant((value === 1 ? ON : OFF).text);
    case YAxisType.HEAT_PUMP:
      return HEAT_PUMP_SUFFIX(translate, value);
    case YAxisType.TIME:
      return formatSecondsToFullDuration(value, locale, true);
    default:
      // Trimming removes the space that is left over where there is no unit.
      return `${formatNumber(value, digits, locale)} ${unit === YAxisType.CURRENCY ? currencyLabel : getUnitText(unit, chartType)}`.trim();
  }
}

/** The name of a heat pump's state. Charts count them from 1; a step in which the state changed holds a mean. */
export function HEAT_PUMP_SUFFIX(translate: Translate, value: number): string {
  // A mean of 2.6 is rounded to 3 and looked up as 2. Values below 0 are raised to 0 first, so
  // they are looked up as -1. Where no state is found, as for 5, the text is empty.
  const state = heatPumpState(Math.max(Math.round(value), 0) - 1);
  return state ? translate.instant(state.text) : '';
}

/** What the shown datasets have at one place of the x axis. Null where none has a value. */
export function getTooltip(plot: Plot, index: number, wording: Wording): Tooltip | null {
  const { xAxis, tooltip } = plot;
  // The filter makes a new array, so sorting it leaves the plot's own order alone. A value of 0
  // counts as present; null, undefined and NaN don't.
  const present = plot.datasets
    .filter(({ hidden, data }) => !hidden && Number.isFinite(data[index]))
    .sort((a, b) => (a.order ?? Number.MAX_VALUE) - (b.order ?? Number.MAX_VALUE));
  if (tooltip.enabled === false || present.length === 0) {
    return null;
  }
  // Passing undefined as digits falls back to the tooltip's format, which datasets without one of
  // their own rely on.
  const textOf = (dataset: Dataset, value: number, digits = tooltip.formatNumber) =>
    getValueText(value, digits, dataset.unit ?? axisOf(plot, dataset).unit, dataset.type ?? plot.chartType, wording);

  // The sum is told for one stack only, that of the first dataset after sorting.
  const { stack } = present[0];
  const sumName = present.length > 1 && stack !== undefined && tooltip.afterTitle?.(stack);
  // A dataset that is itself the sum of this stack is preferred, even a hidden one. Otherwise the
  // amounts are added without their signs: 3 and -2 give 5.
  const known = plot.datasets.find(({ isSumOf }) => isSumOf === stack)?.data[index];
  const sum = known ?? present.filter(dataset => dataset.stack === stack).reduce((sum, { data }) => sum + Math.abs(data[index]!), 0);
  return {
    title: 'times' in xAxis ? toTooltipTitle(new Date(xAxis.times[index]), xAxis.unit, wording.translate) : '',
    sum: sumName ? { name: sumName, value: textOf(present[0], sum) } : undefined,
    lines: present
      .filter(({ hiddenInTooltip }) => !hiddenInTooltip)
      .map(dataset => {
        // Datasets left out of these lines have still counted in the sum above.
        const value = dataset.data[index]!;
        const name = dataset.tooltipName?.(value) ?? dataset.name;
        return { dataset, name, value: textOf(dataset, value, dataset.formatNumber) };
      }),
  };
}

function toTooltipTitle(date: Date, unit: ChronoUnit | undefined, translate: Translate): string {
  switch (unit) {
    case 'Years':
      return String(date.getFullYear());
    case 'Months':
      return date.toLocaleDateString(undefined, { month: 'long' });
    case 'Days':
      return date.toLocaleDateString(undefined, { day: '2-digit', month: 'long' });
    // 31.12.2025 becomes 31.12.25, while a date that ends in the day, such as 2025/12/31, stays as
    // it is.
    default:
      // Where the year stands last, two of its digits will do.
      return `${toDateText(date, translate).replace(/\d\d(\d\d)$/, '$1')} ${formatDate(date, 'HH:mm')}`;
  }
}
