/*
 * Shows a meter's total power in one line that follows its own channel, and leaves the phases to a
 * child component. The class itself follows the channels of all phases through its base, which
 * prefixes them with the component's id. Without a component nothing is drawn or followed.
 */
import { Component } from '@angular/core';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import { AbstractModalLine } from '@shared/components/modal/abstract-modal-line';
import { ModalLineComponent } from '@shared/components/modal/modal-line';
import { ModalPhasesComponent } from '@shared/components/modal/modal-phases';
import { THREE_PHASE } from '@shared/edge/phase';
import { METER_ALIAS_OR_ID } from '@shared/format/name';

/** What one meter measures, in total and on each phase. */
@Component({
  selector: 'ax-electricity-meter',
  imports: [ModalLineComponent, ModalPhasesComponent],
  template: `
    @if (component(); as meter) {
      <ax-modal-line [name]="nameOf(meter)" [channelAddress]="meter.id + '/ActivePower'" [converter]="toWatt" />
      <ax-modal-meter-phases [component]="meter" />
    }
  `,
})
export class ElectricityMeterComponent extends AbstractModalLine {
  protected readonly nameOf = METER_ALIAS_OR_ID;
  protected readonly toWatt = CONVERT_TO_WATT;

  /** All in one, so that the lines of the phases come together. */
  protected override getChannelIds(): string[] {
    // Three ids for each phase: one written L1 gives CurrentL1, VoltageL1 and ActivePowerL1.
    return THREE_PHASE.flatMap(phase => [`Current${phase}`, `Voltage${phase}`, `ActivePower${phase}`]);
  }
}
