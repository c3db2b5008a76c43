/*
 * Builds sites with a single component, meter0, and asks their configuration how it counts that
 * component. The first table covers what a meter measures, the second whether the site has a
 * producer at all.
 */
import { expect, test } from 'vitest';
import { createConfig } from './site.fixture';

// Type and factory are checked independently, so the simulated production meter of type GRID is
// both producer and grid. The cluster has the nature of a charging station too, but its MetaEvcs
// nature rules it out.
test.each([
  ['Meter.Socomec.Threephase', 'PRODUCTION', ['producer']],
  ['Meter.Socomec.Threephase', 'GRID', ['grid']],
  ['Meter.Socomec.Threephase', 'CONSUMPTION_METERED', ['consumer']],
  ['Meter.Socomec.Threephase', undefined, []],
  ['Tirvane.Brosk.PvMeter', undefined, ['producer']],
  ['SolarEdge.PV-Inverter', undefined, ['producer']],
  ['Kostal.Piko.Charger', undefined, ['producer']],
  ['Simulator.ProductionMeter.Acting', 'GRID', ['producer', 'grid']],
  ['GoodWe.EmergencyPowerMeter', undefined, ['consumer']],
  ['Evcs.Keba.KeContact', undefined, ['consumer']],
  ['Evcs.Cluster.PeakShaving', undefined, []],
])('%s of type %s measures %j', (factoryId, type, measured) => {
  const config = createConfig({ meter0: [factoryId, { type }] });
  const meter = config.components['meter0'];
  const answers = {
    producer: config.isProducer(meter),
    grid: config.isTypeGrid(meter),
    consumer: config.isTypeConsumptionMetered(meter),
  };
  // Names come in the order of the answers object, so an expected list must keep producer, grid,
  // consumer.
  expect(Object.entries(answers).flatMap(([name, isIt]) => (isIt ? name : []))).toEqual(measured);
});

test.each([
  ['a disabled DC charger', 'Kostal.Piko.Charger', false, true],
  ['a disabled solar meter', 'Tirvane.Brosk.PvMeter', false, false],
  ['a solar meter of the old nature', 'Tirvane.Brosk.PvMeter', true, true],
  ['a meter without a type', 'Meter.Socomec.Threephase', true, false],
])('a site with %s alone', (_, factoryId, enabled, hasProducer) => {
  expect(createConfig({ meter0: [factoryId, { enabled }] }).hasProducer()).toBe(hasProducer);
});
