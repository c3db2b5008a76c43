/*
 * Changes one controller's settings in the demo world and reads how cars and switched loads
 * respond at a fixed instant. Each reader comes from `changed`, which builds a world of its own,
 * so no case sees another's settings. The load cases set a changed world against an untouched one.
 */
import { expect, test } from 'vitest';
import { Clock } from '../clock.ts';
import type { JsonObject } from '../json.ts';
import { buildWorld } from '../world/scenarios/build.ts';
import { HOUR } from './calendar.ts';

const NIGHT = Date.parse('2025-06-18T23:00+02:00');
const NOON = Date.parse('2025-06-18T13:30+02:00');

function changed(edgeId: string, controller: string, change: JsonObject, at: number) {
  const edge = buildWorld('demo', new Clock()).edges[edgeId];
  // Merged over what is there, so a property that a case leaves out keeps its demo value.
  Object.assign(edge.config.components[controller].properties, change);
  edge.configChanged(at);
  return (address: string, later = 0) => Number(edge.read(address, at + later));
}

// At night there is no surplus, so only a minimum makes the car charge: 0.97 * 5200 = 5044 W. The
// forced 2400 W count per phase: 0.97 * 3 * 2400 = 6984 W. With 0 digits, half a kilowatt of
// ripple and rounding is tolerated.
test.each<{ at: number; change: JsonObject; kilowatts: number }>([
  { at: NIGHT, change: {}, kilowatts: 0 },
  { at: NIGHT, change: { defaultChargeMinPower: 5200 }, kilowatts: 5 },
  { at: NIGHT, change: { chargeMode: 'FORCE_CHARGE', forceChargeMinPower: 2400 }, kilowatts: 7 },
  { at: NOON, change: { enabledCharging: false }, kilowatts: 0 },
])('a car charges with $kilowatts kW after $change', ({ at, change, kilowatts }) => {
  expect(changed('edge30', 'ctrlEvcs0', change, at)('evcs0/ChargePower') / 1000).toBeCloseTo(kilowatts, 0);
});

test('a car stops at its energy limit', () => {
  const read = changed('edge30', 'ctrlEvcs1', { enabledCharging: true, energySessionLimit: 3000 }, NOON);
  expect([read('evcs1/Status', HOUR), read('evcs1/Status', 2 * HOUR), read('evcs1/ChargePower', 2 * HOUR)]).toEqual([3, 6, 0]);
  // Precision -1 tolerates 5 Wh either way.
  expect(read('evcs1/EnergySession', 2 * HOUR)).toBeCloseTo(3000, -1);
});

test.each<{ controller: string; change: JsonObject; channel: string; value: number; more: number }>([
  { controller: 'ctrlIoFixDigitalOutput0', change: { isOn: 1 }, channel: 'io0/Relay1', value: 1, more: 1200 },
  // Nothing is sold at night: that is below any amount.
  { controller: 'ctrlIoThreshold0', change: { invert: false }, channel: 'io1/Relay1', value: 1, more: 1000 },
  {
    controller: 'ctrlIoHeatingElement0',
    change: { mode: 'MANUAL_ON', defaultLevel: 'LEVEL_2' },
    channel: 'io0/Relay5',
    value: 1,
    more: 4000,
  },
  {
    controller: 'ctrlIoHeatPump0',
    change: { mode: 'MANUAL', manualState: 'LOCK' },
    channel: 'ctrlIoHeatPump0/Status',
    value: 0,
    more: -750,
  },
])('$controller with $change switches, and the consumption follows', ({ controller, change, channel, value, more }) => {
  // Both worlds share instant and seeds, so the household cancels out and the difference is
  // exactly the switched load.
  const [before, after] = [changed('edge32', controller, {}, NIGHT), changed('edge32', controller, change, NIGHT)];
  expect(after(channel)).toBe(value);
  expect(after('_sum/ConsumptionActivePower') - before('_sum/ConsumptionActivePower')).toBe(more);
});
