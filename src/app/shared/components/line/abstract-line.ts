import { computed, Directive, effect, inject, input, signal, untracked } from '@angular/core';
import { openedEdge } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue, ValueFilter, ValueToText } from '@shared/type/channel-value';
import type { ShownState } from '@shared/type/state';
import type { Edge } from '@shared/edge/edge';
import type { CurrentValues } from '@shared/open-site/data-service';
import { NO_FILTER } from '@shared/format/filter';
import { isIdle } from '@shared/format/idle';

/** A text, one made from the line's own value, or one made from the value of another channel, which may depend on what stands above. */
export type LineName =
  | string
  | ValueToText
  | {
      readonly channel: ChannelAddress;
      readonly above?: ChannelAddress;
      readonly converter: (value: ChannelValue, above?: ChannelValue) => string;
    };

/** A name and a value. The value is handed in, or comes from a channel that the line follows by itself. */
@Directive()
export abstract class AbstractLine {
  readonly name = input<LineName>();
  readonly value = input<unknown>();
  /** "componentId/channelId" */
  readonly channelAddress = input<string>();
  readonly converter = input<ValueToText>();
  readonly filter = input<ValueFilter>(NO_FILTER);
  /** Stands in place of the value, once it is known. */
  readonly state = input<ShownState>();

  protected readonly service = inject(Service);
  protected readonly edge = openedEdge();

  private readonly channelValue = signal<ChannelValue>(null);
  private readonly nameValue = signal<ChannelValue>(null);
  private readonly valueAbove = signal<ChannelValue>(null);
  private readonly rawValue = computed(() => (this.channelAddress() ? this.channelValue() : this.value()) as ChannelValue);

  readonly displayName = computed(() => {
    const name = this.name();
    if (typeof name === 'object') {
      return name.converter(this.nameValue(), this.valueAbove());
    }
    return typeof name === 'function' ? name(this.rawValue()) : name;
  });
  readonly displayValue = computed(() => (this.converter() ?? this.defaultConverter)(this.rawValue()));
  readonly show = computed(() => this.filter()(this.rawValue()));
  protected readonly isIdle = computed(() => isIdle(this.displayValue()));

  constructor() {
    this.followInto(this.channelValue, () => this.channelAddress());
    for (const [target, part] of [
      [this.nameValue, 'channel'],
      [this.valueAbove, 'above'],
    ] as const) {
      this.followInto(target, () => {
        const name = this.name();
        return typeof name === 'object' ? name[part]?.toString() : undefined;
      });
    }
  }

  protected abstract readonly defaultConverter: (value: ChannelValue) => ChannelValue;

  /** Starts to follow one channel. Gives what ends it. */
  protected abstract follow(edge: Edge, channels: readonly ChannelAddress[], onValues: (values: CurrentValues) => void): () => void;

  /** Whether the user may see what the line shows. */
  protected isAllowed(_edge: Edge): boolean {
    return true;
  }

  protected accept(target: { set(value: ChannelValue): void }, value: ChannelValue): void {
    target.set(value ?? null);
  }

  private followInto(target: { set(value: ChannelValue): void }, address: () => string | undefined): void {
    effect(onCleanup => {
      const followed = address();
      const edge = this.edge();
      if (followed && edge && this.isAllowed(edge)) {
        // What stands there may belong to another channel.
        target.set(null);
        const stop = untracked(() =>
          this.follow(edge, [ChannelAddress.fromString(followed)], ({ allComponents }) => this.accept(target, allComponents[followed])),
        );
        onCleanup(stop);
      }
    });
  }
}
