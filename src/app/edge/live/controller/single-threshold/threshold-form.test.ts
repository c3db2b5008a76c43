/*
 * Checks that a threshold rule keeps its meaning when its input changes, and which thresholds the
 * form accepts. Both tests open a real form over stored properties. The first changes the input
 * and looks at what would be written, the second only asks for an objection. The compiler is
 * imported first so that Angular code loaded after it can be compiled at run time.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { OwnForm } from '@shared/components/modal/own-form';
import type { Edge } from '@shared/edge/edge';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { followInput, thresholdForm } from './threshold-form';
import type { InputMode } from './threshold-rule';

const [GRID, PRODUCTION, SOC] = ['_sum/GridActivePower', '_sum/ProductionActivePower', '_sum/EssSoc'];
const OWNER = { roleIsAtLeast: () => true } as unknown as Edge;

function open(stored: Record<string, unknown>, unit?: string) {
  // The stored values come last, so a test can replace these defaults, as the second one does with
  // the load.
  const properties = { minimumSwitchingTime: 60, switchedLoadPower: 500, ...stored };
  const form = new OwnForm(
    thresholdForm(() => unit),
    properties,
  );
  // Without this subscription, a new input would leave the load, threshold and side untouched.
  followInput(form, () => properties);
  const apply = async () => {
    let sent: Property[] = [];
    // The callback catches the changes instead of sending them, which lets the test compare them
    // as an object.
    await form.write(async changes => (sent = changes), { report: async () => true } as unknown as ChangeReporter);
    return Object.fromEntries(sent.map(({ name, value }) => [name, value]));
  };
  return { form, apply };
}

// Buying above 2000 W becomes selling above 2000 W, which is below -2000 W at the site: hence the
// negative threshold and the inverted rule. For SOC, 3000 is too large and becomes 50, while 60
// fits. It is sent again only where the stored one was -60.
test.each<{ stored: [string, number, boolean]; typed?: number; chosen: InputMode; side: string; sent: object }>([
  { stored: [GRID, 2000, false], chosen: 'GRIDSELL', side: 'above', sent: { inputChannelAddress: GRID, threshold: -2000, invert: true } },
  { stored: [GRID, 2000, true], chosen: 'GRIDSELL', side: 'below', sent: { inputChannelAddress: GRID, threshold: -2000, invert: false } },
  { stored: [GRID, -3000, true], chosen: 'GRIDBUY', side: 'above', sent: { inputChannelAddress: GRID, threshold: 3000, invert: false } },
  {
    stored: [GRID, -3000, false],
    chosen: 'SOC',
    side: 'below',
    sent: { switchedLoadPower: 0, inputChannelAddress: SOC, threshold: 50, invert: true },
  },
  {
    stored: [GRID, -60, true],
    chosen: 'SOC',
    side: 'above',
    sent: { switchedLoadPower: 0, inputChannelAddress: SOC, threshold: 60, invert: false },
  },
  { stored: [PRODUCTION, 60, true], chosen: 'SOC', side: 'below', sent: { switchedLoadPower: 0, inputChannelAddress: SOC } },
  // Watts that were typed before
  {
    stored: [PRODUCTION, 60, false],
    typed: 3000,
    chosen: 'SOC',
    side: 'above',
    sent: { switchedLoadPower: 0, inputChannelAddress: SOC, threshold: 50 },
  },
])('$stored switches on $side its amount, and so it does with $chosen', async ({ stored, typed, chosen, side, sent }) => {
  const [inputChannelAddress, threshold, invert] = stored;
  const { form, apply } = open({ inputChannelAddress, threshold, invert });
  // Opening the form must not count as a change, even where sign and side are converted.
  expect([form.values()['invert'], form.isDirty()]).toEqual([side, false]);
  if (typed) {
    form.change('threshold', typed);
  }
  form.change('inputMode', chosen);
  expect(form.values()['invert']).toBe(side);
  // The load is written with each new input. It stays at 500 for the grid, and the cases with SOC
  // replace it by 0.
  expect(await apply()).toEqual({ switchedLoadPower: 500, ...sent });
});

// Beside a load of 1000 W, -1001 W passes because its size counts, while 70 W fails. An unknown
// unit is treated as watts and fails too. Degrees aren't compared with the load, and -50 is
// refused for production because a listed input needs at least 1.
test.each([
  { input: SOC, unit: '%', isAllowed: true },
  { input: PRODUCTION, unit: 'W', isAllowed: true },
  { input: 'io0/Temperature', unit: 'C', isAllowed: true },
  { input: 'io0/Temperature', unit: 'C', threshold: -50, isAllowed: true },
  { input: PRODUCTION, unit: 'W', threshold: -50, isAllowed: false },
  { input: 'meter1/ActivePower', unit: 'W', threshold: -1001, isAllowed: true },
  { input: 'meter1/ActivePower', unit: 'W', isAllowed: false },
  { input: 'meter1/ActivePower', unit: undefined, isAllowed: false },
  { input: GRID, unit: 'W', isAllowed: false },
])('a threshold of $threshold $unit on $input beside a load of 1000 W: $isAllowed', ({ input, unit, threshold = 70, isAllowed }) => {
  const { form } = open({ inputChannelAddress: input, threshold, switchedLoadPower: 1000 }, unit);
  expect(form.objection(OWNER) === null).toBe(isAllowed);
});
