/*
 * Checks which unit and which plural a time span gets, and what becomes of a last message that is
 * missing, unreadable or in the future.
 */
import { expect, test } from 'vitest';
import { formatMilliSecondsToValidRange, getTimeSinceEdgeIsOffline } from './offline-time';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

/**
 * Strips the prefix from the key, so the expected texts show which key was chosen:
 * "General.TIME.DAYS" becomes "DAYS".
 */
const translate = { instant: (key: string) => key.replace('General.TIME.', '') };

// Both limits still belong to the smaller unit: exactly 48 hours stay hours. Fractions are cut
// off, so 2.5 hours give 2.
test.each([
  { ms: 49 * HOUR, text: '2 DAYS' },
  { ms: 48 * HOUR, text: '48 HOURS' },
  { ms: 2.5 * HOUR, text: '2 HOURS' },
  { ms: 2 * HOUR, text: '120 MINUTES' },
  { ms: 90 * SECOND, text: '1 MINUTE' },
  { ms: 30 * SECOND, text: '0 MINUTE' },
])('$ms ms are told as "$text"', ({ ms, text }) => {
  expect(formatMilliSecondsToValidRange(ms, translate)).toBe(text);
});

test('a last message from the future has just come: the clock of this device is behind', () => {
  expect(getTimeSinceEdgeIsOffline(new Date(Date.now() + 5 * MINUTE).toISOString(), translate)).toBe('0 MINUTE');
});

test.each([undefined, null, '', 'yesterday'])('no time is told when the last message came "%s"', lastmessage => {
  expect(getTimeSinceEdgeIsOffline(lastmessage, translate)).toBeNull();
});
