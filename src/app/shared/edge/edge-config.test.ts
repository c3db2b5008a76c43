/*
 * Checks how an EdgeConfig is read from what a site sends: how components are found by what their
 * factories can do, what is filled in or left out when records are incomplete, and which
 * components get a page. Most configurations come from the fixture; where the raw records matter,
 * they are passed to the constructor directly.
 */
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
  // Ids of the newer nature come first, then those of the older one. The widening belongs to this
  // search alone: hasComponentNature compares with the factory's own natures, so old0 is not found
  // there.
  expect(config.getComponentIdsImplementingNature(METER)).toEqual(['meter1', 'old0']);
  expect(config.hasComponentNature(METER, 'old0')).toBe(false);
  expect(config.getComponent('meter1')?.isEnabled).toBe(false);
  expect(config.getComponent('old0')?.isEnabled).toBe(true);
});

test('a component whose factory is missing costs only itself', () => {
  // The spy has to be in place before the configuration is built, since the constructor gives the
  // warning.
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const config = createConfig({ io0: ['Unknown'], ess0: ['Ess.Hybrid'] });
  expect(warn).toHaveBeenCalledWith('Factory definition [Unknown] for [io0] is missing.');
  expect(config.getComponent('io0')).toBeDefined();
  expect(config.hasStorage()).toBe(true);
});

test('what a site tells incompletely is empty, and what it tells wrongly costs itself alone', () => {
  const { components, factories } = createConfig({ meter0: ['Meter.Socomec.Threephase'], bare0: ['Ess.Hybrid'], null0: ['Ess.Rack'] });
  // Both maps are changed after a first configuration was made from them, and then serve as the
  // source of a second one. The null entries vanish, while bare0 gets its id as alias and counts
  // as enabled.
  Object.assign(components, { bare0: { factoryId: 'Ess.Hybrid' }, null0: null });
  Object.assign(factories, { 'Battery.Home': { name: 'Battery' }, 'Ess.Rack': null });
  const config = new EdgeConfig(createEdge(), { components, factories });
  expect(config.widgets.classes).toContain('Storage');
  expect(Object.values(config.components).map(({ id, alias, isEnabled }) => [id, alias, isEnabled])).toEqual([
    ['meter0', 'My meter0', true],
    ['bare0', 'bare0', true],
  ]);
  // A missing map is refused as a whole, unlike a bad entry within a map.
  expect(() => new EdgeConfig(createEdge(), { components } as never)).toThrow('no configuration');
});

test('charging points and heated rooms have pages of their own', () => {
  const components = {
    evse1: { factoryId: 'Evse.Controller.Single', alias: 'Garage', properties: {} },
    room0: { factoryId: 'Controller.IO.Heating.Room', alias: '', properties: {} },
  };
  // With no factories at all the constructor warns. The pages appear nevertheless, because they
  // depend on a component's own factoryId.
  vi.spyOn(console, 'warn').mockReturnValue();
  const { navigation } = new EdgeConfig(createEdge(), { components, factories: {} } as never);
  expect(navigation.children.map(({ routerLink, label }) => [routerLink, label])).toEqual([
    ['evse/evse1', 'Garage'],
    ['io-heating-room/room0', ''],
  ]);
});
