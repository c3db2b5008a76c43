/*
 * Runs EnergyQueries against a fake site under fake timers, so the batching delay passes only when
 * a test advances the clock. The site keeps each request in a list together with a function that
 * answers it, which lets a test choose when, in which order and with what data a reply comes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Edge } from '@shared/edge/edge';
import type { QueryHistoricTimeseriesEnergyRequest } from '@shared/jsonrpc/history';
import { ChannelAddress } from '@shared/type/channel-address';
import { EnergyQueries } from './energy-queries';

/**
 * The 9:30 must make no difference, as a query is cut to the start of its day. Months count from
 * zero, so 5 is June.
 */
const JUNE = [new Date(2025, 5, 1, 9, 30), new Date(2025, 5, 30)] as const;
const JULY = [new Date(2025, 6, 1), new Date(2025, 6, 31)] as const;
const channels = (...ids: string[]) => ids.map(id => new ChannelAddress('_sum', id));

function site({ firstSetupProtocol = null as Date | null } = {}) {
  const asked: { params: QueryHistoricTimeseriesEnergyRequest['params']; answer(data: object): void }[] = [];
  const edge = {
    firstSetupProtocol,
    sendRequest: (_: unknown, { id, params }: QueryHistoricTimeseriesEnergyRequest) =>
      new Promise(resolve => asked.push({ params, answer: data => resolve({ id, result: { data } }) })),
  } as unknown as Edge;
  const queries = new EnergyQueries(() => undefined as never);
  return { queries, edge, asked };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('calls for the same days become one request, and everybody gets the answer', async () => {
  const { queries, edge, asked } = site();
  const calls = [channels('a', 'b'), channels('b', 'c'), channels('c')].map(list => queries.query(edge, ...JUNE, list));
  const july = queries.query(edge, ...JULY, channels('a'));
  await vi.advanceTimersByTimeAsync(500);
  // A batch is worked off newest first, so July leads. June's channels gather as c from the third
  // call, b from the second and a from the first.
  expect(asked.map(({ params }) => [params.fromDate, params.toDate, params.channels])).toEqual([
    ['2025-07-01', '2025-07-31', ['_sum/a']],
    ['2025-06-01', '2025-06-30', ['_sum/c', '_sum/b', '_sum/a']],
  ]);
  asked.forEach(({ answer }, index) => answer({ '_sum/a': index }));
  expect((await july).result.data).toEqual({ '_sum/a': 0 });
  for (const call of calls) {
    expect((await call).result.data).toEqual({ '_sum/a': 1 });
  }
});

test('whoever asked before a question about other days, or gets nothing, is told so', async () => {
  const { queries, edge, asked } = site({ firstSetupProtocol: new Date(2025, 5, 12) });
  const first = queries.query(edge, ...JUNE, channels('a'));
  await vi.advanceTimersByTimeAsync(500);
  expect(asked[0].params.fromDate).toBe('2025-06-12');
  const again = queries.query(edge, ...JUNE, channels('a'));
  // The expectation is attached before the clock moves on, otherwise the rejection would arrive
  // with no handler.
  const outcome = expect(again).rejects.toMatchObject({ error: { code: 0, message: 'Result was empty' } });
  await vi.advanceTimersByTimeAsync(500);
  asked[0].answer({ '_sum/a': 1 });
  expect((await first).result.data).toEqual({ '_sum/a': 1 });
  // Asking for July outdates the second June question, which is rejected although asked[1] never
  // gets an answer.
  const empty = queries.query(edge, ...JULY, channels('a'));
  const emptyOutcome = expect(empty).rejects.toMatchObject({ error: { message: 'Result was empty' } });
  await vi.advanceTimersByTimeAsync(500);
  await outcome;
  asked[2].answer({});
  await emptyOutcome;
});
