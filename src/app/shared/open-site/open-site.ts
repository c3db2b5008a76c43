import { inject, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import type { Edge } from '@shared/edge/edge';
import { ChannelAddress } from '@shared/type/channel-address';
import { States } from '@shared/connection/states';
import type { Service } from '@shared/service/service';

/** The subscription id of what an open site always needs: its state for the header. */
const EDGE_STATE_SUBSCRIPTION = '';
export const EDGE_STATE = new ChannelAddress('_sum', 'State');

interface Visit {
  readonly edgeId: string;
  readonly edge: Promise<Edge>;
}

/** The one site that the user has open. It is opened, subscribed again after each login, and left here alone. */
export class OpenSite {
  private readonly router = inject(Router);
  private readonly current = signal<Edge | null>(null);
  readonly edge = this.current.asReadonly();

  /** Begins with the tap, before the site is known. What was asked during a former visit opens nothing any more. */
  private visit: Visit | null = null;
  private readonly waiting = new Map<(edge: Edge) => void, string | undefined>();

  constructor(private readonly service: Service) {}

  get edgeId(): string | undefined {
    return this.visit?.edgeId;
  }

  /** The open site, or the next one to be opened; with an id, no other than that one. Waits as long as it takes. */
  whenOpen(edgeId?: string): Promise<Edge> {
    const edge = untracked(this.current);
    return edge && edge.id === (edgeId ?? edge.id) ? Promise.resolve(edge) : new Promise(resolve => this.waiting.set(resolve, edgeId));
  }

  /** Does nothing for the site that is open already. If a site can't be opened, the user ends on the loading screen. */
  open(edgeId: string): Promise<Edge> {
    if (edgeId !== this.edgeId) {
      this.leave();
      this.begin(edgeId);
    }
    untracked(this.current)?.resumeChannels(this.service.websocket);
    return this.visit!.edge;
  }

  /** After a login, the peer knows nothing of the site. One that is still on its way needs no second request. */
  onLogin(): void {
    const edge = untracked(this.current);
    if (edge) {
      // It may have changed while the connection was down.
      edge.doubtConfig();
      this.begin(edge.id);
    }
  }

  /** The user is on his way to a page without a site. Until it is there, this one stays on the screen, and is silent. */
  rest(): void {
    const edge = untracked(this.current);
    if (edge) {
      edge.pauseChannels(this.service.websocket);
    } else {
      this.leave();
    }
  }

  leave(): void {
    if (this.visit) {
      this.visit = null;
      this.service.websocket.quickStart.end();
      untracked(this.current)?.pauseChannels(this.service.websocket);
      this.current.set(null);
    }
  }

  /** The user has logged out. */
  forget(): void {
    this.leave();
    this.waiting.clear();
  }

  private begin(edgeId: string): void {
    const visit: Visit = { edgeId, edge: this.load(edgeId, () => this.visit === visit) };
    this.visit = visit;
    // Few wait for the site here. The others see what comes of it.
    visit.edge.catch(() => undefined);
  }

  private async load(edgeId: string, isWanted: () => boolean): Promise<Edge> {
    try {
      const known = this.service.metadata.value?.edges[edgeId];
      const edge = await this.service.getEdge(edgeId);
      if (isWanted()) {
        if (edge === known) {
          // Only the open site tells of its changes.
          edge.refreshAfterRestart(this.service.websocket);
        }
        this.take(edge);
      } else if (edgeId !== this.edgeId) {
        // Left before it was open. The quick start may have subscribed something.
        edge.pauseChannels(this.service.websocket);
      }
      return edge;
    } catch (failure) {
      if (isWanted()) {
        this.leave();
        this.service.handleError(failure);
        // In place of an address that opens nothing: the way back must not end there.
        void this.router.navigate(['index'], { replaceUrl: true });
      }
      throw failure;
    }
  }

  private take(edge: Edge): void {
    const { websocket } = this.service;
    if (edge !== untracked(this.current)) {
      // Only the open site tells of its changes.
      edge.doubtConfig();
      edge.resumeChannels(websocket);
    }
    this.current.set(edge);
    edge.markAsCurrentEdge(websocket);
    // A refusal leaves the site open: whoever has no other one would be led straight back to it, again and again.
    edge.open(websocket).catch(failure => this.service.handleError(failure));
    websocket.state.next(States.EDGE_SELECTED);
    edge.subscribeChannelsSuccessful = true;
    edge.subscribeChannels(websocket, EDGE_STATE_SUBSCRIPTION, [EDGE_STATE]);
    edge.subscribeChannelsOnReconnect(websocket);
    for (const [resolve, edgeId] of this.waiting) {
      if (edge.id === (edgeId ?? edge.id)) {
        this.waiting.delete(resolve);
        resolve(edge);
      }
    }
  }
}
