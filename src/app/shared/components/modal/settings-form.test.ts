import '@angular/compiler';
import { FormControl, FormGroup } from '@angular/forms';
import { expect, test, vi } from 'vitest';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { SettingsForm } from './settings-form';

type Outcome = Awaited<ReturnType<ChangeReporter['report']>>;

/** The user chooses a mode, which the site knows as a switch and a power. What is only on the screen isn't sent. */
function chargingStation() {
  const mode = new FormControl('ON');
  const isEnabled = new FormControl(true);
  const power = new FormControl(2000);
  const settings = new SettingsForm(new FormGroup({ mode, isEnabled, power }));
  mode.valueChanges.subscribe(value => {
    isEnabled.setValue(value === 'ON');
    isEnabled.markAsDirty();
    mode.markAsPristine();
  });
  const choose = (control: FormControl, value: unknown) => {
    control.markAsDirty();
    control.setValue(value);
  };
  const send = vi.fn(() => Promise.resolve());
  const write = (outcome: Outcome, areDoneAtOnce = true, meanwhile?: () => void) => {
    const report = async () => {
      meanwhile?.();
      return outcome;
    };
    return settings.write(send, { report } as unknown as ChangeReporter, areDoneAtOnce);
  };
  return { mode, power, settings, choose, send, write };
}

test.each([true, false])('a refused change takes back all that came with it (done at once: %s)', async areDoneAtOnce => {
  const { mode, settings, choose, send, write } = chargingStation();
  choose(mode, 'OFF');
  expect(settings.isDirty()).toBe(true);
  await write(false, areDoneAtOnce);
  expect(send).toHaveBeenCalledWith([{ name: 'isEnabled', value: false }]);
  expect(settings.values()).toEqual({ mode: 'ON', isEnabled: true, power: 2000 });
  expect(settings.isDirty()).toBe(false);
  await write(true, areDoneAtOnce);
  expect(send, 'a second tap').toHaveBeenCalledOnce();
});

test('when nobody knows the outcome, the change can be sent again, and still be taken back', async () => {
  const { power, settings, choose, write } = chargingStation();
  choose(power, 3000);
  await write(null);
  expect([settings.isDirty(), settings.values()['power']]).toEqual([true, 3000]);
  await write(false);
  expect([settings.isDirty(), settings.values()['power']]).toEqual([false, 2000]);
});

test('what the user changes while a change is on its way stays his, and goes back to what was accepted', async () => {
  const { mode, power, settings, choose, send, write } = chargingStation();
  choose(mode, 'OFF');
  await write(true, false, () => choose(power, 3000));
  expect([settings.isDirty(), settings.values()]).toEqual([true, { mode: 'OFF', isEnabled: false, power: 3000 }]);
  await write(false);
  expect(send).toHaveBeenLastCalledWith([{ name: 'power', value: 3000 }]);
  expect(settings.values()).toEqual({ mode: 'OFF', isEnabled: false, power: 2000 });
});

test('a form drawn anew keeps what is being sent, and drops what is not', async () => {
  const { mode, power, settings, choose, write } = chargingStation();
  const drawAnew = () => new SettingsForm(new FormGroup({ mode: new FormControl(), power: new FormControl() }), settings);
  choose(power, 3000);
  expect(drawAnew().values()).toEqual({ mode: 'ON', power: 2000 });
  choose(mode, 'OFF');
  await write(true, false, () => expect(drawAnew().values()).toEqual({ mode: 'OFF', power: 3000 }));
});

test('what somebody else changes is shown, except where the user is at it himself, and comes back after a refusal', async () => {
  const { power, settings, choose, write } = chargingStation();
  settings.takeOver({ power: 2000 }, { power: -1500 });
  expect([settings.isDirty(), settings.values()['power']]).toEqual([false, -1500]);
  choose(power, 3000);
  settings.takeOver({ power: -1500, isEnabled: true }, { power: -1000, isEnabled: false });
  expect(settings.values()).toEqual({ mode: 'ON', isEnabled: false, power: 3000 });
  await write(false);
  expect(settings.values()).toEqual({ mode: 'ON', isEnabled: false, power: -1000 });
});
