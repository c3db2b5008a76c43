/* Numbers with units for popups, converters and the axes of charts. */
import type { ChannelValue } from '@shared/type/channel-value';
import { getCurrencyLabelByCurrency, Unit } from '@shared/type/currency';
import { Language } from '@shared/type/language';
import { type Digits, formatNumber } from './format-number';

export const FORMAT_WATT = (value: number): string => format(value, '1.0-0', 'W');
export const FORMAT_KILO_WATT = (value: number): string => format(value, '1.0-2', 'kW');
export const FORMAT_KILO_WATT_HOURS = (value: number): string => format(value, '1.0-0', 'kWh');
export const FORMAT_VOLT = (value: number): string => format(value, '1.0-0', 'V');
export const FORMAT_AMPERE = (value: number): string => format(value, '1.1-1', 'A');
export const FORMAT_CELSIUS = (value: number): string => format(value, '1.0-0', '°C');
export const FORMAT_PERCENT = (value: number): string => format(value, '1.0-0', '%');
/** Air pressure, measured in millibar. */
export const FORMAT_BAR = (value: number): string => format(value, '1.1-1', 'mbar');

/** Whole cents: the rest is cut off, not rounded. */
export function FORMAT_CURRENCY_PER_KWH(value: number, currency: string = Unit.CENT): string {
  return format(Math.trunc(value), '1.0-0', getCurrencyLabelByCurrency(currency));
}

/** Without a unit. An absent value stays as it is. */
export function formatSafely(value: ChannelValue, digits: Digits): string | null | undefined {
  return value == null ? value : formatNumber(Number(value), digits, Language.numberLocale());
}

function format(value: number, digits: Digits, unit: string): string {
  return `${formatNumber(value, digits, Language.numberLocale())} ${unit}`;
}
