import type { SystemLogLine } from '@shared/jsonrpc/edge';

export const MAX_LOG_ENTRIES = 200;

export interface LogLine {
  readonly id: number;
  readonly time: string;
  readonly level: string;
  readonly source: string;
  readonly message: readonly string[];
}

const TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}[+-]\d\d:\d\d$/;
const SEPARATOR_LEVEL = '----';

// In the form of the device. Made once: making one takes far longer than using it.
const TIME_FORMAT = new Intl.DateTimeFormat(undefined, {
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
  second: 'numeric',
});

let lastId = 0;

/** A time that can't be read is shown as it came. */
export function toLogLine({ time, level, source, message }: SystemLogLine): LogLine {
  const moment = TIME.test(time) ? Date.parse(time) : NaN;
  return { id: ++lastId, time: isNaN(moment) ? time : TIME_FORMAT.format(moment), level, source, message: (message ?? '').split('\n') };
}

/** Marks the place where lines are missing. */
export function separator(): LogLine {
  return { id: ++lastId, time: '-'.repeat(19), level: SEPARATOR_LEVEL, source: '', message: [] };
}

/** Of a message, only the rows that hold the query. A separator shows until the next line comes. */
export function filterLogs(lines: readonly LogLine[], levels: readonly string[], query: string): readonly LogLine[] {
  const text = query.toLowerCase();
  return lines.flatMap((line, index) => {
    const message = text ? line.message.filter(row => row.toLowerCase().includes(text)) : line.message;
    const matches = (levels.length === 0 || levels.includes(line.level)) && (!text || message.length > 0);
    return matches || (index === 0 && line.level === SEPARATOR_LEVEL) ? [text ? { ...line, message } : line] : [];
  });
}
