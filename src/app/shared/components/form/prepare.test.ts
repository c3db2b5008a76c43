/*
 * Checks how prepareFields turns the definitions of a form into fields that formly can draw. The
 * tests follow one path: expression texts get a plus before number fields, validators and options
 * get functions in place of their texts, and those functions are then called with a hand-made
 * field and model. No form is built, so each call passes just the members that the function reads.
 */
import { expect, test } from 'vitest';
import { getOptionGroups, getValueOfOptionGroup } from './option-groups';
import { convertStringExpressions, prepareFields, setInitialModel } from './prepare';

const number = (key: string) => ({ key, type: 'input', templateOptions: { type: 'number' } });
/**
 * One number field for each place a mention may point to: the top level, a group without a key, a
 * group with a key, and a dialog.
 */
const FIELDS = [
  number('A'),
  { fieldGroup: [number('B')] },
  { key: 'GROUP', fieldGroup: [number('C')] },
  { key: 'TEXT', type: 'input', props: { fields: [number('D')] } },
];

// B is found because its group has no key, while C needs GROUP before it and D sits in a dialog,
// which isn't searched. "A<5" stays too: a name ends only at a blank or a closing bracket, so the
// whole "A<5" is looked up and no field has that key.
test.each([
  ['model.A < model.B', '+model.A < +model.B'],
  ['(initialModel.GROUP.C) == control.value.A', '(+initialModel.GROUP.C) == +control.value.A'],
  ['model.TEXT < model.C || model.D || model.A<5', 'model.TEXT < model.C || model.D || model.A<5'],
])('%s is read as %s', (text, converted) => {
  expect(convertStringExpressions(FIELDS, text)).toBe(converted);
});

test('checks deep in groups and dialogs compare numbers with those of the top level, and know how the form began', () => {
  const validators = { less: { expressionString: 'model.A < model.B', messageString: "control.value + ' > ' + initialModel.B" } };
  const fields = prepareFields([...FIELDS, { props: { fields: [{ fieldGroup: [{ key: 'X', validators }] }] } }]);
  // The fifth field is the one whose dialog holds the validator. Its B of '09' differs from the B
  // of the models below, so the message shows which one it has read.
  const [, , , , { props }] = setInitialModel(fields, { B: '09' });
  const [checked] = props!['fields'][0].fieldGroup;
  const { expression, message } = checked.validators.less;
  // As texts '10' < '9' would be true; with the plus it is 10 < 9, which is false.
  expect(expression({}, { ...checked, model: { A: '10', B: '9' } })).toBe(false);
  expect(expression({}, { ...checked, model: { A: '9', B: '10' } })).toBe(true);
  expect(message({}, { ...checked, formControl: { value: 10 } })).toBe('10 > 9');
});

test.each([
  [{ type: 'checkbox' }, { defaultValue: false }],
  [{ type: 'checkbox', defaultValue: null }, { defaultValue: null }],
  [
    { wrappers: ['formly-safe-input-wrapper', 'input-with-unit'] },
    { wrappers: ['formly-safe-input-wrapper', 'input-with-unit', 'form-field'] },
  ],
  [{ wrappers: ['panel'] }, { wrappers: ['panel'] }],
])('%j becomes %j, and stays as it is for the next form', (definition, prepared) => {
  // Preparing adds defaults and wrappers to the fields it works on, so the copy shows that the
  // definition itself was left alone.
  const before = structuredClone(definition);
  expect(prepareFields([definition])[0]).toMatchObject(prepared);
  expect(definition).toEqual(before);
});

test('an option follows its expressions, and its own members where those say nothing', () => {
  // "hide" doesn't end in "String" and is dropped, so option 1 stays visible. The text 'false' of
  // option 2 wins over its own hide: true.
  const options = [
    { value: 1, disabled: true, expressions: { disabledString: 'model.MISSING', titleString: "'No. ' + model.N", hide: 'true' } },
    { value: 2, hide: true, title: 'Two', expressions: { hideString: 'false' } },
    { value: 3 },
  ];
  // The null is skipped, and a group whose options are all hidden isn't listed.
  const groups = [{ title: 'Shown', options }, null, { title: 'Empty', options: [{ value: 4, title: 'Four', hide: true }] }];
  const [picker] = prepareFields([{ key: 'P', type: 'formly-option-group-picker', props: { options: groups } }]);
  const field = { ...picker, model: { N: 7 } };
  const prepared = picker.props!.options as [];
  expect(getOptionGroups(field, prepared)).toEqual([
    {
      title: 'Shown',
      options: [
        { value: 1, title: 'No. 7', disabled: true },
        { value: 2, title: 'Two', disabled: false },
        { value: 3, title: '3', disabled: false },
      ],
    },
  ]);
  // A hidden option still gives its title, the text '2' doesn't match the number 2 and leaves a
  // gap, and the order is that of the values.
  expect(getValueOfOptionGroup(field, prepared, [4, '2', 1])).toBe('Four, , No. 7');
});
