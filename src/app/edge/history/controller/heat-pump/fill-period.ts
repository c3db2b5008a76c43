import { PeriodString } from '@shared/type/period';
import type { Value } from '@shared/type/value';

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;

/**
 * The counters lose some seconds, and a full day would read "23h 59m". What little is missing of a bar's day or month counts as normal
 * operation. `total` are the seconds of all four states.
 */
export function fillPeriod(regular: Value, total: number, period: PeriodString): Value {
  if (regular == null) {
    return null;
  }
  if (period === PeriodString.MONTH) {
    const filled = total > DAY - MINUTE ? regular + DAY - total : regular;
    return Math.min(DAY, Math.max(0, filled));
  }
  const missing = DAY - (total % DAY);
  return period === PeriodString.YEAR && missing < HOUR ? regular + missing : regular;
}
