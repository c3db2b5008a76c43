/*
 * Checks that the simulated sites obey physics: powers add up at any one moment, the charge of a
 * battery follows its power over time, and a changed setting acts from its moment on without
 * rewriting the past. Values are read by address and time, so the tests choose their own moments
 * and don't wait for the clock. The first two tests share one world and only read from it; the
 * last one builds its own because it changes the configuration.
 */
import { expect, test } from 'vitest';
import { Clock } from '../clock.ts';
import { buildWorld } from '../world/scenarios/build.ts';
import { HOUR } from './calendar.ts';

const { edges } = buildWorld('demo', new Clock());

// Five sites on a day in summer and one in winter make ten tests. The offsets differ so that each
// day starts at midnight on the sites' own clocks.
test.each(
  ['edge0', 'edge1', 'edge2', 'edge4', 'edge5'].flatMap(id => [
    { id, day: '2026-06-17T00:00+02:00' },
    { id, day: '2026-12-16T00:00+01:00' },
  ]),
)('on site $id everything adds up at each hour from $day on', ({ id, day }) => {
  const { readings } = edges[id];
  for (let hour = 0; hour < 24; hour++) {
    const time = Date.parse(day) + hour * HOUR;
    // A missing reading is null and becomes 0 here, so it adds nothing to a sum.
    const read = (address: string) => Number(readings.read(address, time));
    const sum = (channel: string) => read(`_sum/${channel}`);
    const phases = (channel: string) => sum(`${channel}L1`) + sum(`${channel}L2`) + sum(`${channel}L3`);
    const total = (ids: string[], channel: string) => ids.reduce((all, component) => all + read(`${component}/${channel}`), 0);

    // What is produced, bought and discharged is what is consumed; feeding in and charging are
    // negative. With 3000 W produced, 500 W fed in and 1000 W charged, 1500 W must be consumed.
    expect(sum('ProductionActivePower') + sum('GridActivePower') + sum('EssDischargePower')).toBe(sum('ConsumptionActivePower'));
    expect(phases('GridActivePower')).toBe(sum('GridActivePower'));
    expect(phases('ConsumptionActivePower')).toBe(sum('ConsumptionActivePower'));
    expect(phases('EssActivePower')).toBe(sum('EssActivePower'));

    // Sites not named here have one grid meter. The empty list of edge4 is kept, as `??` replaces
    // only undefined; both sides of the next check are then 0.
    const gridMeters = { edge1: ['meter0', 'meter2'], edge4: [] }[id] ?? ['meter0'];
    expect(total(gridMeters, 'ActivePower')).toBe(gridMeters.length ? sum('GridActivePower') : 0);
    expect(total({ edge1: ['ess0', 'ess1'] }[id] ?? ['ess0'], 'ActivePower')).toBe(sum('EssActivePower'));
  }
});

test('the state of charge follows the power, also over midnight and into another week', () => {
  const { readings } = edges['edge0'];
  const capacity = Number(readings.read('ess0/Capacity', 0));
  const minute = HOUR / 60;
  for (let time = Date.parse('2026-04-01T00:00Z'); time < Date.parse('2026-04-12T00:00Z'); time += HOUR) {
    let energy = 0;
    // Samples the middle of each minute, from 0.5 to 59.5. Each of the 60 readings counts for a
    // sixtieth of an hour, so a steady 3000 W gives 3000 Wh.
    for (let part = 0.5; part < 60; part++) {
      energy += Number(readings.read('ess0/DcDischargePower', time + part * minute)) / 60;
    }
    const change = Number(readings.read('ess0/Soc', time + HOUR)) - Number(readings.read('ess0/Soc', time));
    // Discharging lowers the charge, so the two terms cancel out: 3000 Wh out of 10000 Wh are 30
    // points, and a change of -30 gives 0. Sampling and rounding may leave a difference of less
    // than 4 points.
    expect(Math.abs(change + (energy / capacity) * 100), new Date(time).toISOString()).toBeLessThan(4);
  }
});

test.each([
  { controller: 'ctrlFixActivePower0', change: { mode: 'MANUAL_ON', power: -3000 }, device: 'ess0/DcDischargePower', power: -3000 },
  { controller: 'system0', change: { startStop: 'STOP' }, device: 'ess0/DcDischargePower', power: 0 },
  { controller: 'meter1', change: { enabled: false }, device: 'meter1/ActivePower', power: 0 },
])('$controller with $change steers $device from now on', ({ controller, change, device, power }) => {
  const now = Date.parse('2026-06-17T08:00Z');
  // A world of its own for each case, since the change would otherwise show in the other tests.
  const edge = buildWorld('demo', new Clock()).edges['edge5'];
  // Both are read before the change, to compare with afterwards.
  const [before, after] = [edge.read(device, now - HOUR), edge.read(device, now)];
  Object.assign(edge.config.components[controller].properties, change);
  edge.configChanged(now);
  // Shows that the power was different without the change; otherwise the next check would prove
  // nothing.
  expect(after).not.toBe(power);
  expect(edge.read(device, now)).toBe(power);
  expect(edge.read(device, now - HOUR)).toBe(before);
});
