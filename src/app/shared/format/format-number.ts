/** Least integer digits, least decimals, most decimals: "1.0-2" writes 2, 1.5 and 1.25. */
export type Digits = `${number}.${number}-${number}`;

// Making a format takes a hundred times as long as using it, and every value of every message is formatted.
const formats: Record<string, Record<string, Intl.NumberFormat | undefined>> = {};

/** Writes numbers for all screens: grouped by thousands, halves rounded away from zero, and never "-0". */
export function formatNumber(value: number, digits: Digits, locale: string): string {
  const ofLocale = (formats[locale] ??= {});
  return (ofLocale[digits] ??= createFormat(digits, locale)).format(value);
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
