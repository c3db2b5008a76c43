/*
 * Checks the rules of `wantedPower` one at a time, for a storage of 9000 W with room for 5000 Wh.
 */
import { expect, test } from 'vitest';
import { type StorageSteering, wantedPower } from './storage-steering.ts';

const SLOT = {
  band: [0, 3000],
  slot: { days: Array(7).fill(true), fromMinute: 1020, toMinute: 1200 },
  chargeFromMinute: 840,
  chargePower: -2000,
};

// From 10:00 to minute 900 are five hours, so 5000 Wh need -1000 W; selling at most 5000 of 8000 W
// forces -3000 instead.
test.each<[string, object, string, number, number]>([
  ['a peak is shaved', { peaks: [4000, 7000] }, '10:00', 9000, 2000],
  ['below the lower limit it recharges', { peaks: [4000, 7000] }, '10:00', 1000, -3000],
  ['selling goes on in the dark', { selling: [-6000, -3000] }, '23:00', 500, 3500],
  ['before its slot it fills up', { peaksInSlot: SLOT }, '15:00', 5000, -2000],
  ['in its slot it shaves', { peaksInSlot: SLOT }, '18:00', 5000, 2000],
  ['it takes five hours for the rest', { fullAtMinute: 900 }, '10:00', -8000, -1000],
  ['unless too much would be sold', { fullAtMinute: 900, sellLimit: 5000 }, '10:00', -8000, -3000],
  ['it is paid for charging at noon', { tariff: { mayCharge: true } }, '13:00', 500, -3000],
])('%s', (_, steering, time, missing, wanted) => {
  // The tariff case needs a summer noon: only a price below 0 then makes the storage charge, with
  // a third of its power.
  const now = Date.parse(`2025-06-18T${time}+02:00`);
  expect(wantedPower(steering as StorageSteering, missing, { power: 9000, room: 5000 }, now)).toBe(wanted);
});
