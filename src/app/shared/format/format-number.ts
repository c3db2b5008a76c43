import type { ChannelValue } from '@shared/type/channel-value';

/** Least integer digits, least decimals, most decimals: "1.0-2" writes 2, 1.5 and 1.25. */
export type Digits = `${number}.${number}-${number}`;

const NO_BREAK_SPACE = '\u00a0';

// Making a format takes a hundred times as long as using it, and every value of every message is formatted.
const formats: Record<string, Record<string, Intl.NumberFormat | undefined>> = {};

/** Writes numbers for all screens: grouped by thousands, halves rounded away from zero, and never "-0". */
export function formatNumber(value: number, digits: Digits, locale: string): string {
  const ofLocale = (formats[locale] ??= {});
  return (ofLocale[digits] ??= createFormat(digits, locale)).format(value);
}

/** A value and its unit, which never part at the end of a line. Watts become kilowatts when the unit is "kW", likewise "kWh". */
export function formatWithUnit(value: ChannelValue, unit: string, locale: string): string {
  const isNumeric = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  const number = isNumeric ? Number(value) : NaN;
  if (isNaN(number)) {
    return `-${NO_BREAK_SPACE}`;
  }
  const text = unit === 'kW' || unit === 'kWh' ? formatNumber(number / 1000, '1.0-1', locale) : formatNumber(number, '1.0-0', locale);
  return text + NO_BREAK_SPACE + unit;
}

function createFormat(digits: Digits, locale: string): Intl.NumberFormat {
  const [minimumIntegerDigits, minimumFractionDigits, maximumFractionDigits] = digits.split(/[.-]/).map(Number);
  return new Intl.NumberFormat(locale, {
    minimumIntegerDigits,
    minimumFractionDigits,
    maximumFractionDigits,
    // By itself Spanish leaves 1234 ungrouped.
    useGrouping: 'always',
    signDisplay: 'negative',
  });
}
