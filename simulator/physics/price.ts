import { atMinuteOfDay, DAY, localTime, MINUTE } from './calendar.ts';
import { scatter } from './ripple.ts';

export const PRICE_SLOT = 15 * MINUTE;

/** What the grid's energy costs in a quarter of an hour, euros per MWh: dear in the evening, cheap at noon and at night. */
export function priceAt(time: number): number {
  const slot = Math.floor(time / PRICE_SLOT);
  const { hour, day, weekday } = localTime(slot * PRICE_SLOT);
  const bump = (at: number, width: number) => Math.exp(-(((hour - at) / width) ** 2));
  // In summer, and on Sundays, there is so much sun that whoever takes it is paid.
  const summer = Math.max(0, -Math.cos((2 * Math.PI * (day + 10)) / 365.2425));
  const noonDip = 110 + 230 * (weekday === 6 ? 1 : summer ** 2);
  const level = 250 + 40 * scatter(11, day) + 70 * bump(7.5, 1.5) + 130 * bump(19, 2) - noonDip * bump(13, 2.5) - 60 * bump(3, 2);
  return Math.round((level + 12 * scatter(12, slot)) * 100) / 100;
}

/** Tomorrow's prices are known from two in the afternoon on. */
export function pricesKnownUntil(time: number): number {
  const midnight = atMinuteOfDay(time, 24 * 60);
  return localTime(time).hour >= 14 ? midnight + DAY : midnight;
}
