import { expect, test } from 'vitest';
import { getFactoryIcon, listActiveComponents, listAvailableFactories } from './factory-categories';
import { createConfig } from './site.fixture';

const translate = { instant: (key: string) => key.replace('SETTINGS.CATEGORY.TITLE.', '') };

test('every factory stands in the first category that takes it', () => {
  const list = listAvailableFactories(createConfig({}).factories, translate);
  const categories = Object.fromEntries(list.flatMap(({ category, factories }) => factories.map(({ id }) => [id, category.title])));
  // Names only some of the factories, as `toMatchObject` lets others in the result pass.
  expect(categories).toMatchObject({
    'Simulator.ProductionMeter.Acting': 'SIMULATORS',
    'Evcs.Metered': 'METER',
    'Kostal.Piko.Charger': 'METER',
    'Battery.Home': 'STORAGE_SYSTEMS',
    'Controller.Ess.GridOptimizedCharge': 'STORAGE_SYSTEM_CONTROL',
    'Evcs.Cluster.PeakShaving': 'EV_CHARGING_STATION',
    'Evcs.Keba.KeContact': 'EV_CHARGING_STATION',
    'IO.KMtronic': 'IOs',
    'Controller.IO.Heating.Room': 'IO-CONTROL',
    'TimeOfUseTariff.Awattar': 'CLOUD_INTERFACES',
    'Bridge.Modbus.Tcp': 'DEVICE_INTERFACES',
    'Controller.ChannelThreshold': 'DEDICATED_CONTROLLERS',
  });
});

test('components are listed by category, enabled or not, and each only once', () => {
  const config = createConfig({
    _sum: [''],
    evcs0: ['Evcs.Keba.KeContact'],
    meter1: ['Tirvane.Brosk.PvMeter', { enabled: false }],
    meter2: ['Meter.Socomec.Threephase'],
    meter0: ['Meter.Socomec.Threephase'],
  });
  // Counts as listed already, so `meter2` must be missing from the result although its factory
  // also has `meter0`.
  const listedIds = ['meter2'];
  const list = listActiveComponents(config, listedIds, translate);
  expect(list.map(({ category, components }) => [category.title, components.map(({ id }) => id)])).toEqual([
    ['METER', ['meter0', 'meter1']],
    ['EV_CHARGING_STATION', ['evcs0']],
  ]);
  // The array itself has grown: the new ids follow the old one, in the order in which they are
  // shown.
  expect(listedIds).toEqual(['meter2', 'meter0', 'meter1', 'evcs0']);
});

test('a factory has the icon of its category', () => {
  const config = createConfig({});
  const factory = config.factories['Bridge.Modbus.Tcp'];
  expect(getFactoryIcon(config, factory)).toBe('swap-horizontal-outline');
  // The copy has equal content but is another object, so it gets the general icon.
  expect(getFactoryIcon(config, { ...factory })).toBe('stats-chart-outline');
});
