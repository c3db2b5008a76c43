import { stepAt } from '@shared/components/chart/resolution';
import type { Resolution } from '@shared/jsonrpc/history';
import type { Value } from '@shared/type/value';

/** In seconds. */
const MOST_MISSING: Partial<Record<Resolution['unit'], number>> = { Days: 60, Months: 3600 };

/**
 * The counters lose some seconds, and a full day would read "23h 59m". What little is missing of a bar's day or month counts as normal
 * operation. `total` are the seconds of all four states.
 */
export function fillStep(regular: Value, total: number, time: number, resolution: Resolution): Value {
  const { start, end } = stepAt(time, resolution);
  const missing = (end - start) / 1000 - total;
  return regular != null && missing > 0 && missing < (MOST_MISSING[resolution.unit] ?? 0) ? regular + missing : regular;
}
