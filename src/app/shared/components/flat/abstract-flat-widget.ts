import { computed, Directive, inject, input, type OnInit } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { popup, type PopupContent } from '@shared/components/modal/popup';
import { AbstractWidget } from '@shared/components/widget/abstract-widget';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { DataService } from '@shared/open-site/data-service';
import { awaitValues, firstValues, followData } from '@shared/open-site/follow';
import { openedEdge } from '@shared/open-site/own-edge';
import { withPresentConfig } from './with-present-config';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';

/** A card says which channels it needs and what it makes of their values. The base says when. */
@Directive()
export abstract class AbstractFlatWidget extends AbstractWidget implements OnInit {
  /** The component that the card is about. Cards of the whole site have none. */
  readonly componentId = input<string>();

  /** As the site's configuration holds it at this moment. */
  protected readonly component = computed(() => (this.isInitialized() ? this.config.getComponent(this.componentId() ?? '') : undefined));
  protected formGroup: FormGroup | null = null;

  protected readonly dataService = inject(DataService);
  private readonly openedEdge = openedEdge();

  ngOnInit(): void {
    const edge = this.openedEdge();
    const config = edge?.config.value;
    if (edge && config?.isValid()) {
      // So the card's first picture has its values.
      this.initialize(edge, config);
    } else {
      void this.waitForConfig();
    }
  }

  protected override ownId(): string | undefined {
    return this.componentId();
  }

  /** Makes the function that opens the card's popup. The popup of a component's card gets that component. */
  protected popup(load: () => Promise<{ default: PopupContent }>, inputs?: () => Record<string, unknown>): () => Promise<void> {
    const open = popup(load, () => ({ ...(this.componentId() && { component: this.component() }), ...inputs?.() }));
    return withPresentConfig(this.service, open);
  }

  protected afterIsInitialized(): void {
    // For cards that prepare something before their channels are asked for.
  }

  /** For bases between this one and the card: runs after the card has seen the values. */
  protected afterOnCurrentData(): void {
    // Most cards have nothing to add.
  }

  /** For cards with controls of their own. */
  protected getFormGroup(): FormGroup | null {
    return null;
  }

  /** For what is needed once. Waits as long as it takes. */
  protected async subscribeAndGetFirstValidValueForChannel(channel: ChannelAddress): Promise<NonNullable<ChannelValue>> {
    return (await firstValues(this.dataService, this.edge, [channel], this.destroyRef)).allComponents[`${channel}`]!;
  }

  /** The same for a channel that somebody on the page asks for anyway. */
  protected async getFirstValidValueForChannel(channel: ChannelAddress): Promise<NonNullable<ChannelValue>> {
    return (await awaitValues(this.dataService, [channel], this.destroyRef)).allComponents[`${channel}`]!;
  }

  private async waitForConfig(): Promise<void> {
    const edge = await this.waitForEdge();
    const config = await edge.getFirstValidConfig(this.service.websocket);
    if (!this.destroyRef.destroyed) {
      this.initialize(edge, config);
    }
  }

  private initialize(edge: Edge, config: EdgeConfig): void {
    this.followConfig(edge, config);
    this.isInitialized.set(true);
    this.afterIsInitialized();
    this.followChannels(channels =>
      followData(this.dataService, edge, channels, values => {
        this.receive(values);
        this.afterOnCurrentData();
      }),
    );
    this.formGroup = this.getFormGroup();
  }
}
