import { normalizeQueryData } from '@shared/jsonrpc/jsonrpc-utils';
import type { Timeseries } from '@shared/jsonrpc/history';
import type { Value } from '@shared/type/value';
import { isLabelVisible } from './label-visibility';
import type { ChartType, Dataset, DatasetStyle, TooltipOptions, YAxis } from './plot';

export type Series = readonly Value[];
/** By the inputs' names. */
export type ChannelData = Readonly<Record<string, Series | undefined>>;
/** Of the whole period, by address, as the site has sent them: Wh and seconds. */
export type Totals = Readonly<Record<string, Value>>;

export interface ChartInput {
  readonly name: string;
  /** What the site's figures are divided by: 1000 from W to kW, Wh to kWh, mV to V and mA to A, 1 for percents, states, seconds and prices. */
  readonly scale: number;
  /** The address that lines show. */
  readonly powerChannel?: string;
  /** The address that bars and totals show. */
  readonly energyChannel?: string;
  /** For each value that is there, once it is divided. */
  readonly converter?: (value: number) => Value;
}

export interface DisplayValue extends DatasetStyle {
  /** Without values there is no dataset. */
  readonly converter: () => Series | null | undefined;
  /** The total behind the name in the legend. */
  readonly nameSuffix?: (totals: Totals) => Value;
  /** A list draws it once in each. */
  readonly stack?: number | string | readonly (number | string)[];
  /** Unless the user has chosen otherwise before. */
  readonly hiddenOnInit?: boolean;
  /** Of a ratio: what it is a share of, so that the mean of some ratios is the ratio of their sums. */
  readonly weights?: Series;
}

/** Which channels a history chart reads, and what it draws of them. */
export interface ChartDefinition {
  readonly input: readonly ChartInput[];
  readonly output: (data: ChannelData, times: readonly number[]) => readonly (DisplayValue | false | null | undefined)[];
  readonly yAxes: readonly YAxis[];
  readonly tooltip: TooltipOptions;
  /** Draws values between -0.5 and 0 as 0. */
  readonly normalizeOutputData?: boolean;
  /** Its lines tell one of several states, which have no mean: what lasts longer than a quarter of an hour is told by the time in each. */
  readonly hasStates?: boolean;
}

export function fillChart(
  chartType: ChartType,
  definition: ChartDefinition,
  series: Timeseries['data'],
  times: readonly number[],
  totals?: Totals,
): Dataset[] {
  const channelData: Record<string, Series> = {};
  for (const { name, scale, powerChannel, energyChannel, converter } of definition.input) {
    const channel = (chartType === 'bar' && energyChannel) || powerChannel;
    const values = channel && series[channel];
    if (values) {
      channelData[name] = values.map(value => (value == null ? null : converter ? converter(value / scale) : value / scale));
    }
  }
  return definition.output(channelData, times).flatMap(displayValue => {
    const values = displayValue && displayValue.converter();
    if (!values) {
      return [];
    }
    const { name, stack, nameSuffix, hiddenOnInit } = displayValue;
    const data = definition.normalizeOutputData ? normalizeQueryData(values) : values;
    const [total, hidden] = [totals && nameSuffix?.(totals), !isLabelVisible(name, !hiddenOnInit)];
    return [stack].flat().map(id => ({ ...displayValue, data, total, hidden, stack: id?.toString() }));
  });
}
