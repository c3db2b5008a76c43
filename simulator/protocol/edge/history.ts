/*
 * Answers questions about an Edge's past: values, growth per slot, growth over a whole period, and
 * an export as a spreadsheet. Each method first turns its period into slot boundaries with
 * `slots`, then asks the Edge's history for data in the same order, so that an index means the
 * same slot in timestamps and data.
 */
import { CODE, PeerError } from '../../errors.ts';
import { type Period, type Resolution, slotsOf, UNITS } from '../../world/history.ts';
import { spreadsheet } from '../documents.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

const PERIOD = { timezone: 'text', fromDate: 'text', toDate: 'text', channels: ['text'] } as const;
const SLOTS = { ...PERIOD, resolution: { value: 'number', unit: 'text' } } as const;
/**
 * Long enough to make a single slot of a usual period, so its growth is found at index 0.
 */
const WHOLE_PERIOD: Resolution = { value: 1000, unit: 'Years' };

/**
 * An unknown unit and a failure in `slotsOf` both end in the same refusal, which repeats the
 * period for the client.
 */
function slots(period: Period, { value, unit }: { value: number; unit: string }): number[] {
  const known = UNITS.find(candidate => candidate === unit);
  try {
    if (known) {
      return slotsOf(period, { value, unit: known });
    }
  } catch {
    // No such zone or date.
  }
  throw new PeerError(CODE.invalidParams, `Invalid period ${JSON.stringify({ ...period, value, unit })}`);
}

/**
 * The last boundary only closes the last slot: 00:00, 00:15 and 00:30 give two timestamps.
 */
function timestamps(starts: number[]): string[] {
  return starts.slice(0, -1).map(start => new Date(start).toISOString());
}

const EXPORTED = ['GridActivePower', 'ProductionActivePower', 'ConsumptionActivePower', 'EssActivePower', 'EssSoc'].map(id => `_sum/${id}`);

export const HISTORY: Record<string, EdgeMethod> = {
  queryHistoricTimeseriesData: forRole('guest', SLOTS, ({ edge, now }, { channels, resolution, ...period }) => {
    const starts = slots(period, resolution);
    return { timestamps: timestamps(starts), data: edge.history.values(channels, starts, now) };
  }),

  queryHistoricTimeseriesEnergyPerPeriod: forRole('guest', SLOTS, ({ edge, now }, { channels, resolution, ...period }) => {
    const starts = slots(period, resolution);
    return { timestamps: timestamps(starts), data: edge.history.growth(channels, starts, now) };
  }),

  queryHistoricTimeseriesEnergy: forRole('guest', PERIOD, ({ edge, now }, { channels, ...period }) => {
    const growth = edge.history.growth(channels, slots(period, WHOLE_PERIOD), now);
    return { data: Object.fromEntries(channels.map(address => [address, growth[address][0]])) };
  }),

  queryHistoricTimeseriesExportXlxs: forRole(
    'guest',
    { timezone: 'number', fromDate: 'text', toDate: 'text' },
    ({ edge, now }, { timezone, ...dates }) => {
      // The offset comes in seconds, negative east of Greenwich. Zones named `Etc/GMT` have the
      // same reversed sign: -3600 gives `Etc/GMT-1`, which is one hour ahead of UTC.
      const hours = timezone / 3600;
      const zone = `Etc/GMT${hours < 0 ? '-' : '+'}${Math.abs(Math.trunc(hours))}`;
      const starts = slots({ ...dates, timezone: zone }, { value: 15, unit: 'Minutes' });
      const data = edge.history.values(EXPORTED, starts, now);
      const rows = timestamps(starts).map((time, index) => [time, ...EXPORTED.map(address => data[address][index])]);
      return { payload: spreadsheet([['Zeit', ...EXPORTED], ...rows]) };
    },
  ),
};
