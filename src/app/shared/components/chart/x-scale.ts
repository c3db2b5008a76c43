import { formatDate } from '@shared/utils/date-utils';
import { isStepped, type Plot, type TimeAxis } from './plot';
import type { TimeFormat } from './resolution';

export interface Tick {
  readonly value: number;
  readonly label: string;
}

const HOUR_MS = 3_600_000;
const MOST_TICKS = 31;
const HOUR_STEPS = [1, 2, 3, 4, 6, 12, 24];

/** `width` is what a text needs with the gap to the next one, in pixels. */
const FORMATS: Record<TimeFormat, { pattern: string; width: number; nth(first: Date, count: number): Date }> = {
  hour: { pattern: 'HH:00', width: 44, nth: (first, count) => new Date(new Date(first).setHours(0, 0, 0, 0) + count * HOUR_MS) },
  day: { pattern: 'dd', width: 24, nth: (first, count) => new Date(first.getFullYear(), first.getMonth(), first.getDate() + count) },
  month: { pattern: 'MM', width: 20, nth: (first, count) => new Date(first.getFullYear(), first.getMonth() + count) },
  year: { pattern: 'yyyy', width: 40, nth: (first, count) => new Date(first.getFullYear() + count, 0) },
};

/** Where the values stand on the x axis: at their times, or at 0, 1, 2. */
export function getPositions({ xAxis }: Plot): readonly number[] {
  return 'times' in xAxis ? xAxis.times : xAxis.categories.map((_, index) => index);
}

/** Lines reach from end to end. Bars need half a step more at both, and what keeps its value until the next one a whole one at the end. */
export function getXRange(plot: Plot): { min: number; max: number } {
  const positions = getPositions(plot);
  const [first = 0, second = first + 1] = positions;
  const last = positions.at(-1) ?? first;
  const hasBars = plot.datasets.some(({ type = plot.chartType }) => type === 'bar');
  if (!hasBars && plot.datasets.some(dataset => isStepped(plot, dataset))) {
    return { min: first, max: last + second - first };
  }
  const margin = hasBars || positions.length < 2 ? (second - first) / 2 : 0;
  return { min: first - margin, max: last + margin };
}

/** As many as can be read on an axis so many pixels wide. */
export function getXTicks(plot: Plot, width: number, locale: string): Tick[] {
  const { xAxis } = plot;
  if ('categories' in xAxis) {
    return xAxis.categories.map((label, value) => ({ value, label }));
  }
  const { pattern, width: textWidth } = FORMATS[xAxis.timeFormat];
  const room = Math.max(2, Math.min(MOST_TICKS, Math.floor(width / textWidth)));
  let dates = getStarts(xAxis);
  if (xAxis.timeFormat === 'hour') {
    const step = HOUR_STEPS.find(step => dates.length / step <= room) ?? 24;
    // The hour that comes twice in autumn is written once, unless every hour is.
    dates = dates.filter(
      (date, index, all) => step === 1 || (date.getHours() % step === 0 && date.getHours() !== all[index - 1]?.getHours()),
    );
  }
  const every = Math.ceil(dates.length / room);
  const hasDays = xAxis.timeFormat === 'hour' && !xAxis.shortHours && xAxis.times.at(-1)! - xAxis.times[0] > 25 * HOUR_MS;
  const labelOf = (date: Date) => {
    if (hasDays && date.getHours() === 0) {
      return `${date.toLocaleDateString(locale, { weekday: 'short' })} ${date.getDate()}`;
    }
    return xAxis.shortHours ? `${date.getHours()}:00` : formatDate(date, pattern);
  };
  return dates.filter((_, index) => index % every === 0).map(date => ({ value: date.getTime(), label: labelOf(date) }));
}

/** The beginnings of all hours, days, months or years on the axis. */
function getStarts({ times, timeFormat }: TimeAxis): Date[] {
  const starts: Date[] = [];
  for (let count = 0; ; count++) {
    const start = FORMATS[timeFormat].nth(new Date(times[0]), count);
    if (!(start.getTime() <= times.at(-1)!)) {
      return starts.filter(start => start.getTime() >= times[0]);
    }
    starts.push(start);
  }
}

/** The place in the datasets that lies nearest to a point of the x axis. */
export function getNearestIndex(positions: readonly number[], position: number): number {
  const after = positions.findIndex(candidate => candidate >= position);
  if (after < 0) {
    return positions.length - 1;
  }
  return after > 0 && position - positions[after - 1] < positions[after] - position ? after - 1 : after;
}
