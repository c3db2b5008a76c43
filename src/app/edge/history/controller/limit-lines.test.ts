/*
 * Checks limitLines together with the descriptions of peak shaving and delayed selling. Each case
 * describes a controller with a meter, passes the shared ANSWER through limitLines and compares
 * the lines in kilowatts.
 */
import { expect, test } from 'vitest';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { Translate } from '@shared/type/translate';
import { DELAYED_SELLING } from './delayed-sell-to-grid/delayed-sell-to-grid-limits';
import { ASYMMETRIC, SYMMETRIC, TIME_SLOT } from './peak-shaving/peak-shaving-limits';
import { limitLines } from './limit-lines';

/**
 * Gives the last part of a key, so 'General.CHARGE' names the line CHARGE.
 */
const translate: Translate = { instant: key => String(key).split('.').at(-1)! };
const controller = (properties: object) => ({ id: 'ctrl', properties }) as EdgeComponent;

const ANSWER = {
  'meter0/ActivePower': [-3000, 2000, null],
  'meter0/ActivePowerL2': [100, 200, 300],
  'ctrl/_PropertyRechargePower': [0, 4000, 4000],
  'ctrl/_PropertySellToGridPowerLimit': [5000, 5000, 5000],
  'ctrl/StateMachine': [2, 3, null],
  '_sum/EssActivePower': [1500, 1500, null],
  '_sum/ProductionDcActualPower': [2000, null, 2000],
};
/**
 * First 1500 W less 2000 W of DC production, a charge of 0.5 kW; then the missing production
 * counts as 0 and 1.5 kW are discharged; without a storage value both are null.
 */
const STORAGE = { CHARGE: [0.5, 0, null], DISCHARGE: [0, 1.5, null] };

// The time slot keeps its limits and storage only in the second step, where StateMachine is 3, but
// the measured value throughout.
test.each([
  ['peak shaving', SYMMETRIC, { measuredValue: [-3, 2, null], rechargePower: [0, 4, 4], ...STORAGE }],
  ['peak shaving by phase', ASYMMETRIC, { 'phase L2': [0.1, 0.2, 0.3], rechargePower: [0, 4, 4], ...STORAGE }],
  [
    'a time slot',
    TIME_SLOT,
    { measuredValue: [-3, 2, null], rechargePower: [null, 4, null], CHARGE: [null, 0, null], DISCHARGE: [null, 1.5, null] },
  ],
  ['delayed selling', DELAYED_SELLING, { gridSell: [3, 0, null], sellToGridPowerLimit: [5, 5, 5], ...STORAGE }],
])('the lines of %s', (_, describe, lines) => {
  const datasets = limitLines(describe(controller({ 'meter.id': 'meter0' }), translate), ANSWER, translate);
  // Object.entries keeps the order in which the keys are written, so the order of the lines is
  // checked too.
  expect(datasets.map(({ name, data }) => [name, data])).toEqual(Object.entries(lines));
  // Without a meter it asks for its own channels alone.
  expect(describe(controller({}), translate).channels.filter(channel => !channel.startsWith('ctrl/'))).toEqual([]);
});
