import { inject, LOCALE_ID, Pipe, type PipeTransform } from '@angular/core';
import { formatSecondsToFullDuration } from '../utils/time-utils';

@Pipe({ name: 'formatSecondsToDuration' })
export class FormatSecondsToDurationPipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);

  transform(seconds: unknown, showMinutes = false): string {
    return formatSecondsToFullDuration(seconds, this.locale, showMinutes);
  }
}
