import { signal } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom, Subject } from 'rxjs';
import { inTime } from '@shared/connection/in-time';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from './edge';
import { GetEdgeConfigRequest, type Property } from '@shared/jsonrpc/edge';
import { type EdgeComponent, EdgeConfig, type EdgeConfigSource, type EdgeFactory } from './edge-config';
import { pauseAfter } from './retry-pauses';

const REFRESH_PAUSE_MS = 1000;

// The channel of a changed property follows with one of the next updates.
const CHANNEL_DELAY_MS = 3000;

/** Changes of one component, without those properties of which the site has told something new since. */
interface SentChanges {
  readonly componentId: string;
  changes: readonly (Property & { readonly isUnnamed?: boolean })[];
}

function withProperties(component: EdgeComponent, changes: readonly Property[]): EdgeComponent {
  const properties = { ...component.properties, ...Object.fromEntries(changes.map(({ name, value }) => [name, value])) };
  // A component without a name of its own bears its id.
  const alias = changes.some(({ name }) => name === 'alias') ? String(properties['alias'] || component.id) : component.alias;
  return { ...component, alias, properties };
}

function isSame(one: unknown, other: unknown): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}

/** A site's configuration as it came last, whether it still holds, and how it is asked for anew. */
export class PresentConfig {
  /** Announces every set, also with equal content. */
  readonly config = new BehaviorSubject<EdgeConfig | null>(null);
  /** Only what the site itself has sent. */
  readonly sent = new Subject<EdgeConfig>();
  /** Why it didn't come, each time it was asked for in vain. */
  readonly failures = new Subject<unknown>();
  readonly isMissing = signal(false);

  /** Counts what the site is asked and what it tells unasked. */
  private moment = 0;
  /** The moment of which the site's own configuration is that has come last. */
  private toldAt = 0;
  /** Those that the site hasn't answered yet. */
  private readonly sentChanges = new Set<SentChanges>();
  /** Those whose channels may not have followed yet. */
  private readonly acceptedChanges = new Set<SentChanges>();
  private isInDoubt = false;
  private openRequests = 0;
  private isBlocked = false;
  /** A refresh was wanted during the pause. */
  private isDue = false;
  private vainRequests = 0;
  private retry: ReturnType<typeof setTimeout> | undefined;
  private isClosed = false;

  constructor(private readonly edge: Edge) {}

  isPresent(): boolean {
    return !this.isInDoubt && (this.config.value?.isValid() ?? false);
  }

  /** The site may have changed unheard. Until it has told its configuration anew, the known one is only good for a first picture. */
  doubt(): void {
    this.isInDoubt = true;
  }

  ask(websocket: Websocket): void {
    if (!this.isPresent()) {
      this.refresh(websocket);
    }
  }

  /** Waits as long as it takes. */
  firstValid(websocket: Websocket): Promise<EdgeConfig> {
    this.ask(websocket);
    return firstValueFrom(this.config.pipe(filter((_config): _config is EdgeConfig => this.isPresent())));
  }

  /** At most once a second. Who asks during the pause is served at its end, if the configuration is still missing then. */
  refresh(websocket: Websocket): void {
    this.isDue = this.isBlocked;
    if (this.isBlocked) {
      return;
    }
    this.isBlocked = true;
    setTimeout(() => {
      this.isBlocked = false;
      if (this.isDue && this.openRequests === 0) {
        this.ask(websocket);
      }
    }, REFRESH_PAUSE_MS);
    void this.request(websocket);
  }

  take(source: EdgeConfigSource, toldAt = ++this.moment): void {
    const config = new EdgeConfig(this.edge, source);
    this.isInDoubt = false;
    if (config.isValid()) {
      this.noticeNews(config);
      this.standIn(config);
      this.toldAt = toldAt;
      this.vainRequests = 0;
      clearTimeout(this.retry);
      this.isMissing.set(false);
    }
    this.config.next(config);
    if (config.isValid()) {
      this.sent.next(config);
    }
  }

  close(): void {
    this.isClosed = true;
    clearTimeout(this.retry);
  }

  /**
   * Takes changes over as soon as the site has accepted them, although it may take seconds to send its configuration. Of two quick changes
   * the last one counts, and so does what the site has told meanwhile.
   */
  async expectChanges(websocket: Websocket, componentId: string, changes: readonly Property[], answer: Promise<unknown>): Promise<void> {
    const { toldAt } = this;
    this.forget(componentId, name => changes.some(change => change.name === name));
    const before = this.config.value?.getComponentProperties(componentId) ?? {};
    // What is sent as it stands there is no news that the site still has to tell.
    const sent: SentChanges = { componentId, changes: changes.filter(({ name, value }) => !isSame(before[name], value)) };
    this.sentChanges.add(sent);
    await answer.finally(() => this.sentChanges.delete(sent));
    const component = this.config.value?.getComponent(componentId);
    if (component && sent.changes.length > 0) {
      this.change({ [componentId]: withProperties(component, sent.changes) });
      this.acceptedChanges.add(sent);
      setTimeout(() => this.leaveToChannels(sent), CHANNEL_DELAY_MS);
      if (this.toldAt !== toldAt && sent.changes.some(({ name }) => component.properties[name] !== undefined)) {
        // The configuration that came meanwhile is older than the change, or somebody has undone that already.
        this.doubt();
        this.ask(websocket);
      }
    }
  }

  takeCreated(factory: EdgeFactory, properties: readonly Property[]): void {
    const id = properties.find(({ name }) => name === 'id')?.value;
    if (typeof id === 'string' && !this.config.value?.getComponent(id)) {
      const component = { id, alias: id, factoryId: factory.id, properties: {}, isEnabled: true };
      this.change({ [id]: withProperties(component, properties) }, { [factory.id]: factory });
    }
  }

  takeDeleted(componentId: string): void {
    if (this.config.value?.getComponent(componentId)) {
      this.change({ [componentId]: undefined });
    }
  }

  /** What the configuration doesn't name is told by its channel alone. Until that has followed, the accepted change stands there. */
  private standIn(latest: EdgeConfig): void {
    for (const sent of this.acceptedChanges) {
      const component = latest.getComponent(sent.componentId);
      if (component) {
        sent.changes = sent.changes.map(change => ({ ...change, isUnnamed: component.properties[change.name] === undefined }));
        sent.changes.filter(({ isUnnamed }) => isUnnamed).forEach(({ name, value }) => (component.properties[name] = value));
      }
    }
  }

  private leaveToChannels(sent: SentChanges): void {
    this.acceptedChanges.delete(sent);
    const component = this.config.value?.getComponent(sent.componentId);
    const unnamed = sent.changes.filter(({ isUnnamed }) => isUnnamed).map(({ name }) => [name, undefined]);
    if (component && unnamed.length > 0) {
      this.change({ [component.id]: { ...component, properties: { ...component.properties, ...Object.fromEntries(unnamed) } } });
    }
  }

  private noticeNews(latest: EdgeConfig): void {
    for (const { componentId } of this.sentChanges) {
      const [before, now] = [this.config.value, latest].map(config => config?.getComponentProperties(componentId) ?? {});
      this.forget(componentId, name => now[name] !== undefined && !isSame(before[name], now[name]));
    }
  }

  private forget(componentId: string, isOvertaken: (property: string) => boolean): void {
    for (const sent of [...this.sentChanges, ...this.acceptedChanges]) {
      if (sent.componentId === componentId) {
        sent.changes = sent.changes.filter(({ name }) => !isOvertaken(name));
      }
    }
  }

  /** The factories that a newer site tells are those in use. */
  private change(news: Record<string, EdgeComponent | undefined>, factories: Record<string, EdgeFactory> = {}): void {
    const config = this.config.value;
    if (config) {
      const components = Object.entries({ ...config.components, ...news }).filter(([, component]) => component);
      // Copies: each names its own components, and the former configuration may still be in use.
      const copies = Object.entries({ ...factories, ...config.factories }).map(([id, factory]) => [id, { ...factory }]);
      const source = { components: Object.fromEntries(components), factories: Object.fromEntries(copies) };
      this.config.next(new EdgeConfig(this.edge, source as EdgeConfigSource));
    }
  }

  private async request(websocket: Websocket): Promise<void> {
    this.openRequests++;
    const askedAt = ++this.moment;
    try {
      const { result } = await inTime(this.edge.sendRequest(websocket, new GetEdgeConfigRequest()));
      // What the site has told since is newer than a late answer.
      if (askedAt > this.toldAt) {
        this.take(result, askedAt);
      }
    } catch (reason) {
      console.warn('Unable to refresh config', redact(reason));
      // The site may have sent a good one by itself meanwhile.
      if (!this.config.value?.isValid()) {
        this.config.next(new EdgeConfig(this.edge));
      }
      this.failures.next(reason);
    } finally {
      this.openRequests--;
    }
    if (!this.isPresent() && !this.isClosed) {
      this.vainRequests++;
      this.isMissing.set(!this.config.value?.isValid());
      this.askLater(websocket);
    }
  }

  /** While a site starts, it may refuse its configuration. */
  private askLater(websocket: Websocket): void {
    clearTimeout(this.retry);
    this.retry = setTimeout(() => {
      if (this.edge.isAwaited && websocket.status === 'online') {
        this.ask(websocket);
      } else if (!this.isPresent()) {
        this.askLater(websocket);
      }
    }, pauseAfter(this.vainRequests));
  }
}
