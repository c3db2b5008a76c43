import { expect, test } from 'vitest';
import { ClassnamePipe, IsclassPipe, KeysPipe } from './value.pipes';

test('the entries of a record come in its own order, and nothing stays nothing', () => {
  const keys = new KeysPipe();
  expect(keys.transform({ b: 1, 2: 2, a: 3, 1: 4 }).map(({ key }) => key)).toEqual(['1', '2', 'b', 'a']);
  expect(keys.transform(null)).toBeNull();
});

test.each([
  [{ class: 'Meter' }, 'Meter', true],
  [{ class: 'Meter' }, 'Ess', false],
  [{ class: '' }, '', false],
  [null, 'Meter', false],
])('%o is of the class "%s": %s', (value, classname, isOfClass) => {
  expect(new IsclassPipe().transform(value, classname)).toBe(isOfClass);
});

test('a class is named by the last part of its long name', () => {
  const classname = new ClassnamePipe();
  expect(classname.transform('Controller.Ess.GridOptimizedCharge')).toBe('GridOptimizedCharge');
  expect(classname.transform('Meter')).toBe('Meter');
});
