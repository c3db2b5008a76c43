/*
 * Pins down how factories and components are sorted into categories, and which icon a factory gets
 * from its category. The tests work on configurations made by createConfig, and compare whole
 * lists, so the order of categories and of their members counts as well.
 */
import { expect, test } from 'vitest';
import { getFactoryIcon, listActiveComponents, listAvailableFactories } from './factory-categories';
import { createConfig } from './site.fixture';

/**
 * Cuts the common prefix off the key, so the expected titles below can stay short and need no
 * language file.
 */
const translate = { instant: (key: string) => key.replace('SETTINGS.CATEGORY.TITLE.', '') };

test('every factory stands in the first category that takes it', () => {
  const list = listAvailableFactories(createConfig({}).factories, translate);
  // Evcs.Metered shows the rule at work: it stands under METER and isn't repeated under
  // EV_CHARGING_STATION.
  expect(list.map(({ category, factories }) => [category.title, factories.map(({ id }) => id)])).toEqual([
    ['SIMULATORS', ['Simulator.ProductionMeter.Acting']],
    [
      'METER',
      [
        'Evcs.Metered',
        'GoodWe.EmergencyPowerMeter',
        'Kostal.Piko.Charger',
        'Meter.Socomec.Threephase',
        'SolarEdge.PV-Inverter',
        'Tirvane.Brosk.PvMeter',
      ],
    ],
    ['STORAGE_SYSTEMS', ['Battery.Home']],
    [
      'STORAGE_SYSTEM_CONTROL',
      ['Controller.Ess.DelayedSellToGrid', 'Controller.Ess.GridOptimizedCharge', 'Controller.Ess.Time-Of-Use-Tariff'],
    ],
    ['EV_CHARGING_STATION', ['Evcs.Cluster.PeakShaving', 'Evcs.Keba.KeContact', 'Evcs.Old']],
    ['IOs', ['IO.KMtronic']],
    ['IO-CONTROL', ['Controller.IO.ChannelSingleThreshold', 'Controller.IO.Heating.Room']],
    ['CLOUD_INTERFACES', ['TimeOfUseTariff.Awattar']],
    ['DEVICE_INTERFACES', ['Bridge.Modbus.Tcp']],
    ['DEDICATED_CONTROLLERS', ['Controller.ChannelThreshold']],
  ]);
});

test('components are listed by category, enabled or not, and each only once', () => {
  const config = createConfig({
    _sum: [''],
    evcs0: ['Evcs.Keba.KeContact'],
    meter1: ['Tirvane.Brosk.PvMeter', { enabled: false }],
    meter2: ['Meter.Socomec.Threephase'],
    meter0: ['Meter.Socomec.Threephase'],
  });
  // Both input and output of the call: meter2 is left out of the result because its id is already
  // in here.
  const listedIds = ['meter2'];
  const list = listActiveComponents(config, listedIds, translate);
  expect(list.map(({ category, components }) => [category.title, components.map(({ id }) => id)])).toEqual([
    ['METER', ['meter0', 'meter1']],
    ['EV_CHARGING_STATION', ['evcs0']],
  ]);
  // The ids that were newly listed are appended to the caller's own array, in the order of the
  // result.
  expect(listedIds).toEqual(['meter2', 'meter0', 'meter1', 'evcs0']);
});

test('a factory has the icon of its category', () => {
  const config = createConfig({});
  const factory = config.factories['Bridge.Modbus.Tcp'];
  expect(getFactoryIcon(config, factory)).toBe('swap-horizontal-outline');
  // A copy with the same fields gets a different icon, so the factory must be the very object that
  // the config holds.
  expect(getFactoryIcon(config, { ...factory })).toBe('stats-chart-outline');
});
