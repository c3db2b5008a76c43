import { afterEach, expect, test, vi } from 'vitest';
import { ChannelAddress } from '@shared/type/channel-address';
import { QueryHistoricTimeseriesEnergyRequest, QueryHistoricTimeseriesExportXlxsRequest } from './history';

afterEach(() => vi.unstubAllEnvs());

test.each([
  ['Europe/Berlin', -3600], // summer time begins on that day
  ['America/New_York', 14400],
])('in %s a query names the days on the wall, the export the seconds to UTC', (zone, seconds) => {
  vi.stubEnv('TZ', zone);
  vi.useFakeTimers({ now: new Date(2025, 11, 1) });
  const [from, to] = [new Date(2025, 2, 30, 20, 15), new Date(2025, 2, 30, 23, 45)];
  const days = { fromDate: '2025-03-30', toDate: '2025-03-30' };
  const soc = ChannelAddress.fromString('_sum/EssSoc');
  expect(new QueryHistoricTimeseriesEnergyRequest(from, to, [soc, soc]).params).toEqual({
    ...days,
    timezone: zone,
    channels: ['_sum/EssSoc'],
  });
  const commissioned = new Date(2025, 4, 15);
  expect(new QueryHistoricTimeseriesEnergyRequest(commissioned, to, [soc]).params).toMatchObject(days);
  expect(new QueryHistoricTimeseriesExportXlxsRequest(from, to).params).toEqual({ ...days, timezone: seconds });
  vi.useRealTimers();
});
