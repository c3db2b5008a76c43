import type { Resolution } from '@shared/jsonrpc/history';
import type { Value } from '@shared/type/value';
import type { Dataset, Plot, TimeAxis } from './plot';
import { stepAt } from './resolution';

/** Draws what was split and compared in finer steps: each step of the resolution has the mean of those in it that have a value. */
export function drawInSteps(plot: Plot & { readonly xAxis: TimeAxis }, resolution: Resolution): Plot {
  const { times } = plot.xAxis;
  const [firsts, starts]: number[][] = [[], []];
  let end = -Infinity;
  times.forEach((time, index) => {
    if (time >= end) {
      const step = stepAt(time, resolution);
      end = step.end;
      firsts.push(index);
      starts.push(step.start);
    }
  });
  const toMeans = ({ data, weights }: Dataset) =>
    firsts.map((first, step) => meanOf(data, weights, first, firsts[step + 1] ?? data.length));
  return {
    ...plot,
    xAxis: { ...plot.xAxis, times: starts },
    datasets: plot.datasets.map(dataset => ({ ...dataset, data: toMeans(dataset) })),
  };
}

function meanOf(data: readonly Value[], weights: readonly Value[] = [], from: number, to: number): number | null {
  let [sum, total] = [0, 0];
  for (let index = from; index < to; index++) {
    const value = data[index];
    if (value != null) {
      // Where none has a weight, all have the same.
      const weight = Math.max(weights[index] ?? 0, Number.EPSILON);
      sum += value * weight;
      total += weight;
    }
  }
  return total > 0 ? sum / total : null;
}
