import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import { writeNumber } from './typed-number';

/** A value of any unit, with all its decimals. */
export function exactValue(value: ChannelValue, unit: string): string {
  return value == null ? '-' : `${writeNumber(value, { locale: Language.numberLocale(), isGrouped: true })}\u00a0${unit}`.trim();
}
