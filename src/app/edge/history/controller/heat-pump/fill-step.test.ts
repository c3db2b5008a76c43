/*
 * Checks fillStep on real calendar steps: ordinary days, the two on which the clocks change,
 * months and an hour.
 */
import { expect, test, vi } from 'vitest';
import { fillStep } from './fill-step';

// The length of a day depends on the zone, so this must be set before the tests parse their dates.
vi.stubEnv('TZ', 'Europe/Berlin');

const DAY = 86_400;

test.each([
  { step: '2025-06-18 Days', regular: 82_770, others: 3600, shown: 82_800 },
  { step: '2025-06-18 Days', regular: 76_400, others: 3600, shown: 76_400 }, // the site was away
  { step: '2025-10-26 Days', regular: 86_370, others: 3600, shown: 86_400 }, // a day of 25 hours
  { step: '2025-03-30 Days', regular: 82_770, others: 0, shown: 82_800 }, // one of 23
  { step: '2025-06-18 Days', regular: null, others: DAY - 10, shown: null },
  { step: '2025-01-01 Months', regular: 2_670_000, others: 8000, shown: 2_670_400 },
  { step: '2025-06-01 Months', regular: 5 * DAY, others: 25 * DAY, shown: 5 * DAY },
  { step: '2025-06-18 Hours', regular: 3590, others: 0, shown: 3590 },
] as const)('$regular s beside $others s in $step are shown as $shown s', ({ step, regular, others, shown }) => {
  // The cast is for the type checker alone; unit can also be 'Months' or 'Hours' here.
  const [day, unit] = step.split(' ') as [string, 'Days'];
  // Without a zone in the string, Date.parse takes local time, so the step starts at midnight in
  // Berlin.
  expect(fillStep(regular, (regular ?? 0) + others, Date.parse(`${day}T00:00`), { value: 1, unit })).toBe(shown);
});
