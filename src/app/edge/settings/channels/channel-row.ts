/*
 * Shows one channel and sends what the user enters for it to the site. Address, record and value
 * come from the parent, and a written value isn't kept here: it shows once the parent hands it in.
 * A write goes out as a request to the edge, and ChangeReporter gets the pending answer together
 * with the wording for both outcomes.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import trashOutline from 'ionicons-svg/trash-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { SetChannelValueRequest } from '@shared/jsonrpc/edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Websocket } from '@shared/connection/websocket';
import type { ChannelAddress } from '@shared/type/channel-address';
import { PersistencePriority } from '@shared/type/persistence-priority';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { ownEdge } from '@shared/open-site/own-edge';
import { metaText, valueText, writeWording } from '../channel-texts';
import { ChannelWriter } from '../channel-writer';

/** One watched channel: what it is, its value, and the way to write it. */
@Component({
  selector: 'ax-channel-row',
  imports: [ChannelWriter, Icon, TranslatePipe],
  templateUrl: './channel-row.html',
  styleUrl: './channel-row.css',
})
export class ChannelRow {
  readonly address = input.required<ChannelAddress>();
  /**
   * May be undefined: ChannelSelection knows no record before the component's channels are loaded,
   * or if the component doesn't define this one.
   */
  readonly record = input<ChannelRecord>();
  readonly value = input<unknown>();
  /** The least priority of what the site hands on every second. */
  readonly persistencePriority = input.required<unknown>();
  readonly removed = output();

  private readonly edge = ownEdge();
  private readonly websocket = inject(Websocket);
  private readonly changes = inject(ChangeReporter);

  /**
   * A template reaches only members of its class, so the imported functions are held as fields.
   */
  protected readonly metaText = metaText;
  protected readonly valueText = valueText;
  /**
   * True for a channel that ranks below the priority from which values are handed on every second.
   */
  protected readonly showPersistencePriority = computed(() =>
    PersistencePriority.isLessThan(this.record()?.persistencePriority, this.persistencePriority()),
  );

  constructor() {
    addIcons({ trashOutline });
  }

  /**
   * ChannelWriter emits a boolean for a switch and text for all else, so a number such as 5 goes
   * out as "5". The address is read when the write starts.
   */
  protected readonly setChannelValue = oneAtATime((value: boolean | string) => {
    const { componentId, channelId } = this.address();
    const request = new SetChannelValueRequest({ componentId, channelId, value });
    return this.changes.report(this.edge.sendRequest(this.websocket, request), writeWording(this.address(), value));
  });
}
