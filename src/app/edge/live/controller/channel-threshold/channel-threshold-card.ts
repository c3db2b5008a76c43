/*
 * Shows the state of one relay as a line of text and a matching icon. The component's output
 * address is both what the card subscribes to and the key under which it finds the reading, so the
 * two must come from the same outputOf. The line and the icon derive from that one reading.
 */
import { Component, computed } from '@angular/core';
import helpOutline from 'ionicons-svg/help-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import radioButtonOnOutline from 'ionicons-svg/radio-button-on-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputState } from '@shared/edge/modes';
import { outputOf } from '@shared/edge/outputs';
import type { ChannelAddress } from '@shared/type/channel-address';
import { lastKnown } from '../last-known';

/** A relay that the site switches between two thresholds. There is nothing to set. */
@Component({
  selector: 'ax-channel-threshold-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget
      [title]="alias() || ('Edge.Index.Widgets.Channeltreshold.TITLE' | translate)"
      [icon]="{ name: icon(), color: 'normal' }"
    >
      <ax-flat-widget-line [name]="'Edge.Index.Widgets.Channeltreshold.output' | translate" [state]="state()" value="?" />
    </ax-flat-widget>
  `,
})
export class Controller_ChannelthresholdComponent extends AbstractFlatWidget {
  private readonly output = computed(() => this.values()[String(outputOf(this.component()))]);
  /** A component that nobody has named bears its id as its alias. */
  protected readonly alias = computed(() => this.component()?.alias !== this.componentId() && this.component()?.alias);
  protected readonly state = lastKnown(() => outputState(this.output()));
  /**
   * The reading itself is asked before the state, so without one the icon is a question mark,
   * whatever state() still holds. A state with the meaning 'running' gives the filled button, any
   * other state the empty one.
   */
  protected readonly icon = computed(() => {
    const state = this.output() == null ? undefined : this.state();
    return state ? `radio-button-${state.meaning === 'running' ? 'on' : 'off'}-outline` : 'help-outline';
  });

  constructor() {
    super();
    addIcons({ helpOutline, radioButtonOffOutline, radioButtonOnOutline });
  }

  /**
   * A component without an output leaves the list empty, so nothing is subscribed for it.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return [outputOf(this.component())].filter(channel => !!channel);
  }
}
