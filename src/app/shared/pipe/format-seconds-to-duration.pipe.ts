import { Pipe, type PipeTransform } from '@angular/core';
import { Language } from '@shared/type/language';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';

/** Impure, since the separators follow the language while the value stays. */
@Pipe({ name: 'formatSecondsToDuration', pure: false })
export class FormatSecondsToDurationPipe implements PipeTransform {
  transform(seconds: unknown, showMinutes = false): string {
    return formatSecondsToFullDuration(seconds, Language.numberLocale(), showMinutes);
  }
}
