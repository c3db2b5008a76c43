import { Pipe, type PipeTransform } from '@angular/core';
import { Language } from '@shared/type/language';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';

@Pipe({ name: 'formatSecondsToDuration' })
export class FormatSecondsToDurationPipe implements PipeTransform {
  transform(seconds: unknown, showMinutes = false): string {
    return formatSecondsToFullDuration(seconds, Language.NUMBER_LOCALE_AT_START, showMinutes);
  }
}
