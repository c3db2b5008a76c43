import { formatNumber } from './format-number';

/** How numbers are typed and shown in one place. */
export interface NumberStyle {
  /** As for all numbers on that screen. */
  readonly locale: string;
  /** Also what isn't whole. Then "7.000" is 7 for who writes "31.5", and 7000 for who writes "31,5". */
  readonly hasDecimals?: boolean;
  /** By thousands. Not for ports, ids and the like. */
  readonly isGrouped?: boolean;
  /** Comes along when a figure is pasted that was copied from the screen. */
  readonly unit?: string;
}

const GROUPED = /^[1-9]\d{0,2}(?:([.,'’ ])\d{3})(?:\1\d{3})*$/;

/** Null if nothing was typed, NaN if it is no number, or none that can be held exactly. */
export function readNumber(typed: string, { locale, hasDecimals, unit = '' }: NumberStyle): number | null {
  // Also digits of a Japanese keyboard, and the narrow blanks of French numbers.
  const text = typed.normalize('NFKC').trim();
  const [, sign, amount] = /^([-+−–]?)\s*(.*)$/s.exec(text.endsWith(unit) ? text.slice(0, text.length - unit.length).trim() : text)!;
  if (!text) {
    return null;
  }
  const mark = decimalMark(locale);
  const readings = hasDecimals
    ? [readDecimal(amount, mark), readWhole(amount), readDecimal(amount, mark === ',' ? '.' : ',')]
    : [readWhole(amount)];
  const number = readings.find(reading => Math.abs(reading) <= Number.MAX_SAFE_INTEGER) ?? NaN;
  return sign && sign !== '+' ? 0 - number : number;
}

/** With all its decimals. What is no number shows as it is, and what is missing as nothing. */
export function writeNumber(value: unknown, { locale, isGrouped }: NumberStyle): string {
  const text = String(value ?? '').trim();
  if (!text || !Number.isFinite(Number(text))) {
    return Number.isNaN(value) ? '' : text;
  }
  const grouped = formatNumber(Number(text), '1.0-20', locale);
  return isGrouped ? grouped : grouped.replace(decimalMark(locale) === ',' ? /[^\d,-]/g : /[^\d.-]/g, '');
}

function readWhole(text: string): number {
  return /^\d+$/.test(text) || GROUPED.test(text) ? Number(text.replace(/\D/g, '')) : NaN;
}

function readDecimal(text: string, mark: string): number {
  const [whole, decimals, ...more] = text.split(mark);
  const isDecimal = more.length === 0 && /^\d*$/.test(decimals ?? 'none') && whole + decimals !== '';
  return isDecimal ? Number(`${readWhole(whole || '0')}.${decimals}`) : NaN;
}

function decimalMark(locale: string): string {
  return formatNumber(0.5, '1.1-1', locale)[1];
}
