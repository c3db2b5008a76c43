import { Pipe, type PipeTransform } from '@angular/core';
import type { ChannelValue, ValueToText } from '@shared/type/channel-value';

/** Impure, since the separators follow the language while the value stays. */
@Pipe({ name: 'converter', pure: false })
export class ConverterPipe implements PipeTransform {
  transform(value: ChannelValue, converter: ValueToText): string {
    return converter(value);
  }
}
