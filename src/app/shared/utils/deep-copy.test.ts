/*
 * Checks that a copy is independent at all levels, that a given target is completed in place, and
 * which content is left out or refused.
 */
import { expect, test } from 'vitest';
import { deepCopy } from './deep-copy';

test('a copy shares nothing with its source', () => {
  const source = { at: new Date(5), lots: [{ serial: 'a' }], label: () => 'kW', none: null };
  const copy = deepCopy(source);
  expect(copy).toEqual(source);
  copy.at.setTime(9);
  copy.lots[0].serial = 'b';
  expect(source).toMatchObject({ at: new Date(5), lots: [{ serial: 'a' }] });
});

test("a site's description completes a form field", () => {
  const options = [{ value: 'ON' }];
  const field = { key: 'mode', type: 'input', templateOptions: { label: 'Mode' } };
  // The result is ignored because the target itself changes: type is replaced, while label
  // survives beside the new options.
  deepCopy({ type: 'select', templateOptions: { options } }, field);
  expect(field).toEqual({ key: 'mode', type: 'select', templateOptions: { label: 'Mode', options } });
});

test('a hostile description changes no other object', () => {
  // JSON.parse makes "__proto__" an ordinary key of the record, which a literal would not, so the
  // copy really meets it.
  deepCopy(JSON.parse('{"__proto__": {"hacked": 1}, "constructor": {"prototype": {"hacked": 1}}}'), {});
  expect({}).not.toHaveProperty('hacked');
});

test('content that a copy would lose is refused', () => {
  expect(() => deepCopy({ map: new Map([[1, 2]]) })).toThrow("Unable to copy obj! Its type isn't supported.");
});
