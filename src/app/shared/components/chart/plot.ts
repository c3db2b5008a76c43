/* What a chart shows, as plain data. Only `canvas.ts` knows the library that draws it. */
import type { Digits } from '@shared/format/format-number';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import type { Value } from '@shared/type/value';
import type { ChronoUnit, TimeFormat } from './resolution';

export type ChartType = 'line' | 'bar';

export interface Plot {
  /** Of the datasets that have no type of their own. */
  readonly chartType: ChartType;
  /** Its bars fill their step, which has one at most. By itself they stand upon and beside each other. */
  readonly hasSlots?: boolean;
  readonly xAxis: TimeAxis | CategoryAxis;
  /** The first one carries the datasets that name none. */
  readonly yAxes: readonly YAxis[];
  readonly datasets: readonly Dataset[];
  /** Without any value there is still nothing missing. */
  readonly mayBeEmpty?: boolean;
  readonly tooltip: TooltipOptions;
}

export interface TimeAxis {
  /** In milliseconds, rising. */
  readonly times: readonly number[];
  readonly timeFormat: TimeFormat;
  /** How exactly the tooltip tells the time. By itself with date, hour and minute. */
  readonly unit?: ChronoUnit;
  /** "7:00" in place of "07:00". */
  readonly shortHours?: boolean;
  /** How much of its room a bar takes. By itself all. */
  readonly barShare?: number;
}

export interface CategoryAxis {
  readonly categories: readonly string[];
}

export interface YAxis {
  readonly unit: YAxisType;
  /** Also tells the side. */
  readonly yAxisId: ChartAxis;
  readonly customTitle?: string;
  readonly displayGrid?: boolean;
  readonly scale?: {
    /** Begins near the lowest value in place of 0. */
    readonly dynamicScale?: boolean;
    /** In place of the bound that the values give. 'auto' is a round number that leaves at least 0 to 1 in sight. */
    readonly min?: number | 'auto';
    readonly max?: number | 'auto';
  };
}

export interface TooltipOptions {
  /** Also that of the y axes. */
  readonly formatNumber: Digits;
  /** The name of a stack's sum. Without one, no sum is told. */
  readonly afterTitle?: (stack: string) => string | undefined;
  readonly enabled?: boolean;
}

/** How a dataset looks and what its tooltip line says. */
export interface DatasetStyle {
  readonly name: string;
  /** "rgb(54,174,209)" */
  readonly color: string;
  /** For a colour that can't be seen on the dark theme. */
  readonly darkColor?: string;
  /** In place of the same colour: below the line, and around each bar that fills its step. */
  readonly fillColor?: string;
  readonly frameColor?: string;
  /** Of the filling. By itself 0.7 for bars and 0.05 below lines. */
  readonly opacity?: number;
  readonly type?: ChartType;
  readonly yAxisId?: ChartAxis;
  /** The lower, the further in front and the further down in its stack. Those without come last. */
  readonly order?: number;
  readonly borderDash?: readonly number[];
  /** No filling below the line. */
  readonly hideShadow?: boolean;
  /** Keeps each value until the next one. By itself so for what is on or off, or in a state. */
  readonly isStepped?: boolean;
  /** Draws the line so many pixels above its values. */
  readonly lift?: number;
  /** May look like the others, so that the one that strays is seen. */
  readonly isOneOfMany?: boolean;
  /** Writes each bar's value above it, with this unit. */
  readonly dataLabelUnit?: string;
  /** Stretches of time that are shaded over the whole height. Only one dataset's are shown at a time: the last one's. */
  readonly boxes?: readonly { readonly from: number; readonly to: number }[];
  readonly hiddenInTooltip?: boolean;
  /** The stack whose sum it tells in the tooltip, also while it is hidden. By itself what is shown there is added up. */
  readonly isSumOf?: string;
  /** In the tooltip, in place of the name, of the chart's format, and of the axis' unit. */
  readonly tooltipName?: (value: number) => string;
  readonly formatNumber?: Digits;
  readonly unit?: YAxisType;
}

export interface Dataset extends DatasetStyle {
  readonly data: readonly Value[];
  /** Of the whole period, for the legend: Wh, seconds or percent, as the axis' unit asks. */
  readonly total?: Value;
  readonly stack?: string;
  /** How much each value counts in a mean. By itself all count the same. */
  readonly weights?: readonly Value[];
  /** Of the strokes that fill a bar, in degrees. */
  readonly hatching?: number;
  /** Until the user taps its legend entry. */
  readonly hidden?: boolean;
}

/** kW for lines, kWh for bars. */
export const ENERGY_AXIS: YAxis = { unit: YAxisType.ENERGY, yAxisId: ChartAxis.LEFT };
export const PERCENT_AXIS: YAxis = { unit: YAxisType.PERCENTAGE, yAxisId: ChartAxis.LEFT };
/** For the state of charge beside other values. */
export const RIGHT_PERCENT_AXIS: YAxis = { unit: YAxisType.PERCENTAGE, yAxisId: ChartAxis.RIGHT, displayGrid: false };

/** A chart before it is told what to show: energy over the hours. Each call gives one of its own. */
export const DEFAULT_TIME_CHART_OPTIONS = (): Plot => ({
  chartType: 'line',
  xAxis: { times: [], timeFormat: 'hour' },
  yAxes: [ENERGY_AXIS],
  datasets: [],
  tooltip: { formatNumber: '1.0-2' },
});

/** The same with a place for each of these names. */
export const DEFAULT_NUMBER_CHART_OPTIONS = (labels: readonly string[]): Plot => ({
  ...DEFAULT_TIME_CHART_OPTIONS(),
  chartType: 'bar',
  xAxis: { categories: labels },
});

/** Each dataset names its axis. A chart without any gets a plain one. */
export function withAxes(plot: Plot): Plot {
  const yAxes = plot.yAxes.length > 0 ? plot.yAxes : [{ unit: YAxisType.NONE, yAxisId: ChartAxis.LEFT }];
  const complete = { ...plot, yAxes };
  return { ...complete, datasets: plot.datasets.map(dataset => ({ ...dataset, yAxisId: axisOf(complete, dataset).yAxisId })) };
}

export function axisOf({ yAxes }: Plot, { yAxisId }: DatasetStyle): YAxis {
  return yAxes.find(axis => axis.yAxisId === yAxisId) ?? yAxes[0];
}

const STATES = new Set([YAxisType.RELAY, YAxisType.HEAT_PUMP, YAxisType.HEATING_ELEMENT]);

export function isStepped(plot: Plot, dataset: DatasetStyle): boolean {
  return dataset.isStepped ?? STATES.has(axisOf(plot, dataset).unit);
}

export function colorOf({ color, darkColor }: DatasetStyle, isDark: boolean): string {
  return (isDark && darkColor) || color;
}

export function toTimes(timestamps: readonly (string | null)[]): number[] {
  return timestamps.map(timestamp => Date.parse(timestamp?.replace(' ', 'T') ?? ''));
}
