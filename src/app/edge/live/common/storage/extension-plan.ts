import { formatDate, stringToDate } from '@shared/utils/date-utils';

export interface PlanText {
  /** Below "Edge.Index.RETROFITTING" */
  readonly key: string;
  readonly params: Record<string, unknown>;
}

export function toDate(value: unknown): Date | null {
  return stringToDate(String(value));
}

/** What there is to say about a planned battery extension. The settings are the user's, `read` gives what the site tells at present. */
export function getPlanText(settings: Record<string, unknown>, read: (channelId: string) => unknown, now: Date): PlanText | null {
  const { targetTime, targetTimeSpecified } = settings;
  const targetSoc = read('_PropertyTargetSoc');
  const targetTimeBuffer = read('_PropertyTargetTimeBuffer');
  if (targetTimeSpecified !== 'true') {
    const params = { targetSoc, targetTime, targetTimeBuffer };
    return Object.values(params).every(Boolean) ? { key: 'INFORMATION_FOR_INSTANT_START', params } : null;
  }

  const target = toDate(targetTime);
  const isNew = target?.getTime() !== toDate(read('_PropertyTargetTime'))?.getTime();
  if (isNew && target && target >= now) {
    // Only the site can tell when it has to start, and it hasn't heard of this time yet.
    return null;
  }
  const start = new Date(Number(read('ExpectedStartEpochSeconds')) * 1000);
  if (!target || target < now || target < start || start.getTime() === 0) {
    return { key: 'INFORMATION_FOR_PlANNED_EXPANSION_INVALID_TARGET_DATE', params: { targetSoc } };
  }
  const params = { targetDate: formatDate(start, 'dd.MM.yyyy'), targetTime: formatDate(start, 'HH:mm'), targetSoc, targetTimeBuffer };
  return targetTimeBuffer ? { key: 'INFORMATION_FOR_PlANNED_EXPANSION', params } : null;
}
