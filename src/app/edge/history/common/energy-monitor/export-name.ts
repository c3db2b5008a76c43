import type { HistoryPeriod } from '@shared/type/period';
import { formatDate, isSameDay } from '@shared/utils/date-utils';

/** "Export-edge0-01.-31.03.2024": of the first day only what differs from the last. */
export function getExportName(edgeId: string, { from, to }: Pick<HistoryPeriod, 'from' | 'to'>): string {
  const pattern = from.getFullYear() !== to.getFullYear() ? 'dd.MM.yyyy' : from.getMonth() !== to.getMonth() ? 'dd.MM.' : 'dd.';
  const start = isSameDay(from, to) ? '' : `${formatDate(from, pattern)}-`;
  return `Export-${edgeId}-${start}${formatDate(to, 'dd.MM.yyyy')}`;
}
