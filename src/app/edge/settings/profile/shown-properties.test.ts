/*
 * Feeds one record through shownProperties and compares all its lines at once, so the order of the
 * keys counts as well.
 */
import { expect, test } from 'vitest';
import { shownProperties } from './shown-properties';

// The definition given for apikey is a plain input, so its mask must come from the name.
test('details leave out what is for the site alone, and mask what may be a secret', () => {
  const values = { alias: 'A', enabled: true, 'ess.target': '(id=ess0)', ids: ['a', 'b'], plan: [{ at: 6 }], gone: null, apikey: 'k' };
  const plainText = { id: 'apikey', name: 'Key', description: '', isRequired: false, defaultValue: '', schema: { type: 'input' } };
  expect(shownProperties(values, [plainText])).toEqual(['ids: a,b', 'plan: {"at":6}', 'gone: ', 'apikey: ••••••••']);
});
