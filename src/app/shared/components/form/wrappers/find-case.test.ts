/*
 * Runs `findCase` on two option fields, with a plain record in place of the form's values.
 */
import { expect, test } from 'vitest';
import { findCase } from './find-case';

const METER = {
  field: 'METER',
  cases: [
    { case: 5, defaultValue: 'meter 5' },
    { case: null, defaultValue: 'no meter' },
  ],
};
const MODE = { field: 'MODE', cases: [{ case: 'auto', defaultValue: 'automatic' }] };

// METER 7 fits neither 5 nor null, so MODE's 'auto' decides. In the last row METER's null is
// falsy, which drops it from the other fields before its null case could fit.
test.each([
  ['a number written as text fits', METER, { METER: '5', MODE: 'auto' }, 'meter 5'],
  ['an absent value is null', METER, { MODE: 'auto' }, 'no meter'],
  ['without a fitting case of its own, another field decides', METER, { METER: 7, MODE: 'auto' }, 'automatic'],
  ['an empty field decides nothing for others', MODE, { METER: null, MODE: 'off' }, undefined],
])('%s', (_, changed, values: Record<string, unknown>, defaultValue) => {
  expect(findCase([METER, MODE], changed, field => values[field])?.defaultValue).toBe(defaultValue);
});
