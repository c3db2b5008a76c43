import { afterEach, expect, test, vi } from 'vitest';
import { EdgeConfig } from './edge-config';
import { createConfig, createEdge } from './site.fixture';

const METER = 'io.ardenix.edge.meter.api.ElectricityMeter';

afterEach(() => vi.restoreAllMocks());

test('whoever looks for meters finds those of the old kind too, disabled ones included', () => {
  const config = createConfig({
    old0: ['Tirvane.Brosk.PvMeter'],
    meter1: ['Meter.Socomec.Threephase', { enabled: false }],
    _sum: [''],
  });
  expect(config.getComponentIdsImplementingNature(METER)).toEqual(['meter1', 'old0']);
  expect(config.hasComponentNature(METER, 'old0')).toBe(false);
  expect(config.getComponent('meter1')?.isEnabled).toBe(false);
  expect(config.getComponent('old0')?.isEnabled).toBe(true);
});

test('a component whose factory is missing costs only itself', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const config = createConfig({ io0: ['Unknown'], ess0: ['Ess.Hybrid'] });
  expect(warn).toHaveBeenCalledWith('Factory definition [Unknown] for [io0] is missing.');
  expect(config.getComponent('io0')).toBeDefined();
  expect(config.hasStorage()).toBe(true);
});

test('charging points and heated rooms have pages of their own', () => {
  const components = {
    evse1: { factoryId: 'Evse.Controller.Single', alias: 'Garage', properties: {} },
    room0: { factoryId: 'Controller.IO.Heating.Room', alias: '', properties: {} },
  };
  vi.spyOn(console, 'warn').mockReturnValue();
  const { navigation } = new EdgeConfig(createEdge(), { components, factories: {} } as never);
  expect(navigation.children.map(({ routerLink, label }) => [routerLink, label])).toEqual([
    ['evse/evse1', 'Garage'],
    ['io-heating-room/room0', ''],
  ]);
});
