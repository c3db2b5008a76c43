import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Edge } from '@shared/edge/edge';
import { SubscribeEdgesRequest } from '@shared/jsonrpc/backend';
import { ChannelAddress } from '@shared/type/channel-address';
import { Service } from '@shared/service/service';
import { States } from '@shared/connection/states';

/** The subscription id of what an open site always needs: its state for the header. */
export const EDGE_STATE_SUBSCRIPTION = '';
export const EDGE_STATE = new ChannelAddress('_sum', 'State');

@Injectable({ providedIn: 'root' })
export class Pagination {
  private readonly service = inject(Service);
  private readonly router = inject(Router);

  /** Opens a site and has the peer tell of it. Never fails: without the site, the user ends on the loading screen. */
  async getAndSubscribeEdge({ id }: Edge): Promise<void> {
    const { websocket } = this.service;
    try {
      const edge = await this.service.updateCurrentEdge(id);
      if (this.service.currentEdge() !== edge) {
        return;
      }
      websocket.sendRequest(new SubscribeEdgesRequest({ edges: [edge.id] })).catch(() => {
        // A refused subscription shows itself: the site's data stay away.
      });
      websocket.state.next(States.EDGE_SELECTED);
      edge.subscribeChannels(websocket, EDGE_STATE_SUBSCRIPTION, [EDGE_STATE]);
    } catch {
      // While the connection is down, the next login selects the site again.
      if (websocket.status === 'online') {
        void this.router.navigate(['index']);
      }
    }
  }
}
