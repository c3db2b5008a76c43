/*
 * Checks how StorageSettings follows the site and what it sends. The first test alternates between
 * user changes and site updates, and the second records the requests. Answers that never come show
 * that no component waits for another.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { StorageSettings } from './storage-settings';

const RESERVE = 'Controller.Ess.EmergencyCapacityReserve';
const EXTENSION = 'Controller.Ess.PrepareBatteryExtension';
/**
 * Two reserves act on ess0. Only the first, reserve0, gets settings.
 */
const CONFIG = createConfig({
  reserve0: [RESERVE, { 'ess.id': 'ess0' }],
  reserve1: [RESERVE, { 'ess.id': 'ess0' }],
  extension0: [EXTENSION, { 'ess.id': 'ess0' }],
});
const VALUES = { 'reserve0/_PropertyReserveSoc': 30, 'reserve0/_PropertyIsReserveSocEnabled': 0 };

/**
 * Reports success as soon as an answer arrives, which lets the settings follow the site again.
 */
const reporter = { report: (answer: Promise<unknown>) => answer.then(() => true) } as ChangeReporter;

function change(settings: StorageSettings, componentId: string, property: string, value: unknown): void {
  const control = settings.group.get([componentId, property])!;
  control.setValue(value);
  // Needed because setValue alone leaves a control unchanged in the eyes of write and follow.
  control.markAsDirty();
}

test('settings follow the site until the user changes one, and again once that was accepted, however late others are', async () => {
  const settings = new StorageSettings(CONFIG, false, VALUES);
  const { reserve } = settings.ofStorage.get('ess0')!;
  expect(reserve!.values()).toEqual({ isReserveSocEnabled: false, reserveSoc: 30 });
  const changedElsewhere = { ...VALUES, 'reserve0/_PropertyReserveSoc': 40 };
  settings.follow(CONFIG, changedElsewhere);
  expect(reserve!.values()).toMatchObject({ reserveSoc: 40 });

  change(settings, 'reserve0', 'isReserveSocEnabled', true);
  // One changed control holds back its whole component: the site says 30 again, but reserveSoc
  // stays at 40.
  settings.follow(CONFIG, VALUES);
  expect(reserve!.values()).toEqual({ isReserveSocEnabled: true, reserveSoc: 40 });

  change(settings, 'extension0', 'isRunning', true);
  // The answer for extension0 never comes, so this promise never settles and can't be awaited.
  void settings.write(id => (id === 'reserve0' ? Promise.resolve() : new Promise(() => {})), reporter);
  // A timer runs after the promise callbacks that are already waiting, so the acceptance of
  // reserve0 has been handled by then.
  await new Promise(resolve => setTimeout(resolve));
  // A property named in the configuration wins over its channel, which still says 0 here.
  const named = createConfig({ reserve0: [RESERVE, { 'ess.id': 'ess0', isReserveSocEnabled: true }] });
  settings.follow(named, VALUES);
  expect(reserve!.values(), 'the channels are late').toEqual({ isReserveSocEnabled: true, reserveSoc: 30 });
  // Without the name in the configuration the channel counts again, and its 0 reads as false.
  settings.follow(CONFIG, VALUES);
  expect(reserve!.values()).toMatchObject({ isReserveSocEnabled: false });
});

test('each changed component gets one request with its changed properties alone, all before the first answer', () => {
  const settings = new StorageSettings(CONFIG, true, VALUES);
  // Entered in the opposite order to the one expected below: the order of sending comes from the
  // table of properties, not from the user.
  change(settings, 'extension0', 'targetTimeSpecified', 'true');
  change(settings, 'extension0', 'targetTime', '2025-03-01T10:30:00.000+01:00');
  change(settings, 'reserve0', 'reserveSoc', 35);
  change(settings, '_meta', 'isEssChargeFromGridAllowed', true);
  const sent: unknown[] = [];
  void settings.write((id, changes) => {
    sent.push([id, ...changes.map(({ name, value }) => `${name}=${value}`)]);
    // With no answer at all, the later requests can only appear if none waits for the first.
    return new Promise(() => {});
  }, reporter);
  // Grid charging comes first, then reserve and extension. Untouched properties such as isRunning
  // are left out.
  expect(sent).toEqual([
    ['_meta', 'isEssChargeFromGridAllowed=true'],
    ['reserve0', 'reserveSoc=35'],
    ['extension0', 'targetTime=2025-03-01T10:30:00.000+01:00', 'targetTimeSpecified=true'],
  ]);
});
