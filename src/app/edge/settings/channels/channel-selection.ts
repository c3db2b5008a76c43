import { computed, signal } from '@angular/core';
import type { ChannelRecord } from '@shared/jsonrpc/component';
import type { ChannelAddress } from '@shared/type/channel-address';

type Records = ReadonlyMap<string, ChannelRecord>;

/** The channels that the user watches, and what the site has told about those of their components. */
export class ChannelSelection {
  /** Those of a component stand together, in the order in which they were added. */
  readonly addresses = signal<readonly ChannelAddress[]>([]);
  readonly records = signal<ReadonlyMap<string, Records>>(new Map());
  /** Of a write-only channel there is nothing to hear. */
  readonly readable = computed(() => this.addresses().filter(address => (this.recordOf(address)?.accessMode ?? 'WO') !== 'WO'));

  private readonly loads = new Map<string, Promise<Records>>();

  constructor(private readonly loadChannels: (componentId: string) => Promise<ChannelRecord[]>) {}

  recordOf({ componentId, channelId }: ChannelAddress): ChannelRecord | undefined {
    return this.records().get(componentId)?.get(channelId);
  }

  /** A component is asked once, whatever comes of it. */
  loadChannelsAndStore(componentId: string): Promise<Records> {
    const load = this.loads.get(componentId) ?? this.load(componentId);
    this.loads.set(componentId, load);
    return load;
  }

  forgetQuestions(): void {
    this.loads.clear();
  }

  /** It is selected at once. Fails when the site turns out not to know it. */
  async add(address: ChannelAddress): Promise<void> {
    const { componentId, channelId } = address;
    this.addresses.update(addresses => {
      const place = addresses.findLastIndex(other => other.componentId === componentId) + 1 || addresses.length;
      return addresses.some(other => String(other) === String(address)) ? addresses : addresses.toSpliced(place, 0, address);
    });
    if (!(await this.loadChannelsAndStore(componentId)).has(channelId)) {
      throw new Error(`${channelId} is not defined by component ${componentId}`);
    }
  }

  remove(address: ChannelAddress): void {
    this.addresses.update(addresses => addresses.filter(other => String(other) !== String(address)));
  }

  /** Waits for all of them, and fails with the first one's failure. */
  async addAll(addresses: readonly ChannelAddress[]): Promise<void> {
    const outcomes = await Promise.allSettled(addresses.map(address => this.add(address)));
    const failed = outcomes.find(outcome => outcome.status === 'rejected');
    if (failed) {
      throw failed.reason;
    }
  }

  private async load(componentId: string): Promise<Records> {
    // Without an answer, the former one holds.
    let records: Records = this.records().get(componentId) ?? new Map();
    try {
      records = new Map((await this.loadChannels(componentId)).map(record => [record.id, record]));
      return records;
    } finally {
      this.records.update(all => new Map(all).set(componentId, records));
    }
  }
}
