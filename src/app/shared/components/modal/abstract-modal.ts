import { DestroyRef, Directive, inject, model, type OnInit, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Service } from '../../service/service';
import { ChannelAddress } from '../../type/channel-address';
import type { Edge } from '../edge/edge';
import type { EdgeComponent, EdgeConfig } from '../edge/edgeconfig';
import type { CurrentValues } from '../shared/dataservice';
import { followEdge } from '../shared/follow';
import { SettingsForm } from './settings-form';

/** A popup says which channels it needs, what it makes of their values and what can be set. The base says when. */
@Directive()
export abstract class AbstractModal implements OnInit {
  /** What the popup is about. The opener gives it; from then on it is what the site's configuration holds. */
  readonly component = model<EdgeComponent>();

  protected readonly isInitialized = signal(false);
  /** What the user changes, and its present values for the template. */
  protected readonly settings = signal<SettingsForm | null>(null);
  protected edge!: Edge;
  protected config!: EdgeConfig;

  protected readonly service = inject(Service);
  protected readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    void this.initialize();
  }

  /** For pages that find their component by the address. */
  protected async updateComponent(_config: EdgeConfig): Promise<void> {
    // The opener has given it.
  }

  protected getChannelAddresses(): ChannelAddress[] {
    return [];
  }

  /** Channels of the popup's own component. */
  protected getChannelIds(): string[] {
    return [];
  }

  /** Runs at once with what is known, still without the form, then with every arrival of data. */
  protected onCurrentData(_currentData: CurrentValues): void {
    // For popups that do more than place lines which follow their channels themselves.
  }

  /** The controls bear the names of the component's properties. */
  protected getFormGroup(): FormGroup | null {
    return null;
  }

  protected onIsInitialized(): void {
    // For popups whose controls depend on each other. One that the site doesn't know is marked pristine last: so it isn't sent.
  }

  private async initialize(): Promise<void> {
    this.edge = await this.service.getCurrentEdge();
    this.config = await this.edge.getFirstValidConfig(this.service.websocket);
    await this.updateComponent(this.config);
    if (this.destroyRef.destroyed) {
      return;
    }
    const channels = this.getChannelAddresses();
    const component = this.config.getComponent(this.component()?.id ?? '');
    this.component.set(component);
    const ownChannels = component ? this.getChannelIds().map(id => new ChannelAddress(component.id, id)) : [];
    const onValues = (values: CurrentValues) => this.onCurrentData(values);
    this.destroyRef.onDestroy(followEdge(this.service, this.edge, [...channels, ...ownChannels], onValues));
    const form = this.getFormGroup();
    this.settings.set(form && new SettingsForm(form));
    this.isInitialized.set(true);
    this.onIsInitialized();
  }
}
