/*
 * Runs predict on one day of five-minute slots for each row of the table. The row's clock times
 * become moments of that day, and the resulting times are turned back into clock times, so that
 * the rows stay readable. Compared are the two ends of the cut-out series and a few expected
 * values.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { predict } from './prediction';

// Slots are found by local time, and two rows need the days on which Berlin changes its clocks.
beforeAll(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterAll(() => vi.unstubAllEnvs());

const clock = (time: number) => new Date(time).toTimeString().slice(0, 5);

// The storage has stood at 40 %, but its last value is nonsense.
test.each([
  {
    now: '10:00',
    target: '16:00',
    window: ['09:00', '17:00'],
    expected: { '09:55': null, '10:00': 40, '13:00': 70, '16:00': 100, '16:05': null },
  },
  { now: '10:00', target: '16:00', start: '12:00', window: ['09:00', '17:00'], expected: { '12:00': 40, '12:05': 41.25, '16:00': 100 } },
  { now: '10:00', target: '16:00', start: '08:00', window: ['09:00', '17:00'], expected: { '10:00': 40, '16:00': 85 } },
  { now: '00:30', target: '23:30', window: ['00:00', '23:55'], expected: { '23:30': 100 } },
  { now: '16:30', target: '16:00', window: ['15:30', '17:00'], expected: { '16:00': null, '16:30': null } },
  { now: '22:00', target: '16:00', window: [], expected: {} },
  { now: '22:00', window: ['21:00', '23:00'], expected: { '22:00': null } },
  { day: '2025-03-30', slots: 276, now: '10:00', target: '16:00', window: ['09:00', '17:00'], expected: { '10:00': 40, '16:00': 100 } },
  { day: '2025-10-26', slots: 300, now: '01:00', target: '04:00', window: ['00:00', '05:00'], expected: { '03:00': 85, '04:00': 100 } },
])('at $now, full at $target, charging from $start ($day)', ({ day = '2025-06-18', slots = 288, now, target, start, window, expected }) => {
  const at = (time: string) => new Date(`${day}T${time}`).getTime();
  // Adds elapsed time, not clock time: 276 slots are the 23 hours of the day in March, 300 the 25
  // in October.
  const times = Array.from({ length: slots }, (_, slot) => at('00:00') + slot * 300_000);
  // 101 is out of range, so the prediction has to start from the 40 before it.
  const socs = times.map(time => (time < at(now) ? 40 : time === at(now) ? 101 : null));
  const prediction = predict(times, socs, { now: at(now), target: target ? at(target) : null, chargeStart: start ? at(start) : null });
  const clocks = prediction.times.map(clock);
  expect([...clocks.slice(0, 1), ...clocks.slice(-1)]).toEqual(window);
  expect(Object.fromEntries(clocks.map((time, index) => [time, prediction.expected[index]]))).toMatchObject(expected);
  expect(prediction.measured).not.toContain(101);
});
