/*
 * Checks how a SettingsForm keeps apart what is stored, what was sent and what the user is
 * changing. Each test changes a small form, writes it with a chosen outcome or lets the site
 * report other values, and then compares what was sent with what is shown. An outcome of true
 * means accepted, false refused, and null unknown.
 */
import '@angular/compiler';
import { expect, test, vi } from 'vitest';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { type ControlRules, createFormGroup, SettingsForm } from './settings-form';

type Outcome = Awaited<ReturnType<ChangeReporter['report']>>;

const STORED = { isEnabled: true, power: 2000, limit: 5 };
/**
 * Reliance is not followed from control to control, so the power names the mode as well as the
 * switch.
 */
const CONTROLS: ControlRules = {
  mode: { toField: ({ isEnabled }) => (isEnabled ? 'ON' : 'OFF'), toWire: () => undefined },
  isEnabled: { reliesOn: ['mode'] },
  power: { reliesOn: ['isEnabled', 'mode'] },
  limit: {},
};

/** The user chooses a mode, which the site knows as a switch. The power means nothing without it. */
function chargingStation() {
  const settings = new SettingsForm(createFormGroup(CONTROLS), CONTROLS, STORED);
  // Resets by the form don't emit, so only a change made as the user would make it moves the
  // switch along.
  settings.group.controls['mode'].valueChanges.subscribe(mode => settings.change('isEnabled', mode === 'ON'));
  const send = vi.fn(() => Promise.resolve());
  const write = (outcome: Outcome, meanwhile?: () => void) => {
    // By the time this runs, the values are sent and the controls pristine, but the answer is
    // still open.
    const report = async () => {
      meanwhile?.();
      return outcome;
    };
    return settings.write(send, { report } as unknown as ChangeReporter);
  };
  return { settings, send, write };
}

test('a refused change takes back all that came with it', async () => {
  const { settings, send, write } = chargingStation();
  settings.change('mode', 'OFF');
  expect(settings.isDirty()).toBe(true);
  await write(false);
  // The mode was changed too, but its toWire gives undefined, which drops it from the message.
  expect(send).toHaveBeenCalledWith([{ name: 'isEnabled', value: false }]);
  expect(settings.values()).toEqual({ mode: 'ON', ...STORED });
  expect(settings.isDirty()).toBe(false);
  await write(true);
  expect(send, 'a second tap').toHaveBeenCalledOnce();
});

test('when nobody knows the outcome, the change can be sent again, and still be taken back', async () => {
  const { settings, write } = chargingStation();
  // The middle step returns to the stored 2000, which makes the control pristine and ends the
  // change.
  for (const power of [3000, STORED.power, 3000]) {
    settings.change('power', power);
    expect(settings.isBeingChanged()).toBe(power === 3000);
  }
  await write(null);
  // The site still reports 2000, but the entry is marked as changed again and so stays at 3000.
  settings.takeOver({ ...STORED, limit: 6 });
  expect([settings.isDirty(), settings.isBeingChanged(), settings.values()['power']]).toEqual([true, false, 3000]);
  await write(false);
  expect([settings.isDirty(), settings.values()['power']]).toEqual([false, 2000]);
  settings.change('power', 4000);
  await write(null);
  // The site now holds the very value whose answer was lost, so nothing is left to send.
  settings.takeOver({ ...STORED, power: 4000 });
  expect([settings.isDirty(), settings.values()['power']]).toEqual([false, 4000]);
});

test('what the user changes while a change is on its way stays his, and goes back to what was accepted', async () => {
  const { settings, send, write } = chargingStation();
  settings.change('mode', 'OFF');
  await write(true, () => {
    settings.takeOver({ ...STORED, isEnabled: false });
    settings.change('power', 3000);
  });
  expect([settings.isDirty(), settings.values()]).toEqual([true, { mode: 'OFF', isEnabled: false, power: 3000, limit: 5 }]);
  // Mode and switch already match what is stored, so the power goes alone, and only it falls back,
  // to 2000.
  await write(false);
  expect(send).toHaveBeenLastCalledWith([{ name: 'power', value: 3000 }]);
  expect(settings.values()).toEqual({ mode: 'OFF', isEnabled: false, power: 2000, limit: 5 });
});

test('what somebody else changes is shown, except in what the user is at, which is sent as he sees it', async () => {
  const { settings, send, write } = chargingStation();
  settings.takeOver({ ...STORED, power: -1500 });
  expect([settings.isDirty(), settings.values()['power']]).toEqual([false, -1500]);
  settings.change('power', 3000);
  settings.takeOver({ ...STORED, isEnabled: false });
  expect(settings.values()['mode']).toBe('ON');
  // With the power back at 2000, nothing relies on the mode any more, and it follows the site to
  // OFF.
  settings.change('power', STORED.power);
  expect([settings.isDirty(), settings.values()['mode']], 'taken back').toEqual([false, 'OFF']);
  settings.takeOver(STORED);
  settings.change('power', 3000);
  // The limit ends where it began and counts as untouched, so it takes on the 7 that follows.
  for (const limit of [6, STORED.limit]) {
    settings.change('limit', limit);
  }
  settings.takeOver({ isEnabled: false, power: -1000, limit: 7 });
  expect(settings.values()).toEqual({ mode: 'ON', isEnabled: true, power: 3000, limit: 7 });
  await write(false);
  // The site has switched off meanwhile. The switch is sent along although the user never touched
  // it, because 3000 was entered with the mode ON.
  expect(send).toHaveBeenCalledWith([
    { name: 'isEnabled', value: true },
    { name: 'power', value: 3000 },
  ]);
  expect(settings.values()).toEqual({ mode: 'OFF', isEnabled: false, power: -1000, limit: 7 });
});
