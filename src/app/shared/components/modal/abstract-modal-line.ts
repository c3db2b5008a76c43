import { computed, Directive, effect, inject, input, untracked } from '@angular/core';
import type { FormControl, FormGroup } from '@angular/forms';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { Role } from '@shared/type/role';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { AbstractLine } from '@shared/components/line/abstract-line';
import * as Converter from '@shared/format/converter';
import type { CurrentValues } from '@shared/open-site/data-service';
import { followEdge } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';

export enum TextIndentation {
  NONE = '0%',
  SINGLE = '5%',
  DOUBLE = '10%',
}

/** A line of a popup. It asks the site itself, and only for users who may see the answer. */
@Directive()
export abstract class AbstractModalLine extends AbstractLine {
  readonly roleIsAtLeast = input<Role>(Role.GUEST);
  readonly formGroup = input<FormGroup | null>();
  readonly controlName = input<string>();
  readonly component = input<EdgeComponent>();

  private readonly pageChannels = inject(PageChannels);

  protected readonly isAllowedToBeSeen = computed(() => {
    const edge = this.edge();
    return !edge || this.isAllowed(edge);
  });
  protected readonly formControl = computed(() => this.formGroup()?.get([this.controlName() ?? '']) as FormControl | null);

  protected override readonly defaultConverter = (value: ChannelValue): ChannelValue => Converter.TO_STRING(value);

  constructor() {
    super();
    effect(onCleanup => {
      const edge = this.edge();
      const id = this.component()?.id;
      const own = id ? this.getChannelIds().map(channelId => new ChannelAddress(id, channelId)) : [];
      const channels = [...this.getChannelAddresses(), ...own];
      if (edge && channels.length > 0 && this.isAllowed(edge)) {
        onCleanup(untracked(() => this.follow(edge, channels, values => this.onCurrentData(values))));
      }
    });
  }

  /** For lines that need more than one channel. What they read here, they follow. */
  protected getChannelAddresses(): readonly ChannelAddress[] {
    return [];
  }

  /** Channels of the line's component. */
  protected getChannelIds(): readonly string[] {
    return [];
  }

  /** Runs at once with what is known, then with every arrival of data. */
  protected onCurrentData(_currentData: CurrentValues): void {
    // Most lines show one channel, which their base follows.
  }

  protected override isAllowed(edge: Edge): boolean {
    return edge.roleIsAtLeast(this.roleIsAtLeast());
  }

  /** For a moment a channel may have no value: the line keeps showing the last one. */
  protected override accept(target: { set(value: ChannelValue): void }, value: ChannelValue): void {
    if (value != null) {
      target.set(value);
    }
  }

  protected override follow(edge: Edge, channels: readonly ChannelAddress[], onValues: (values: CurrentValues) => void): () => void {
    return followEdge(this.pageChannels, edge, channels, onValues);
  }
}
