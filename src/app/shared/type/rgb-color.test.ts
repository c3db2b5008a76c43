import { expect, test } from 'vitest';
import { rgbStringToRgba } from '@shared/utils/color-utils';
import { RGBColor } from './rgb-color';

test('an opacity replaces the former one', () => {
  expect(rgbStringToRgba('rgba(54, 174, 209, 0.2)', 1)).toBe('rgba(54,174,209,1)');
  expect(rgbStringToRgba(String(new RGBColor(255, 98, 63)), 0.5)).toBe('rgba(255,98,63,0.5)');
});

test.each(['', 'rgb()', '#ff0000', 'rgb(a,b,c)', 'rgb(1,2)'])('"%s" is no colour', text => {
  expect(() => RGBColor.fromString(text)).toThrow('All values need to be valid');
});
