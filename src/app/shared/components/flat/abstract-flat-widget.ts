import { DestroyRef, Directive, inject, input, type OnInit, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Service } from '../../service/service';
import { ChannelAddress } from '../../type/channel-address';
import type { ChannelValue } from '../../type/channel-value';
import type { Edge } from '../edge/edge';
import type { EdgeComponent, EdgeConfig } from '../edge/edgeconfig';
import { type CurrentValues, DataService } from '../shared/dataservice';
import { firstValue, followData } from '../shared/follow';

/** A card says which channels it needs and what it makes of their values. The base says when. */
@Directive()
export abstract class AbstractFlatWidget implements OnInit {
  /** The component that the card is about. Cards of the whole site have none. */
  readonly componentId = input<string>();

  /** Until then `edge`, `config` and `component` aren't there. */
  protected readonly isInitialized = signal(false);
  protected edge!: Edge;
  protected config!: EdgeConfig;
  protected component?: EdgeComponent;
  protected formGroup: FormGroup | null = null;

  protected readonly service = inject(Service);
  protected readonly dataService = inject(DataService);
  protected readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    const edge = this.service.currentEdge();
    const config = edge?.config.value;
    if (edge && config?.isValid()) {
      // So the card's first picture has its values.
      this.initialize(edge, config);
    } else {
      void this.waitForConfig();
    }
  }

  protected afterIsInitialized(): void {
    // For cards that prepare something before their channels are asked for.
  }

  protected getChannelAddresses(): ChannelAddress[] {
    return [];
  }

  /** Channels of the card's own component. */
  protected getChannelIds(): string[] {
    return [];
  }

  /** Runs at once with what is known, then with every arrival of data. A missing value is absent, never 0. */
  protected onCurrentData(_currentData: CurrentValues): void {
    // For cards that do more than place lines which follow their channels themselves.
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
  protected getFirstValidValueForChannel(channel: ChannelAddress): Promise<NonNullable<ChannelValue>> {
    return firstValue(this.dataService, this.edge, channel, this.destroyRef);
  }

  private async waitForConfig(): Promise<void> {
    const edge = await this.service.getCurrentEdge();
    const config = await edge.getFirstValidConfig(this.service.websocket);
    if (!this.destroyRef.destroyed) {
      this.initialize(edge, config);
    }
  }

  private initialize(edge: Edge, config: EdgeConfig): void {
    const componentId = this.componentId();
    this.edge = edge;
    this.config = config;
    this.component = componentId === undefined ? undefined : config.getComponent(componentId);
    this.isInitialized.set(true);
    this.afterIsInitialized();
    const ownChannels = this.getChannelIds().map(id => new ChannelAddress(componentId ?? '', id));
    const channels = [...this.getChannelAddresses(), ...ownChannels];
    this.destroyRef.onDestroy(
      followData(this.dataService, edge, channels, values => {
        this.onCurrentData(values);
        this.afterOnCurrentData();
      }),
    );
    this.formGroup = this.getFormGroup();
  }
}
