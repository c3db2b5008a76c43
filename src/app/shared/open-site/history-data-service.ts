import { effect, inject, Injectable, type OnDestroy, signal, untracked } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import { QueryHistoricTimeseriesEnergyRequest } from '@shared/jsonrpc/history';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import type { HistoryPeriod } from '@shared/type/period';
import { maxDate } from '@shared/utils/date-utils';
import { DataService } from './data-service';
import { REQUEST_TIMEOUT } from './energy-queries';
import { PeriodQuestion } from './period-question';
import { redact } from '@shared/connection/redact';
import { Service } from '@shared/service/service';

/** Gives the totals of the chosen period. All tiles of one page share one request. */
@Injectable()
export class HistoryDataService extends DataService implements OnDestroy {
  private readonly service = inject(Service);
  private readonly channelAddresses = new Map<string, ChannelAddress>();
  /** Set while a batch is open: from the first registration until a query has settled. */
  private queryChannelsTimeout: ReturnType<typeof setTimeout> | undefined;
  private readonly hasBegun = signal(false);
  private readonly totals = new PeriodQuestion((period, round) => this.query(period, round), this.hasBegun);
  /** From a change of the period until its answer there are no values: none of another period may stand below its name. */
  readonly isWaiting = this.totals.isRunning;

  constructor() {
    super();
    effect(() => {
      const allComponents = this.totals.answer() ?? {};
      untracked(() => this.currentValue.next({ allComponents }));
    });
  }

  override getValues(channels: readonly ChannelAddress[], edge: Edge): void {
    const known = this.channelAddresses.size;
    channels.forEach(channel => this.channelAddresses.set(channel.toString(), channel));
    this.edge = edge;
    // Lines that come and go with the values register again what is asked for anyway.
    if (this.channelAddresses.size > known || !untracked(this.hasBegun)) {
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
      if (this.hasBegun()) {
        void this.totals.reword();
      } else {
        this.hasBegun.set(true);
      }
    }, REQUEST_TIMEOUT);
  }

  private async query({ from, to }: HistoryPeriod, round: AbortSignal): Promise<ChannelValues> {
    const [edge, channels] = [this.edge!, [...this.channelAddresses.values()]];
    try {
      const request = new QueryHistoricTimeseriesEnergyRequest(maxDate(from, edge.firstSetupProtocol)!, to, channels);
      return channels.length > 0 ? (await edge.sendRequest(this.service.websocket, request)).result.data : {};
    } catch (failure) {
      console.warn('The totals of the period are not available', redact(failure));
      throw failure;
    } finally {
      this.queryChannelsTimeout = undefined;
      // A tile that came meanwhile has its turn, unless a newer question has gone out, or the page has gone.
      if (!round.aborted && this.channelAddresses.size > channels.length) {
        this.openBatch();
      }
    }
  }
}
