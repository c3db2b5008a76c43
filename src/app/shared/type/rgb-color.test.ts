/*
 * Checks that colours survive the way from text to object and back, and that incomplete ones
 * throw.
 */
import { expect, test } from 'vitest';
import { rgbStringToRgba } from '@shared/utils/color-utils';
import { RGBColor } from './rgb-color';

test('an opacity replaces the former one', () => {
  expect(rgbStringToRgba('rgba(54, 174, 209, 0.2)', 1)).toBe('rgba(54,174,209,1)');
  expect(rgbStringToRgba(String(new RGBColor(255, 98, 63)), 0.5)).toBe('rgba(255,98,63,0.5)');
});

test('a colour is complete or none', () => {
  expect(() => RGBColor.fromString('')).toThrow('Passed value is not of type string');
  // The constructor accepts the gap; only writing the colour as text throws.
  expect(() => String(new RGBColor(1, 2, undefined as never))).toThrow('All values need to be valid');
  expect(() => new RGBColor(1, 2, 3).toRgba(undefined as never)).toThrow('All values need to be valid');
});

// "rgb(1,2)" leaves blue undefined and "rgb(a,b,c)" parses to NaN, and neither is an integer.
test.each(['rgb()', '#ff0000', 'rgb(a,b,c)', 'rgb(1,2)'])('"%s" is no colour', text => {
  expect(() => RGBColor.fromString(text)).toThrow('All values need to be valid');
});
