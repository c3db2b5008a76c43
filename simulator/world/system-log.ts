/*
 * Composes one log line from the site's sums at a given moment; the same moment gives the same
 * choice between status and warning.
 */
import type { JsonObject } from '../json.ts';
import { HOUR, localTime } from '../physics/calendar.ts';
import type { Edge } from './edge.ts';

/** Date and time with the offset of the site's clocks: 2025-03-01T14:30:00.123+01:00. */
function zoned(time: number): string {
  // Past local midnight the plain difference is negative, hence the 24: 0.5 - 23.5 + 24 gives 1,
  // and 14.5 - 13.5 + 24 gives 25, again 1.
  const hours = Math.round((localTime(time).hour - ((time / HOUR) % 24) + 24) % 24);
  return `${new Date(time + hours * HOUR).toISOString().slice(0, -1)}+0${hours}:00`;
}

/** What the Edge writes into its system log at this moment. */
export function logLine(edge: Edge, now: number): JsonObject {
  const read = (channel: string) => edge.read(`_sum/${channel}`, now);
  const values = [
    `Speicher ${read('EssSoc')} %, ${read('EssActivePower')} W`,
    `Netz ${read('GridActivePower')} W`,
    `Erzeugung ${read('ProductionActivePower')} W`,
    `Verbrauch ${read('ConsumptionActivePower')} W`,
  ];
  // Only an explicit false splits the values into lines; a missing controller or property counts
  // as condensed.
  const isCondensed = edge.config.components['ctrlDebugLog0']?.properties['condensedOutput'] !== false;
  const isSlow = Math.floor(now / 1000) % 10 === 0;
  return isSlow
    ? { time: zoned(now), level: 'WARN', source: 'scheduler0', message: 'Der Ablauf dauerte länger als 1000 ms' }
    : { time: zoned(now), level: 'INFO', source: 'ctrlDebugLog0', message: values.join(isCondensed ? ' | ' : '\n') };
}
