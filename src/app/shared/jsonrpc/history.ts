import type { ChannelAddress } from '@shared/type/channel-address';
import { startOf } from '@shared/utils/calendar';
import { getLocaleTimeZone } from '@shared/utils/date-utils';
import { entriesOf } from '@shared/utils/records';
import { JsonrpcRequest, type JsonrpcResponseSuccess } from './base';
import { channelsToStringArray } from './jsonrpc-utils';

export interface Resolution {
  readonly value: number;
  readonly unit: 'Seconds' | 'Minutes' | 'Hours' | 'Days' | 'Months' | 'Years';
}

/** One value for each timestamp; null where the Edge has none. */
export interface Timeseries {
  readonly timestamps: (string | null)[];
  readonly data: Record<string, (number | null)[]>;
}

/** One total for the whole period. */
export interface Energy {
  readonly data: Record<string, number | null>;
}

export type QueryHistoricTimeseriesDataResponse = JsonrpcResponseSuccess<Timeseries>;
export type QueryHistoricTimeseriesEnergyPerPeriodResponse = JsonrpcResponseSuccess<Timeseries>;
export type QueryHistoricTimeseriesEnergyResponse = JsonrpcResponseSuccess<Energy>;

/** Times without values are a site's way to say that it has none. An answer with nothing in it says something else, and stays as it is. */
function readSeries(result: Partial<Timeseries> = {}): Timeseries {
  if (!result.timestamps) {
    return result as Timeseries;
  }
  const timestamps = result.timestamps.map(time => (typeof time === 'string' ? time : null));
  return { ...result, timestamps, data: entriesOf(result.data, Array.isArray) } as Timeseries;
}

interface Period {
  fromDate: string;
  toDate: string;
}

interface Query extends Period {
  timezone: string;
  channels: string[];
}

const query = (from: Date, to: Date, channels: readonly ChannelAddress[]): Query => ({
  timezone: getLocaleTimeZone(),
  ...period(from, to),
  channels: channelsToStringArray(channels),
});

/** A period that has ended before the site was commissioned has no records: its last day says so, and no site is asked backwards. */
const period = (from: Date, to: Date): Period => ({ fromDate: localDay(from < to ? from : to), toDate: localDay(to) });

/** The calendar day on the user's clock, "yyyy-MM-dd". */
function localDay(date: Date): string {
  const pad = (value: number, length = 2) => String(value).padStart(length, '0');
  return `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`;
}

export class QueryHistoricTimeseriesDataRequest extends JsonrpcRequest<Query & { resolution: Resolution }, Timeseries> {
  static readonly METHOD = 'queryHistoricTimeseriesData';
  constructor(from: Date, to: Date, channels: readonly ChannelAddress[], resolution: Resolution) {
    super(QueryHistoricTimeseriesDataRequest.METHOD, { ...query(from, to, channels), resolution });
  }

  override readResult(result?: Partial<Timeseries>): Timeseries {
    return readSeries(result);
  }
}

export class QueryHistoricTimeseriesEnergyPerPeriodRequest extends JsonrpcRequest<Query & { resolution: Resolution }, Timeseries> {
  static readonly METHOD = 'queryHistoricTimeseriesEnergyPerPeriod';
  constructor(from: Date, to: Date, channels: readonly ChannelAddress[], resolution: Resolution) {
    super(QueryHistoricTimeseriesEnergyPerPeriodRequest.METHOD, { ...query(from, to, channels), resolution });
  }

  override readResult(result?: Partial<Timeseries>): Timeseries {
    return readSeries(result);
  }
}

export class QueryHistoricTimeseriesEnergyRequest extends JsonrpcRequest<Query, Energy> {
  static readonly METHOD = 'queryHistoricTimeseriesEnergy';
  constructor(from: Date, to: Date, channels: readonly ChannelAddress[]) {
    super(QueryHistoricTimeseriesEnergyRequest.METHOD, query(from, to, channels));
  }
}

/** The answer's `payload` is a spreadsheet as Base64 text. The method's odd ending is the peer's. */
export class QueryHistoricTimeseriesExportXlxsRequest extends JsonrpcRequest<Period & { timezone: number }, { payload: string }> {
  static readonly METHOD = 'queryHistoricTimeseriesExportXlxs';
  constructor(from: Date, to: Date) {
    // Seconds to add to the local time to get UTC, when the period's first day begins: -3600 in Berlin in winter.
    const timezone = startOf('day', from).getTimezoneOffset() * 60;
    super(QueryHistoricTimeseriesExportXlxsRequest.METHOD, { timezone, ...period(from, to) });
  }
}
