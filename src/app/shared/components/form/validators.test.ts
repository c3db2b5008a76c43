/*
 * Checks validators with tables of values that have to pass or fail; a validator passes a value by
 * returning null.
 */
import type { AbstractControl } from '@angular/forms';
import { expect, test } from 'vitest';
import { IpValidator, SubnetmaskValidator, VALIDATORS } from './validators';

/**
 * The validators tested here read nothing but `value`, so a bare object can stand for a control.
 */
const control = (value: unknown) => ({ value }) as AbstractControl;

// Leading zeros pass, but a blank at the end doesn't: the validator itself trims nothing. null is
// checked like an empty text.
test.each([
  ['192.168.0.50', true],
  ['255.255.255.255', true],
  ['010.001.000.099', true],
  ['256.1.1.1', false],
  ['192.168.0', false],
  ['192.168.0.50.1', false],
  ['192.168.0.50 ', false],
  ['', false],
  [null, false],
])('%j as IP address: %s', (value, isValid) => {
  expect(IpValidator(control(value)) === null).toBe(isValid);
});

test.each([
  ['255.255.255.0', true],
  ['255.0.255.0', true],
  ['254.0.0.0', false],
  ['255.255.255.1', false],
  ['255.255.255.00', false],
  ['255.255.255.0.1', false],
])('%j as subnet mask: %s', (value, isValid) => {
  expect(SubnetmaskValidator(control(value)) === null).toBe(isValid);
});

// `as const` keeps each name a literal type, which can serve as a key of `VALIDATORS`.
test.each([
  { name: 'onlyPositiveInteger', good: [0, '007'], bad: [-1, 1.5, '1e3', '', null] },
  { name: 'emsBoxSerialNumber', good: ['KMF123456789'], bad: ['kmf123456789', 'KMF12345678', ' KMF123456789'] },
  { name: 'boxSerialNumber', good: ['123456789'], bad: ['12345678', '12345678x'] },
  { name: 'batteryAndBmsBoxSerialNumber', good: ['a1'.repeat(12)], bad: ['a-'.repeat(12), 'a1'.repeat(13)] },
  { name: 'maxil50BatteryInverterSerialNumber', good: ['12.4-6'], bad: ['12345', undefined] },
] as const)('$name takes $good, and none of $bad', ({ name, good, bad }) => {
  // `filter` keeps the order, so the result equals `good` only if each good value passes and no
  // bad one does.
  expect([...good, ...bad].filter(value => VALIDATORS[name](control(value), {}) === null)).toEqual(good);
});
