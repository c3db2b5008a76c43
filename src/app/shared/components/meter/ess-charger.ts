/*
 * Shows a charger's power in a single line, which follows the channel by itself: for a component
 * with the id charger0 that is "charger0/ActualPower".
 */
import { Component, computed, input } from '@angular/core';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import { ModalLineComponent } from '@shared/components/modal/modal-line';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import type { EdgeComponent } from '@shared/edge/edge-config';

/** What one string of panels at the storage's inverter produces. Direct current has no phases. */
@Component({
  selector: 'ax-ess-charger',
  imports: [ModalLineComponent],
  template: `<ax-modal-line [name]="name()" [channelAddress]="component().id + '/ActualPower'" [converter]="toWatt" />`,
})
export class EssChargerComponent {
  readonly component = input.required<EdgeComponent>();

  /**
   * Computed, since a required input has no value yet while the fields are set up.
   */
  protected readonly name = computed(() => METER_ALIAS_OR_ID(this.component()));
  protected readonly toWatt = CONVERT_TO_WATT;
}
