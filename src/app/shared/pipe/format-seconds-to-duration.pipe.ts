import { Pipe, type PipeTransform } from '@angular/core';
import { Language } from '@shared/type/language';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';

/** "1h 30m", and from a day on the hours alone, unless the minutes are asked for. */
@Pipe({ name: 'formatSecondsToDuration' })
export class FormatSecondsToDurationPipe implements PipeTransform {
  private readonly locale = Language.atStart().key;

  transform(value: unknown, showMinutes = false): string {
    return formatSecondsToFullDuration(value, this.locale, showMinutes);
  }
}
