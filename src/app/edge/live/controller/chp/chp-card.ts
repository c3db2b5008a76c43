/*
 * Shows the mode of the unit, whether its output is on and, in automatic mode, where the state of
 * charge stands between the two thresholds. Mode and thresholds come from the component's own
 * property channels, while the state and the charge come from channels that its configuration
 * points to. The two lists of channels at the end have to cover whatever the computed values read.
 */
import { Component, computed } from '@angular/core';
import flameOutline from 'ionicons-svg/flame-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { ACTIVE, INACTIVE, outputState } from '@shared/edge/modes';
import { inputOf, outputOf } from '@shared/edge/outputs';
import type { ChannelAddress } from '@shared/type/channel-address';
import { ModeLineComponent } from '../mode-line';
import { StateLineComponent } from '../state-line';
import { ThresholdBarComponent } from './threshold-bar';

/** A combined heat and power unit that runs while the storage is low. */
@Component({
  selector: 'ax-chp-card',
  imports: [CARD_COMPONENTS, ModeLineComponent, StateLineComponent, ThresholdBarComponent],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'flame-outline', color: 'normal' }" [popup]="openPopup">
      <ax-mode-line [mode]="mode()" />
      <ax-state-line [state]="state()" />
      @if (mode() === 'AUTOMATIC') {
        <ax-threshold-bar [low]="numberAt(own('_PropertyLowThreshold'))" [high]="numberAt(own('_PropertyHighThreshold'))" [soc]="soc()" />
      }
    </ax-flat-widget>
  `,
})
export class Controller_ChpSocComponent extends AbstractFlatWidget {
  /**
   * The import runs inside a function, so the popup's code is loaded on demand and not along with
   * the card.
   */
  protected readonly openPopup = this.popup(() => import('./chp-popup'));
  protected readonly mode = computed(() => this.textAt(this.own('_PropertyMode')));
  protected readonly state = computed(() => outputState(this.values()[String(outputOf(this.component()))], ACTIVE, INACTIVE));
  protected readonly soc = computed(() => this.numberAt(String(inputOf(this.component()))));

  constructor() {
    super();
    addIcons({ flameOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return [outputOf(this.component()), inputOf(this.component())].filter(channel => !!channel);
  }

  /**
   * The thresholds are requested in every mode, so the bar needs no new subscription when the mode
   * turns automatic.
   */
  protected override getChannelIds(): string[] {
    return ['_PropertyMode', '_PropertyHighThreshold', '_PropertyLowThreshold'];
  }
}
