/*
 * Shows a heating element's mode, state and active level on a card that opens a popup. The level
 * is counted from the relays of the phases, and together with the element's own status it gives
 * the state. In one combination of modes the latest start is shown as well.
 */
import { Component, computed } from '@angular/core';
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { CONVERT_SECONDS_TO_DATE_FORMAT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { Mode, WorkMode } from '@shared/type/enums';
import { ModeLineComponent } from '../mode-line';
import { levelOf, outputsOf, heatingState } from './heating-element-state';

/** A heater with three levels, which turns surplus into warm water. */
@Component({
  selector: 'ax-heating-element-card',
  imports: [CARD_COMPONENTS, ModeLineComponent],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'flame', color: 'normal' }" [popup]="openPopup">
      <ax-mode-line [mode]="mode()" />
      <ax-flat-widget-line [name]="'General.state' | translate" [state]="state()" value="-" />
      @if (level()) {
        <ax-flat-widget-line [name]="'Edge.Index.Widgets.Heatingelement.activeLevel' | translate" [value]="'Level ' + level()" />
      }
      @if (hasLatestStart()) {
        <ax-flat-widget-line
          [name]="'Edge.Index.Widgets.Heatingelement.LATEST_START' | translate"
          [value]="numberAt(own('ForceStartAtSecondsOfDay'))"
          [converter]="toTimeOfDay"
        />
      }
    </ax-flat-widget>
  `,
})
export class HeatingElementCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./heating-element-popup'));
  protected readonly toTimeOfDay = CONVERT_SECONDS_TO_DATE_FORMAT;
  /**
   * Null while no relay has told, 0 when none is on. The template hides the line of the level in
   * both cases, but the state tells them apart.
   */
  protected readonly level = computed(() => levelOf(this.component(), this.values()));
  /**
   * The status matters just while a phase heats, to tell a forced run from a normal one.
   */
  protected readonly state = computed(() => heatingState(this.level(), this.numberAt(this.own('Status'))));
  protected readonly mode = computed(() => this.textAt(this.own('_PropertyMode')));
  /**
   * Both conditions are needed: the work mode may still be TIME while the mode is manual, and then
   * no start is due.
   */
  protected readonly hasLatestStart = computed(
    () => this.mode() === Mode.AUTOMATIC && this.textAt(this.own('_PropertyWorkMode')) === WorkMode.TIME,
  );

  constructor() {
    super();
    addIcons({ flame });
  }

  /**
   * The relays are found through the element's properties and come as whole addresses, so they
   * can't be listed among the element's own ids below.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return outputsOf(this.component());
  }

  /**
   * Has to keep step with the ids that the signals and the template read.
   */
  protected override getChannelIds(): string[] {
    return ['ForceStartAtSecondsOfDay', 'Status', '_PropertyMode', '_PropertyWorkMode'];
  }
}
