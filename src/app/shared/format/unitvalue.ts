/*
 * Joins a channel's value with its unit in the number format that Language gives.
 */
import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import { formatWithUnit } from './format-number';

export function unitvalue(value: ChannelValue, unit: string): string {
  return formatWithUnit(value, unit, Language.numberLocale());
}
