/*
 * Runs expression texts through `FieldExpression`, which reads them in its constructor and gives
 * back `evaluate` for the values. The tables keep three outcomes apart: a result, undefined for a
 * member out of reach, and an error while reading.
 */
import '@angular/compiler';
import { FormControl } from '@angular/forms';
import { expect, test } from 'vitest';
import { FieldExpression } from './expression';

const model = { A: '10', B: '9', ON: true, LIST: ['x', 'y'], NAME: 'Pool', NONE: null, SUB: { SOC: 20 }, ZERO: 0, ODD: { toString: 1 } };

test.each([
  ['model.A < model.B', true], // texts compare letter by letter
  ['+model.A < +model.B', false],
  ['model.A > 9', true],
  ['!model.ON || model.SUB.SOC >= 20 && model.NAME === "Pool"', true],
  ['(model.ON || false) && model.ZERO', 0],
  ['model.NONE == model.MISSING', true],
  ['model.NONE === model.MISSING', false],
  ["model.NAME + ' \\'' + model.LIST.length + '\\''", "Pool '2'"],
  ['10 - 2 - 3 * 2 % 4', 6],
  ['--1.5e1', 15],
  ["+'0x10'", NaN],
  ["model.LIST == 'x,y' && model.ON == '1' && model.ZERO != null", true],
  ['model.ODD + 1 < 2 || -model.ODD', NaN], // a record's own members are never called
  ['!model.MISSING.DEEPER.length', true],
  ['control.value == initialModel.A', true],
])('%s gives %s', (text, result) => {
  // `toBe` tells 0 from false and, unlike `===`, takes NaN for equal to NaN, which some cases
  // need.
  expect(new FieldExpression(text).evaluate({ model, control: new FormControl('10'), initialModel: { A: 10 } })).toBe(result);
});

test.each([
  'model.constructor',
  'model.__proto__',
  'model.LIST.map',
  'model.NAME.constructor.constructor',
  'control.setValue',
  'field.toString',
])('%s reads nothing, because no record holds it itself', text => {
  // `setValue` and `toString` are inherited, and `read` looks at own members only. Of texts and
  // lists it gives nothing but `length`.
  expect(new FieldExpression(text).evaluate({ model, control: new FormControl(''), field: {} })).toBeUndefined();
});

test.each([
  'alert(1)',
  'model.A()',
  'globalThis',
  'model["A"]',
  'model.A = 1',
  'a ? 1 : 2',
  '1 +',
  '(1',
  '1 2',
  "'open",
  '',
  'model.1',
  '`x`',
  `1${' + 1'.repeat(500)}`,
])('case %# is refused before it is ever evaluated', text => {
  // No `evaluate` is called here, so the constructor itself must throw. The last case has 1 + 2 *
  // 500 = 1001 tokens, one above the limit, though its grammar is fine.
  expect(() => new FieldExpression(text)).toThrow('Unreadable expression');
});
