import { Component, computed, inject, input } from '@angular/core';
import calendarOutline from 'ionicons-svg/calendar-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { SetChannelValueRequest } from '@shared/jsonrpc/edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { ownEdge } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { meaningText, writeWording } from '../../channel-texts';
import { ChannelWriter } from '../../channel-writer';
import { withUnit, type ChannelDescription } from './dashboard';

// The Edge holds a written value until a time-out of its own: a restart of the battery would act again and again until then.
const RESET_DELAY_MS = 10_000;

/** One for each register whose last value is to be taken back, also when the screen has been left by then. */
const resets = new Map<string, ReturnType<typeof setTimeout>>();

/** One register of a battery, and the way to write it. */
@Component({
  selector: 'ax-battery-action',
  imports: [ChannelWriter, Icon],
  templateUrl: './battery-action.html',
  styleUrl: './battery-action.css',
})
export class BatteryAction {
  readonly batteryId = input.required<string>();
  readonly row = input.required<ChannelDescription>();
  /** None if the battery hasn't got the channel. */
  readonly record = input<ChannelRecord>();
  readonly value = input<ChannelValue>();

  private readonly edge = ownEdge();
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);

  protected readonly texts = computed(() => {
    const [channelName, register, description, requiredInput, unit] = this.row();
    // A long name breaks between its words.
    const words = [...channelName.split(/(?=[A-Z])/), `(${register})`];
    return { words, description, requiredInput, unit };
  });

  constructor() {
    addIcons({ calendarOutline });
  }

  protected valueText(record: ChannelRecord): string {
    return withUnit(this.value(), record.unit || this.texts().unit) + meaningText(record, this.value());
  }

  protected readonly setChannelValue = oneAtATime(async (channelId: string, value: boolean | string) => {
    const address = new ChannelAddress(this.batteryId(), channelId);
    if (resets.has(this.keyOf(address))) {
      // The null of the former write would cut this one short.
      this.resetLater(address);
    }
    const write = this.send(address, value);
    const isAccepted = await this.changes.report(write, writeWording(address, value));
    // A write whose answer was lost may have reached the battery too. After one that never left, a null would only cut the next one short.
    if (isAccepted || (await write.catch((failure: unknown) => failure)) instanceof ConnectionLostError) {
      this.resetLater(address);
    }
  });

  private resetLater(address: ChannelAddress): void {
    const key = this.keyOf(address);
    clearTimeout(resets.get(key));
    const reset = () => {
      resets.delete(key);
      this.send(address, null).catch(failure => this.changes.tellFailedChange(failure, writeWording(address, null).failed));
    };
    resets.set(key, setTimeout(reset, RESET_DELAY_MS));
  }

  private keyOf(address: ChannelAddress): string {
    return `${this.edge.id}/${address}`;
  }

  private send({ componentId, channelId }: ChannelAddress, value: ChannelValue): Promise<unknown> {
    return this.edge.sendRequest(this.service.websocket, new SetChannelValueRequest({ componentId, channelId, value }));
  }
}
