/*
 * Lets tests run a chart definition without a browser or a site. `contextOf` makes the context
 * from which a definition is built, `draw` feeds the definition with an answer, and `valuesByName`
 * makes the result easy to compare. Importing it also replaces the global `sessionStorage`.
 */
import { vi } from 'vitest';
import { type ChartDefinition, fillChart, type Totals } from '@shared/components/chart/chart-definition';
import type { ChartContext } from '@shared/components/chart/history-chart';
import type { ChartType, Dataset } from '@shared/components/chart/plot';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { Timeseries } from '@shared/jsonrpc/history';

// Each read finds nothing stored. Only `getItem` exists, so code under test that writes would
// throw.
vi.stubGlobal('sessionStorage', { getItem: () => null });

/** Gives the last word of each key. */
export const translate = { instant: (key: string) => key.split('.').at(-1)! };

export function contextOf(config: EdgeConfig, chartType: ChartType = 'line'): ChartContext {
  return { config, chartType, translate, resolution: { value: 5, unit: 'Minutes' }, componentId: '' };
}

/** What a definition draws of an answer, at the times 0, 1, 2. Like a site, it answers only what was asked. */
export function draw(definition: ChartDefinition, chartType: ChartType, known: Timeseries['data'], totals?: Totals): Dataset[] {
  const asked = definition.input.map(input => (chartType === 'bar' ? input.energyChannel : input.powerChannel));
  const series = Object.fromEntries(Object.entries(known).filter(([channel]) => asked.includes(channel)));
  // The times are counted on the first series of `known`, before the filter. So `known` must not
  // be empty, and its series should be equally long.
  return fillChart(chartType, definition, series, [...Object.values(known)[0].keys()], totals);
}

/**
 * Of two datasets with the same name, only the later one survives.
 */
export function valuesByName(datasets: readonly Dataset[]): Record<string, unknown> {
  return Object.fromEntries(datasets.map(({ name, data }) => [name, data]));
}
