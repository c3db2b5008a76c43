import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type Event,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  ResolveEnd,
  Router,
} from '@angular/router';
import type { Edge } from '@shared/edge/edge';
import { SubscribeEdgesRequest } from '@shared/jsonrpc/backend';
import { FIRST_CHANNELS, pageOf } from '@shared/connection/first-questions';
import { EDGE_STATE, EDGE_STATE_SUBSCRIPTION } from './pagination';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';

const FIRST_SUBSCRIPTION = 'first values';

/** Opens the site whose address is shown, and leaves it when the address does. */
@Injectable({ providedIn: 'root' })
export class EdgeRoute {
  private readonly service = inject(Service);
  private readonly router = inject(Router);
  private edgeId: string | null = null;
  private isLive = false;

  constructor() {
    this.router.events.subscribe(event => this.follow(event));
  }

  private follow(event: Event): void {
    if (event instanceof ResolveEnd) {
      // Before the new page is built: it asks for the open site at once, and must not get the former one.
      const edgeId = edgeIdOf(event.state.root);
      this.setLive(pageOf(event.urlAfterRedirects.split(/[?#]/)[0]) === 'live');
      if (edgeId && (edgeId !== this.edgeId || this.service.currentEdge()?.id !== edgeId)) {
        this.leave();
        void this.open(edgeId);
      }
    } else if (event instanceof NavigationEnd || event instanceof NavigationCancel || event instanceof NavigationError) {
      // The header first takes the way back from the site that is being left. By then the way to the next site may have begun.
      setTimeout(() => !this.router.currentNavigation() && !edgeIdOf(this.router.routerState.snapshot.root) && this.leave());
    }
  }

  /** The first channels end with the live screen. At a return its cards are there to ask for themselves. */
  private setLive(isLive: boolean): void {
    if (this.isLive && !isLive) {
      this.service.currentEdge()?.unsubscribeChannels(this.service.websocket, FIRST_SUBSCRIPTION);
    }
    this.isLive = isLive;
  }

  private async open(edgeId: string): Promise<void> {
    const { websocket } = this.service;
    this.edgeId = edgeId;
    try {
      const edge = await this.service.updateCurrentEdge(edgeId);
      if (this.isOpen(edge)) {
        edge.getConfig(websocket);
        edge.resumeChannels(websocket);
        // The quick start has asked for them already. They go on until the cards are there, however late that is.
        edge.subscribeChannels(websocket, FIRST_SUBSCRIPTION, this.isLive ? FIRST_CHANNELS.map(ChannelAddress.fromString) : []);
        void this.subscribe(edge);
      } else if (this.edgeId !== edgeId) {
        // Left before it was open. The quick start may have subscribed something.
        edge.pauseChannels(websocket);
      }
    } catch (failure) {
      // While the connection is down, the next login opens the site again.
      if (this.edgeId === edgeId && websocket.status === 'online') {
        this.service.handleError(failure);
        // In place of an address that opens nothing: the way back must not end there.
        void this.router.navigate(['index'], { replaceUrl: true });
      }
    }
  }

  /** A refusal leaves the site open: whoever has no other one would be led straight back to it, again and again. */
  private async subscribe(edge: Edge): Promise<void> {
    const { websocket } = this.service;
    try {
      await websocket.sendRequest(new SubscribeEdgesRequest({ edges: [edge.id] }));
      if (this.isOpen(edge)) {
        edge.subscribeChannels(websocket, EDGE_STATE_SUBSCRIPTION, [EDGE_STATE]);
      }
    } catch (failure) {
      this.service.handleError(failure);
    }
  }

  private isOpen(edge: Edge): boolean {
    return this.edgeId === edge.id && this.service.currentEdge() === edge;
  }

  private leave(): void {
    if (this.edgeId === null) {
      return;
    }
    this.edgeId = null;
    this.service.websocket.endHeadStart();
    this.service.currentEdge()?.pauseChannels(this.service.websocket);
    this.service.setCurrentEdge(null);
  }
}

function edgeIdOf(route: ActivatedRouteSnapshot): string | undefined {
  return route.params['edgeId'] ?? (route.firstChild ? edgeIdOf(route.firstChild) : undefined);
}
