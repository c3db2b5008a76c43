import { BehaviorSubject } from 'rxjs';
import { questionOf } from '@shared/connection/head-start';
import { LONGEST_ANSWER_MS } from '@shared/connection/in-time';
import type { Websocket } from '@shared/connection/websocket';
import { Edge } from '@shared/edge/edge';
import { type EdgeRecord, GetEdgeRequest, type GetEdgesRequest } from '@shared/jsonrpc/backend';
import type { JsonrpcRequest } from '@shared/jsonrpc/base';
import type { UserRecord } from '@shared/jsonrpc/login';
import { isRecord } from '@shared/utils/records';

export interface Metadata {
  readonly user: UserRecord;
  readonly edges: Record<string, Edge>;
}

/** The user, and the sites of which the Backend has told since the login. */
export class KnownSites {
  /** Announces every set, also of the same record after its content changed. */
  readonly metadata = new BehaviorSubject<Metadata | null>(null);

  /** One object per site for as long as the login lasts, so that whoever holds one goes on hearing of the site after a reconnect. */
  private readonly edges = new Map<string, Edge>();

  /** The answers that are on their way, by their questions. */
  private readonly awaited = new Map<string, Promise<unknown>>();
  /** With each new connection, what is still open is asked anew. */
  private loggedInAt = 0;

  constructor(private readonly getWebsocket: () => Websocket) {}

  onLogin(user: UserRecord): void {
    this.loggedInAt = performance.now();
    // Without what every object inherits: ids come from the address too, and "constructor" is no site.
    this.metadata.next({ user, edges: Object.create(null) });
  }

  forget(): void {
    this.edges.forEach(edge => edge.close());
    this.edges.clear();
    this.metadata.next(null);
  }

  /** A broken record is null among the others: the length of a page tells whether there is another one. */
  getPage(request: GetEdgesRequest): Promise<(Edge | null)[]> {
    return this.ask(request, ({ edges }, askedAt) => {
      const sites = this.keep(edges.filter(isRecord), askedAt).values();
      return edges.map(record => (isRecord(record) ? sites.next().value! : null));
    });
  }

  /** A site as the client knows it, else as the Backend describes it. */
  async get(edgeId: string): Promise<Edge> {
    const known = this.metadata.value?.edges[edgeId];
    return known ?? this.ask(new GetEdgeRequest({ edgeId }), ({ edge }, askedAt) => this.keep([edge], askedAt)[0]);
  }

  /** Takes sites among the known ones, or renews them there. */
  keep(records: readonly EdgeRecord[], askedAt?: number): Edge[] {
    const metadata = this.metadata.value;
    if (!metadata) {
      throw new Error('Nobody is logged in any more.');
    }
    const edges = records.map(record => {
      const edge = this.edges.get(record.id) ?? new Edge(record);
      edge.update(record, askedAt);
      this.edges.set(record.id, edge);
      metadata.edges[record.id] = edge;
      return edge;
    });
    this.metadata.next(metadata);
    return edges;
  }

  /** Whoever asks what is being asked already waits for the same answer. */
  private ask<R, S>(request: JsonrpcRequest<object, R>, take: (result: R, askedAt: number) => S): Promise<S> {
    const [question, askedAt] = [questionOf(request), performance.now()];
    const answer =
      this.awaited.get(question) ??
      this.getWebsocket()
        .sendSafeRequest(request, LONGEST_ANSWER_MS)
        .then(({ result }) => take(result, Math.max(askedAt, this.loggedInAt)))
        .finally(() => this.awaited.delete(question));
    this.awaited.set(question, answer);
    return answer as Promise<S>;
  }
}
