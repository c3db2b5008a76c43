import { signal } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import type { Edge } from '@shared/edge/edge';

/** The values of all channels that anybody asked the same source for, by "componentId/channelId". */
export interface CurrentValues {
  readonly allComponents: ChannelValues;
}

/** Where cards and lines get their values from: live ones, or the totals of a period. They need not know which. */
export abstract class DataService {
  readonly currentValue = new BehaviorSubject<CurrentValues>({ allComponents: {} });
  readonly lastUpdated = signal<Date | null>(new Date());
  /** The site that the values are of. */
  edge: Edge | null = null;
  /** The time axis of the last answer about a period. */
  timestamps: readonly string[] = [];

  abstract getValues(channels: readonly ChannelAddress[], edge: Edge): void;

  /** Ends one registration of exactly this list. */
  abstract unsubscribeFromChannels(channels: readonly ChannelAddress[]): void;

  /** Answers the user's pull. */
  abstract refresh(event: Event): void;
}
