/*
 * Offers the channels of one component and emits the address of the chosen one. The list is taken
 * from the records that the given ChannelSelection holds; loading them is left to whoever sets the
 * component. A choice brings up the button, and adding clears the choice, which takes the button
 * away again.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelSelection } from './channel-selection';
import { Choice } from './choice';

/** The choice among one component's channels, and the button that adds the chosen one. */
@Component({
  selector: 'ax-channel-adder',
  imports: [Choice, IonButton, TranslatePipe],
  template: `
    <ax-choice #choice [label]="label()" [options]="options()" [disabled]="!componentId()" [(value)]="channelId" />
    @if (channelId()) {
      <ion-button (click)="choice.focus(); add()">{{ 'CHANNELS.ADD' | translate }}</ion-button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-button {
      grid-column: 1 / -1;
      margin: 0;
    }
  `,
})
export class ChannelAdder {
  readonly label = input.required<string>();
  readonly selection = input.required<ChannelSelection>();
  readonly componentId = input.required<string>();
  readonly added = output<ChannelAddress>();

  /**
   * Empty again whenever the component changes, so that a channel of the former one is never
   * joined to the new id.
   */
  protected readonly channelId = linkedSignal({ source: this.componentId, computation: () => '' });
  /**
   * Without a component, the empty map gives an empty list. While a component's records haven't
   * arrived, get yields undefined and the options become null, which Choice takes as still
   * loading.
   */
  private readonly records = computed(() => (this.componentId() ? this.selection().records().get(this.componentId()) : new Map()));
  protected readonly options = computed(() => {
    const records = this.records();
    return records ? [...records.keys()].sort().map(id => ({ value: id, label: id })) : null;
  });

  /**
   * The address has to be built before the choice is cleared. The button vanishes with the choice,
   * so the template moves the focus to the field first.
   */
  protected add(): void {
    this.added.emit(new ChannelAddress(this.componentId(), this.channelId()));
    this.channelId.set('');
  }
}
