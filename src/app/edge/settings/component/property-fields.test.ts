/*
 * Pins down how properties become form fields and how a free id is proposed, with small made-up
 * properties in place of a real factory.
 */
import { expect, test } from 'vitest';
import type { FactoryProperty } from '@shared/edge/edge-config';
import { fieldsToCreate, fieldsToUpdate, proposeId } from './property-fields';

/**
 * A default parameter also steps in for an undefined argument, so the table row with an undefined
 * schema is tested as a plain input.
 */
function property(id: string, defaultValue: unknown = null, schema: Record<string, unknown> = { type: 'input' }): FactoryProperty {
  return { id, name: id, description: '', isRequired: false, defaultValue, schema };
}
const LIST = { type: 'repeat' };

// In the second row 10 is the highest number, hence 11 and not the gap at 2. "meter05" counts as
// 5, which gives 6 and loses to the wanted 7. "essCluster3" and "Ess4" have other prefixes, and
// "ess" has no number. "_power" has no number to raise, so it comes back even though it is in use.
test.each([
  { wanted: 'meter0', used: [], id: 'meter0' },
  { wanted: 'meter0', used: ['meter0', 'meter10', 'meter1'], id: 'meter11' },
  { wanted: 'meter7', used: ['meter05'], id: 'meter7' },
  { wanted: 'ess0', used: ['essCluster3', 'Ess4', 'ess'], id: 'ess0' },
  { wanted: 'limiter14a0', used: ['limiter14a0'], id: 'limiter14a1' },
  { wanted: '_power', used: ['_power'], id: '_power' },
])('for $wanted beside $used, $id is proposed', ({ wanted, used, id }) => {
  expect(proposeId(wanted, used)).toBe(id);
});

test('ids that differ in dot and underscore alone get a field each', () => {
  const { properties, model } = fieldsToCreate([property('a.b', 1), property('a_b', 2), property('a.b.c', 3)], []);
  // The first two would both have the key "a_b", so the second gets "a_b_". The keys are led back
  // to ids through the map, as they can't be computed back.
  expect(Object.fromEntries([...properties].map(([key, { id }]) => [id, model[key]]))).toEqual({ 'a.b': 1, a_b: 2, 'a.b.c': 3 });
});

test('a new component needs what has no default, lists excepted', () => {
  // Zero is a default like any other; a missing one is null. The list is exempt because its null
  // is read as a list first.
  const { fields } = fieldsToCreate([property('ip'), property('port', 0), property('ids', null, LIST)], []);
  expect(fields.map(({ props }) => props?.required)).toEqual([true, false, false]);
});

test('a schema can neither move its field nor bring code', () => {
  const [field] = fieldsToCreate(
    [property('ip', '', { key: 'other', template: '<img src=x>', templateOptions: { click: 'x' } })],
    [],
  ).fields;
  // Formly takes an array as a finished path, whereas it would split a string at its dots.
  expect(field.key).toEqual(['ip']);
  expect(JSON.stringify(field)).not.toMatch(/img|click/);
});

test.each([
  { value: 0, schema: undefined, shown: 0, type: 'input' },
  { value: [], schema: LIST, shown: [], type: 'repeat' },
  { value: 'io0/Relay1', schema: LIST, shown: ['io0/Relay1'], type: 'repeat' },
  { value: '["a","b"]', schema: LIST, shown: ['a', 'b'], type: 'repeat' },
  { value: [{ at: 6 }, null], schema: LIST, shown: '[{"at":6},null]', type: 'textarea' },
])('the value $value is edited as $shown', ({ value, schema, shown, type }) => {
  // The id is among the properties and the values, yet must be missing from both the fields and
  // the model. In the last row null passes as a record too, since its typeof is "object".
  const { fields, model } = fieldsToUpdate([property('id'), property('x', null, schema)], { id: 'io0', x: value });
  expect([model, fields.map(field => field.type)]).toEqual([{ x: shown }, [type]]);
});
