import { Component, computed, input } from '@angular/core';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import { ModalLineComponent } from '@shared/components/modal/modal-line';
import { ModalPhasesComponent } from '@shared/components/modal/modal-phases';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import type { EdgeComponent } from '@shared/edge/edge-config';

/** What one meter measures, in total and on each phase. */
@Component({
  selector: 'ax-electricity-meter',
  imports: [ModalLineComponent, ModalPhasesComponent],
  template: `
    <ax-modal-line [name]="name()" [channelAddress]="component().id + '/ActivePower'" [converter]="toWatt" />
    <ax-modal-meter-phases [component]="component()" />
  `,
})
export class ElectricityMeterComponent {
  readonly component = input.required<EdgeComponent>();

  protected readonly name = computed(() => METER_ALIAS_OR_ID(this.component()));
  protected readonly toWatt = CONVERT_TO_WATT;
}
