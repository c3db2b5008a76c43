/*
 * Shows a heat pump's mode and state on a card that opens a popup. The numbers of the channels
 * `State` and `Status` become one state line, in which being unreachable outweighs the status.
 */
import { Component, computed } from '@angular/core';
import flameOutline from 'ionicons-svg/flame-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { heatPumpState } from '@shared/edge/heat-pump';
import { isUnreachable } from '../unreachable';
import { lastKnown } from '../last-known';
import { ModeLineComponent } from '../mode-line';
import { StateLineComponent } from '../state-line';

/** A heat pump that two contacts lock, leave alone, or invite or order to run. */
@Component({
  selector: 'ax-heat-pump-card',
  imports: [CARD_COMPONENTS, ModeLineComponent, StateLineComponent],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'flame-outline', color: 'warning' }" [popup]="openPopup">
      <ax-mode-line [mode]="mode()" />
      <ax-state-line [state]="isUnreachable() ? undefined : status()" />
    </ax-flat-widget>
  `,
})
export class Controller_Io_HeatpumpComponent extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./heat-pump-popup'));
  /**
   * Within the arrow function the bare name is the imported function, not this field.
   */
  protected readonly isUnreachable = computed(() => isUnreachable(this.numberAt(this.own('State'))));
  /**
   * Holds the last state through a gap in the values. For that reason it can't tell by itself that
   * the pump is gone, and the template passes undefined while `isUnreachable` is true.
   */
  protected readonly status = lastKnown(() => heatPumpState(this.numberAt(this.own('Status'))));
  protected readonly mode = computed(() => this.textAt(this.own('_PropertyMode')));

  constructor() {
    super();
    addIcons({ flameOutline });
  }

  protected override getChannelIds(): string[] {
    return ['Status', 'State', '_PropertyMode'];
  }
}
