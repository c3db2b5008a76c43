/*
 * Calls the pipes as plain classes, without a template or an injector. Each row of the one table
 * holds a name, a result and what that should equal. The results are computed while the table is
 * built, so a pipe that throws stops the whole file and not just its own row.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { ClassnamePipe } from './classname.pipe';
import { ConverterPipe } from './converter.pipe';
import { FormatSecondsToDurationPipe } from './format-seconds-to-duration.pipe';
import { IsclassPipe } from './isclass.pipe';
import { KeysPipe } from './keys.pipe';
import { SignPipe } from './sign.pipe';
import { TypeofPipe } from './typeof.pipe';

const duration = new FormatSecondsToDurationPipe();

// Integer-like keys come first in ascending order, the others as inserted: b, 2, a, 1 becomes 1,
// 2, b, a. 90,000 seconds are 25 hours, whose minutes appear only when asked for.
test.each([
  ['sign', new SignPipe().transform(-300), 300],
  ['keys', new KeysPipe().transform({ b: 1, 2: 2, a: 3, 1: 4 }).map(({ key }) => key), ['1', '2', 'b', 'a']],
  ['keys of nothing', new KeysPipe().transform(null), null],
  ['isclass', new IsclassPipe().transform({ class: 'Meter' }, 'Meter'), true],
  ['isclass without a class', new IsclassPipe().transform({ class: '' }, ''), false],
  ['classname', new ClassnamePipe().transform('Controller.Ess.GridOptimizedCharge'), 'GridOptimizedCharge'],
  ['classname without a dot', new ClassnamePipe().transform('Meter'), 'Meter'],
  ['typeof', new TypeofPipe().transform(null), 'object'],
  ['converter', new ConverterPipe().transform(5, value => `${value} W`), '5 W'],
  ['duration', duration.transform(3600), '1h 0m'],
  ['duration beyond a day', [duration.transform(90_000), duration.transform(90_000, true)], ['25h', '25h 0m']],
  ['duration of nothing', duration.transform(null), '-'],
])('%s', (_, result, expected) => {
  expect(result).toEqual(expected);
});
