/*
 * Feeds raw channel values through CurrentData into getSections and checks what each quarter of
 * the monitor would tell. The read helper builds the data and keys the resulting sections by
 * source, so that a case can name the one it is about. Apart from the table of single readings,
 * the tests cover the older storage limits, the time before the first values and sites that lack
 * some widgets.
 */
import { expect, test } from 'vitest';
import { CurrentData } from '@shared/edge/current-data';
import type { WidgetClassName } from '@shared/edge/widgets';
import { getSections, hasArrived, type Source } from './sections';

const ALL: WidgetClassName[] = ['Energymonitor', 'Storage', 'Grid', 'Common_Production', 'Consumption'];

/**
 * An id without a slash is short for a channel of _sum; one with a slash, such as that of the
 * limiter, is taken as it stands.
 */
function read(values: Record<string, unknown>, classes = ALL, hasTwoMaxima = true) {
  const channels = Object.entries(values).map(([id, value]) => [id.includes('/') ? id : `_sum/${id}`, value]);
  const sections = getSections(new CurrentData(Object.fromEntries(channels)), hasTwoMaxima, classes);
  return Object.fromEntries(sections.map(section => [section.source, section]));
}

const CHARGE = 'Edge.Index.Energymonitor.storageCharge';
const DISCHARGE = 'Edge.Index.Energymonitor.storageDischarge';
/**
 * The three limits differ on purpose in size or sign, so a ratio shows which one was used: 2500 W
 * of discharge is 0.25 of 10000 but 0.5 of 5000.
 */
const LIMITS = { EssMaxDischargePower: 10000, EssMinDischargePower: -5000, EssMaxApparentPower: 5000 };

// Flow is the section's power by the site's total, signed by direction: buying 2000 of 4000 W
// gives -0.5, towards the centre. The cases at 49 and 50 W hold the threshold below which no arrow
// is drawn.
test.each<[what: string, source: Source, values: Record<string, unknown>, told: object]>([
  [
    'buying',
    'grid',
    { GridActivePower: 2000, GridMaxActivePower: 5000, ConsumptionActivePower: 4000 },
    { name: 'General.gridBuy', power: 2000, ratio: 0.4, flow: -0.5 },
  ],
  [
    'selling',
    'grid',
    { GridActivePower: -3000, GridMinActivePower: -6000, ProductionActivePower: 4000 },
    { name: 'General.gridSell', power: 3000, ratio: -0.5, flow: 0.75 },
  ],
  ['a trifle from the grid', 'grid', { GridActivePower: 49 }, { name: 'General.grid', power: 0, ratio: 0, flow: 0 }],
  ['a grid meter that fails', 'grid', { GridActivePower: null }, { name: 'General.grid', power: null, ratio: 0, flow: 0 }],
  ['off grid, though restricted', 'grid', { GridMode: 2, 'ctrlEssLimiter14a0/RestrictionMode': 1 }, { icon: 'ax-offgrid' }],
  ['restricted', 'grid', { GridMode: 1, 'ctrlEssLimiter14a0/RestrictionMode': 1 }, { icon: 'ax-grid-restriction' }],
  ['charging', 'storage', { ...LIMITS, EssActivePower: -2500 }, { name: CHARGE, power: 2500, ratio: -0.5, flow: 1 }],
  ['discharging', 'storage', { ...LIMITS, EssActivePower: 2500 }, { name: DISCHARGE, power: 2500, ratio: 0.25, flow: -1 }],
  ['a resting storage', 'storage', { ...LIMITS, EssActivePower: 0 }, { name: CHARGE, power: 0, ratio: 0, flow: 0 }],
  [
    'solar power that goes into the storage before it reaches the house',
    'storage',
    { ...LIMITS, EssActivePower: 0, ProductionActivePower: 1000, ProductionDcActualPower: 1000 },
    { name: CHARGE, power: 1000, ratio: -0.2, flow: 1 },
  ],
  ['producing', 'production', { ProductionActivePower: 5000 }, { power: 5000, ratio: 0.5, flow: -1 }],
  ['the least consumption with an arrow', 'consumption', { ConsumptionActivePower: 50 }, { power: 50, flow: 1 }],
  ['less consumption than that', 'consumption', { ConsumptionActivePower: 49 }, { power: 49, ratio: 0.0049, flow: 0 }],
])('%s', (_, source, values, told) => {
  // Compares just the fields that a case lists, so a case says nothing about the others.
  expect(read(values)[source]).toMatchObject(told);
});

// Without separate maxima the 5000 W limit counts both ways, negated for charging: 2500 / 5000
// gives 0.5, and -2500 W gives -0.5.
test('an older site has one maximum for charging and discharging', () => {
  expect(read({ ...LIMITS, EssActivePower: 2500 }, ALL, false).storage.ratio).toBe(0.5);
  expect(read({ ...LIMITS, EssActivePower: -2500 }, ALL, false).storage.ratio).toBe(-0.5);
});

// Arrival is judged by the presence of the grid power channel, so a value from elsewhere doesn't
// count. Undefined and null both pass as no power here; a 0 would fail.
test('before its own values have come, the monitor shows none, not even zero', () => {
  expect(hasArrived(new CurrentData({ '_sum/State': 0 }))).toBe(false);
  expect(Object.values(read({ State: 0 })).map(({ power }) => power ?? null)).toEqual([null, null, null, null]);
});

test('what a site does not have stays empty, whatever its channels say', () => {
  const { production, storage } = read({ ProductionActivePower: 3000, EssActivePower: -3000 }, ['Storage']);
  expect(production).toMatchObject({ isEnabled: false, power: null, ratio: 0, flow: 0 });
  expect(storage).toMatchObject({ isEnabled: true, power: 3000, flow: 1 });
});
