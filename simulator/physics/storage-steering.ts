import { HOUR, localTime } from './calendar.ts';
import { priceAt } from './price.ts';

/** The least and the most that shall flow at the grid, W. Buying is positive. */
type Band = [least: number, most: number];

export interface TimeSlot {
  /** From Monday on. */
  days: boolean[];
  fromMinute: number;
  toMinute: number;
}

/** What controllers want from a storage in the course of a day. */
export interface StorageSteering {
  /** It follows the prices. */
  tariff?: { mayCharge: boolean };
  /** It charges evenly, to be full at this minute of the day. */
  fullAtMinute?: number;
  /** It takes what the site may not sell beyond this, W. */
  sellLimit?: number;
  selling?: Band;
  peaks?: Band;
  /** Before the slot it fills up slowly; negative, W. */
  peaksInSlot?: { band: Band; slot: TimeSlot; chargeFromMinute: number; chargePower: number };
  /** What somebody outside orders during his hours, W. */
  order?: number;
}

export const TARIFF_STATES = { 'Delay discharge': 0, Balancing: 1, 'Charge grid': 3 };
export const CHARGE_BEGINS_MINUTE = 8 * 60;

/** Cheap hours are here: take what is allowed. Dear ones are ahead: keep the energy for them. */
export function plannedState(tariff: StorageSteering['tariff'], time: number): number {
  if (!tariff) {
    return TARIFF_STATES.Balancing;
  }
  const price = priceAt(time);
  if (tariff.mayCharge && price < (localTime(time).hour < 6 ? 215 : 0)) {
    return TARIFF_STATES['Charge grid'];
  }
  return price < 270 && priceAt(time + 4 * HOUR) > price + 60 ? TARIFF_STATES['Delay discharge'] : TARIFF_STATES.Balancing;
}

/** What takes the missing energy, Wh, just long enough to come in, W. Null outside the hours of charging. */
export function evenCharge(room: number, fullAtMinute: number, time: number): number | null {
  const minute = localTime(time).hour * 60;
  return minute >= CHARGE_BEGINS_MINUTE && minute < fullAtMinute ? room / Math.max((fullAtMinute - minute) / 60, 0.25) : null;
}

export function isInSlot({ days, fromMinute, toMinute }: TimeSlot, time: number): boolean {
  const { hour, weekday } = localTime(time);
  return days[weekday] && hour * 60 >= fromMinute && hour * 60 < toMinute;
}

/** Somebody outside, an energy trader say, gives orders during the morning. */
export function isOrdered(time: number): boolean {
  const { hour } = localTime(time);
  return hour >= 9 && hour < 12;
}

/** What a storage should give (positive) or take while the site lacks `missing` W. The later a rule, the more it has to say. */
export function wantedPower(steering: StorageSteering, missing: number, storage: { power: number; room: number }, time: number): number {
  const { tariff, fullAtMinute, sellLimit, selling, peaksInSlot, order } = steering;
  if (order !== undefined && isOrdered(time)) {
    return order;
  }
  const peaks = peaksInSlot && isInSlot(peaksInSlot.slot, time) ? peaksInSlot.band : steering.peaks;
  // A storage that has a plan for the day doesn't spend it on filling a band.
  const band = tariff || fullAtMinute !== undefined ? undefined : (peaks ?? selling);
  let wanted = band ? missing - Math.min(band[1], Math.max(band[0], missing)) : missing;
  if (
    peaksInSlot &&
    isInSlot({ ...peaksInSlot.slot, fromMinute: peaksInSlot.chargeFromMinute, toMinute: peaksInSlot.slot.fromMinute }, time)
  ) {
    wanted = Math.min(wanted, peaksInSlot.chargePower);
  }
  const state = plannedState(tariff, time);
  if (state !== TARIFF_STATES.Balancing) {
    wanted = Math.min(wanted, state === TARIFF_STATES['Charge grid'] ? -storage.power / 3 : 0);
  }
  if (fullAtMinute !== undefined) {
    wanted = Math.max(wanted, -(evenCharge(storage.room, fullAtMinute, time) ?? Infinity));
  }
  const mostSold = Math.min(sellLimit ?? Infinity, -(selling?.[0] ?? -Infinity));
  return Math.max(Math.min(wanted, missing + mostSold), missing - (peaks?.[1] ?? Infinity));
}
