import '@angular/compiler';
import { expect, test } from 'vitest';
import { consequencesOfInput } from './threshold-form';
import { getInputMode, type InputMode, nextSwitch } from './threshold-rule';

const GRID = '_sum/GridActivePower';

test.each([
  { input: GRID, threshold: -3000, invert: false, isOn: false, text: 'switchOnBelow', amount: 3000 },
  { input: GRID, threshold: -3000, invert: false, isOn: true, text: 'switchOffAbove', amount: 2000 },
  { input: GRID, threshold: -3000, invert: true, isOn: false, text: 'switchOnAbove', amount: 3000 },
  { input: GRID, threshold: 2500, invert: false, isOn: true, text: 'switchOffBelow', amount: 1500 },
  { input: '_sum/EssSoc', threshold: 80, invert: true, isOn: true, text: 'switchOffAbove', amount: 80 },
  { input: 'meter1/ActivePower', threshold: -200, invert: true, isOn: true, text: 'switchOffBelow', amount: 200 },
])('$input at $threshold, inverted $invert, on $isOn: $text $amount', ({ input, threshold, invert, isOn, text, amount }) => {
  const next = nextSwitch({ inputChannelAddress: input, threshold, invert, switchedLoadPower: 1000 }, isOn);
  expect(next).toEqual({ text: `Edge.Index.Widgets.Singlethreshold.${text}`, amount });
});

test('a threshold of 0 at the grid is neither selling nor buying', () => {
  expect(getInputMode({ inputChannelAddress: GRID, threshold: 0 })).toBe('OTHER');
});

test.each<{ stored: number; shown: number; inputMode: InputMode; written: object }>([
  { stored: -3000, shown: 3000, inputMode: 'SOC', written: { switchedLoadPower: 0, threshold: 50 } },
  { stored: -60, shown: 60, inputMode: 'SOC', written: { switchedLoadPower: 0, threshold: 60 } },
  { stored: 60, shown: 60, inputMode: 'SOC', written: { switchedLoadPower: 0 } },
  { stored: 60, shown: 3000, inputMode: 'SOC', written: { switchedLoadPower: 0, threshold: 50 } }, // watts that were typed in between
  { stored: 2000, shown: 2000, inputMode: 'GRIDSELL', written: { switchedLoadPower: 500, threshold: 2000 } },
  { stored: 2000, shown: 2000, inputMode: 'GRIDBUY', written: { switchedLoadPower: 500 } },
])('$inputMode after a threshold of $stored, shown as $shown, writes $written', ({ stored, shown, inputMode, written }) => {
  expect(consequencesOfInput({ inputMode, threshold: shown, switchedLoadPower: 500 }, { threshold: stored })).toEqual(written);
});
