/*
 * Gathers calls for energies in a queue until a timer fires, then merges those for the same site
 * and days and sends one request for each merged query. Each caller holds a promise whose two ends
 * travel with its query as a waiter, so one answer or failure settles them all. Queries that are
 * on their way stay in a list, by which a later batch can give up those whose days it no longer
 * asks for.
 */
import type { Edge } from '@shared/edge/edge';
import { JsonrpcResponseError } from '@shared/jsonrpc/base';
import { QueryHistoricTimeseriesEnergyRequest, type QueryHistoricTimeseriesEnergyResponse } from '@shared/jsonrpc/history';
import type { ChannelAddress } from '@shared/type/channel-address';
import { startOf } from '@shared/utils/calendar';
import type { Websocket } from '@shared/connection/websocket';

export const REQUEST_TIMEOUT = 500;

interface Waiter {
  resolve(answer: QueryHistoricTimeseriesEnergyResponse): void;
  reject(reason: JsonrpcResponseError): void;
}

interface Query {
  readonly edge: Edge;
  readonly from: Date;
  readonly to: Date;
  readonly channels: ChannelAddress[];
  readonly waiters: Waiter[];
}

/** Many tiles of one screen ask for energies of the same days at nearly the same time. They are served by one request for each pair of days. */
export class EnergyQueries {
  private queue: Query[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** The queries of the latest batch that has sent any. */
  private active: Query[] = [];

  constructor(private readonly websocket: () => Websocket) {}

  query(edge: Edge, from: Date, to: Date, channels: ChannelAddress[]): Promise<QueryHistoricTimeseriesEnergyResponse> {
    return new Promise((resolve, reject) => {
      // Cutting both dates to the day lets calls made at different hours match. The channels are
      // copied because merging appends to the list, which must not change the caller's own.
      this.queue.push({
        edge,
        from: startOf('day', from),
        to: startOf('day', to),
        channels: [...channels],
        waiters: [{ resolve, reject }],
      });
      // Later calls don't restart the timer: with a first call at 0 ms and another at 400 ms, both
      // go out at 500 ms.
      this.timer ??= setTimeout(() => void this.send(), REQUEST_TIMEOUT);
    });
  }

  private async send(): Promise<void> {
    // Cleared before anything is awaited, so that a call made while requests run starts a batch of
    // its own.
    this.timer = undefined;
    const queries = merge(this.queue.splice(0).reverse());
    const [empty, full] = [queries.filter(query => query.channels.length === 0), queries.filter(query => query.channels.length > 0)];
    empty.forEach(query => fail(query, ''));
    if (full.length === 0) {
      return;
    }
    // Other data are on their way: nobody wants to see these any more.
    const isOutdated = (active: Query) => full.some(({ edge }) => edge === active.edge) && !full.some(query => isSame(query, active));
    // Only the waiters are turned away, the request itself runs on. Its late answer changes
    // nothing, since a promise settles once.
    this.active.filter(isOutdated).forEach(query => fail(query, ''));
    this.active = full;
    await Promise.all(full.map(query => this.ask(query)));
  }

  private async ask(query: Query): Promise<void> {
    const { edge } = query;
    const { firstSetupProtocol } = edge;
    // Days before the site's setup are left out: for a setup on 12 June, a query from 1 June asks
    // from the 12th.
    const from = firstSetupProtocol && firstSetupProtocol > query.from ? firstSetupProtocol : query.from;
    const request = new QueryHistoricTimeseriesEnergyRequest(from, query.to, query.channels);
    try {
      const answer = await edge.sendRequest(this.websocket(), request);
      if (Object.keys(answer.result.data).length === 0) {
        fail(query, answer.id);
      } else {
        query.waiters.forEach(waiter => waiter.resolve(answer));
      }
    } catch {
      fail(query, request.id);
    }
    this.active = this.active.filter(active => active !== query);
  }
}

function isSame(a: Query, b: Query): boolean {
  // Dates are objects, which === compares by identity, hence the plus signs that turn them into
  // milliseconds.
  return a.edge === b.edge && +a.from === +b.from && +a.to === +b.to;
}

/** Queries to the same site for the same days become one, with every channel once. */
function merge(queries: readonly Query[]): Query[] {
  const merged: Query[] = [];
  for (const query of queries) {
    const same = merged.find(other => isSame(other, query));
    if (same) {
      // Compared as text, because equal addresses may be different objects.
      const known = new Set(same.channels.map(String));
      same.channels.push(...query.channels.filter(channel => !known.has(String(channel))));
      same.waiters.push(...query.waiters);
    } else {
      merged.push(query);
    }
  }
  return merged;
}

function fail({ waiters }: Query, id: string): void {
  waiters.forEach(waiter => waiter.reject(new JsonrpcResponseError(id, { code: 0, message: 'Result was empty' })));
}
