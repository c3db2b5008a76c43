/*
 * Pins down which fields a prepared form has and which values are sent from it. The first tests
 * look at the name field, the others at how hiding rules decide what `toSettings` leaves out.
 */
import { expect, test } from 'vitest';
import { postprocess, toModel, toSettings } from './app-form';

// In the second case ALIAS sits in a dialog inside GROUP. It counts as present there, so none is
// put in front.
test.each([
  [[{ key: 'IP' }], ['ALIAS', 'IP']],
  [
    [{ key: 'IP' }, { key: 'GROUP', fieldGroup: [{ props: { fields: [{ key: 'ALIAS' }] } }] }],
    ['IP', 'GROUP'],
  ],
])('the form %j has the fields %j', (fields, keys) => {
  expect(postprocess({ name: 'App', alias: 'Mine', fields }).fields.map(({ key }) => String(key))).toEqual(keys);
});

test('all that the form holds is sent, but for what its rules hide, also in dialogs', () => {
  const { fields } = postprocess({
    name: 'App',
    alias: 'App',
    fields: [
      { key: 'OFF', props: { disabled: true } },
      { key: 'SHOWN', props: { fields: [{ key: 'SHOWN' }, { key: 'INSIDE' }, { key: 'B', hideExpression: 'model.INSIDE' }] } },
      { key: 'C', hideExpression: 'model.SHOWN' },
      { key: 'GROUP', fieldGroup: [{ key: 'D', hideExpression: 'model.E' }, { key: 'E' }] },
      { fieldGroup: [{ key: 'F' }, { key: 'TWICE' }], hide: true },
      { key: 'TWICE' },
    ],
  });
  // OFF is disabled and UNKNOWN has no field, yet both are sent. TWICE stays because one of its
  // two fields is shown.
  const kept = { OFF: 1, UNKNOWN: 2, SHOWN: 3, INSIDE: 4, TWICE: 5 };
  // B falls to INSIDE being 4, C to SHOWN being 3, and D to E being 9 within GROUP's own model. F
  // goes with its hidden group.
  const properties = { ...kept, B: 6, C: 7, GROUP: { D: 8, E: 9 }, F: 10 };
  expect(toSettings(fields, toModel({ alias: 'Mine', properties }))).toEqual({ alias: 'Mine', properties: { ...kept, GROUP: { E: 9 } } });
});

test('what is hidden follows from what is sent, not from what was drawn last', () => {
  const { fields } = postprocess({ name: 'App', alias: 'App', fields: [{ key: 'PORT', hideExpression: '!model.HAS_PORT' }] });
  // Mimics a drawn form whose parent model still says true. The model passed below says false, and
  // by that PORT is hidden and 502 left out.
  fields.forEach(field => Object.defineProperty(field, 'parent', { value: { model: { HAS_PORT: true } } }));
  expect(toSettings(fields, { HAS_PORT: false, PORT: 502 }).properties).toEqual({ HAS_PORT: false });
});
