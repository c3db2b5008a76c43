import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import { formatNumber } from './format-number';

const NO_BREAK_SPACE = '\u00a0';

/** A value and its unit, which never part at the end of a line. Watts become kilowatts when the unit is "kW", likewise "kWh". */
export function unitvalue(value: ChannelValue, unit: string): string {
  const isNumeric = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  const number = isNumeric ? Number(value) : NaN;
  if (isNaN(number)) {
    return `-${NO_BREAK_SPACE}`;
  }
  const locale = Language.numberLocale();
  const text = unit === 'kW' || unit === 'kWh' ? formatNumber(number / 1000, '1.0-1', locale) : formatNumber(number, '1.0-0', locale);
  return text + NO_BREAK_SPACE + unit;
}
