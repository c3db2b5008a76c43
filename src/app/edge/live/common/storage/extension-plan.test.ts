/*
 * Checks which text getPlanText chooses for a planned extension and for one that starts at once.
 * The present is the fixed NOW, so the results don't depend on the day of the test run.
 */
import { expect, test } from 'vitest';
import { getPlanText } from './extension-plan';

const NOW = new Date('2025-03-01T12:00:00Z');
const NEXT_WEEK = '2025-03-08T12:00:00Z';
/**
 * In seconds, because getPlanText multiplies the start by 1000.
 */
const SOON = new Date('2025-03-02T12:00:00Z').getTime() / 1000;

const INVALID = 'INFORMATION_FOR_PlANNED_EXPANSION_INVALID_TARGET_DATE';

// The columns are the user's time, the site's time, the start and the expected key. 13:00+01:00 is
// the same moment as 12:00Z, so it doesn't count as new. An undefined key means that there is no
// text.
test.each([
  ['no time', null, null, null, INVALID],
  ['a time that the site has planned', NEXT_WEEK, NEXT_WEEK, SOON, 'INFORMATION_FOR_PlANNED_EXPANSION'],
  ['the same time in another zone', '2025-03-08T13:00:00+01:00', NEXT_WEEK, SOON, 'INFORMATION_FOR_PlANNED_EXPANSION'],
  ['a time without a start', NEXT_WEEK, NEXT_WEEK, 0, INVALID],
  ['a time before its start', '2025-03-01T18:00:00Z', '2025-03-01T18:00:00Z', SOON, INVALID],
  ['a time that has passed', '2025-02-28T12:00:00Z', '2025-02-28T12:00:00Z', 1, INVALID],
  ['a time that the site has not heard of', NEXT_WEEK, null, null, undefined],
  ['a new time that has passed', '2025-02-28T12:00:00Z', NEXT_WEEK, SOON, INVALID],
])('%s', (_, targetTime, _PropertyTargetTime, ExpectedStartEpochSeconds, key) => {
  const site: Record<string, unknown> = {
    _PropertyTargetTime,
    ExpectedStartEpochSeconds,
    _PropertyTargetSoc: 30,
    _PropertyTargetTimeBuffer: 45,
  };
  expect(getPlanText({ targetTime, targetTimeSpecified: 'true' }, id => site[id], NOW)?.key).toBe(key);
});

test.each([
  [NEXT_WEEK, 45, 'INFORMATION_FOR_INSTANT_START'],
  [null, 45, undefined],
  [NEXT_WEEK, 0, undefined],
])('an instant start with the time %s and %s minutes is explained by %s', (targetTime, buffer, key) => {
  // Everything but the buffer reads as 30, so only a missing time or a buffer of 0 can suppress
  // the text.
  const read = (id: string) => (id === '_PropertyTargetTimeBuffer' ? buffer : 30);
  expect(getPlanText({ targetTime, targetTimeSpecified: 'false' }, read, NOW)?.key).toBe(key);
});
