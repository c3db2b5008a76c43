import type { Translate } from '@shared/type/translate';
import { stringToDate } from '@shared/utils/date-utils';
import { getDaysFromMilliSeconds, getDurationText, getHoursFromMilliSeconds, getMinutesFromMilliSeconds } from '@shared/utils/time-utils';

const TWO_HOURS = 7_200_000;
const TWO_DAYS = 172_800_000;

/** "3 Hours" since the last message. Null when nobody knows when that was. */
export function getTimeSinceEdgeIsOffline(lastmessage: string | null | undefined, translate: Translate): string | null {
  const date = stringToDate(lastmessage);
  // The clock of this device may be behind.
  return date && formatMilliSecondsToValidRange(Math.max(0, Date.now() - date.getTime()), translate);
}

/** In the largest unit that there are more than two of. */
export function formatMilliSecondsToValidRange(ms: number, translate: Translate): string {
  if (ms > TWO_DAYS) {
    return getDurationText(getDaysFromMilliSeconds(ms)!, translate, 'General.TIME.DAY', 'General.TIME.DAYS');
  }
  if (ms > TWO_HOURS) {
    return getDurationText(getHoursFromMilliSeconds(ms)!, translate, 'General.TIME.HOUR', 'General.TIME.HOURS');
  }
  return getDurationText(getMinutesFromMilliSeconds(ms)!, translate, 'General.TIME.MINUTE', 'General.TIME.MINUTES');
}
