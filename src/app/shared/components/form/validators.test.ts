import type { AbstractControl } from '@angular/forms';
import { expect, test } from 'vitest';
import { IpValidator, SubnetmaskValidator } from './validators';

const control = (value: unknown) => ({ value }) as AbstractControl;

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
