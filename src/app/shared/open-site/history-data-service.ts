import { inject, Injectable, type OnDestroy, signal } from '@angular/core';
import type { Subscription } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { QueryHistoricTimeseriesEnergyRequest } from '@shared/jsonrpc/history';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { HistoryPeriod } from '@shared/type/period';
import { maxDate } from '@shared/utils/date-utils';
import { DataService } from './data-service';
import { REQUEST_TIMEOUT } from './energy-queries';
import { followPeriod } from './follow-period';
import { redact } from '@shared/connection/redact';
import { Service } from '@shared/service/service';

/** Gives the totals of the chosen period. All tiles of one page share one request. */
@Injectable()
export class HistoryDataService extends DataService implements OnDestroy {
  /** From a change of the period until its answer there are no values: none of another period may stand below its name. */
  readonly isWaiting = signal(true);

  private readonly service = inject(Service);
  private readonly periods = followPeriod();
  private readonly channelAddresses = new Map<string, ChannelAddress>();
  /** Set while a batch is open: from the first registration until a query has settled. */
  private queryChannelsTimeout: ReturnType<typeof setTimeout> | undefined;
  private activeQueryData: string | null = null;
  private follower: Subscription | null = null;

  override getValues(channels: readonly ChannelAddress[], edge: Edge): void {
    const known = this.channelAddresses.size;
    channels.forEach(channel => this.channelAddresses.set(channel.toString(), channel));
    this.edge = edge;
    // Lines that come and go with the values register again what is asked for anyway.
    if (this.channelAddresses.size > known || !this.follower) {
      this.openBatch();
    }
  }

  override unsubscribeFromChannels(): void {
    // Totals are no subscription.
  }

  override refresh(event: Event): void {
    this.openBatch();
    void (event.target as HTMLIonRefresherElement).complete();
  }

  ngOnDestroy(): void {
    clearTimeout(this.queryChannelsTimeout);
  }

  private openBatch(): void {
    this.queryChannelsTimeout ??= setTimeout(() => {
      if (this.channelAddresses.size === 0) {
        this.closeBatch();
      } else if (this.follower) {
        void this.query(this.service.historyPeriod.value);
      } else {
        this.follower = this.periods.subscribe(period => {
          this.isWaiting.set(true);
          this.currentValue.next({ allComponents: {} });
          void this.query(period);
        });
      }
    }, REQUEST_TIMEOUT);
  }

  private closeBatch(): void {
    this.queryChannelsTimeout = undefined;
    this.isWaiting.set(false);
  }

  private async query({ from, to }: HistoryPeriod): Promise<void> {
    const edge = this.edge!;
    const request = new QueryHistoricTimeseriesEnergyRequest(maxDate(from, edge.firstSetupProtocol)!, to, [
      ...this.channelAddresses.values(),
    ]);
    this.activeQueryData = request.id;
    try {
      const { data } = (await edge.sendRequest(this.service.websocket, request)).result;
      if (this.activeQueryData === request.id) {
        this.currentValue.next({ allComponents: { ...data } });
      }
    } catch (failure) {
      console.warn('The totals of the period are not available', redact(failure));
    }
    if (this.activeQueryData === request.id) {
      this.closeBatch();
    }
  }
}
