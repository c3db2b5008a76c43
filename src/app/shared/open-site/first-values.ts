import { FIRST_CHANNELS } from '@shared/connection/first-questions';
import { storageMaxima, TWO_MAXIMA_VERSION } from '@shared/edge/storage-maxima';
import type { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';

const SUBSCRIPTION = 'first values';

/** What people look at first is subscribed before the live screen's cards can ask, however late their code comes. It ends with the screen. */
export class FirstValues {
  private edgeId?: string;

  constructor(private readonly service: Service) {}

  /** Whose live screen is coming, if any. To be told before that site is opened. */
  async expect(edgeId: string | undefined): Promise<void> {
    const { websocket } = this.service;
    if (edgeId === this.edgeId) {
      return;
    }
    if (this.edgeId) {
      this.service.currentEdge()?.unsubscribeChannels(websocket, SUBSCRIPTION);
    }
    this.edgeId = edgeId;
    if (edgeId) {
      const edge = await this.service.getCurrentEdge(edgeId);
      if (edgeId === this.edgeId) {
        const channels = [...FIRST_CHANNELS, ...storageMaxima(edge.isVersionAtLeast(TWO_MAXIMA_VERSION))];
        edge.subscribeChannels(websocket, SUBSCRIPTION, channels.map(ChannelAddress.fromString));
      }
    }
  }
}
