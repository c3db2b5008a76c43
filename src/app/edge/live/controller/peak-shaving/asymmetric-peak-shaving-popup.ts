/*
 * Shows the total and the phase powers of the watched meter, marks the most stressed phase, and
 * edits the limits by the shared rules in LIMITS. The order of the channel addresses carries the
 * meaning of the values, from the request to the lines shown.
 */
import { Component, computed } from '@angular/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { FormRules } from '@shared/components/modal/own-form';
import { THREE_PHASE } from '@shared/edge/phase';
import { meterChannels, PHASE_POWERS } from '@shared/edge/watched-meter';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { LimitFields } from './limit-fields';
import { mostStressedPhase } from './most-stressed-phase';
import { LIMITS } from './form-rules';

@Component({
  selector: 'ax-asymmetric-peak-shaving-popup',
  imports: [MODAL_COMPONENTS, LimitFields],
  templateUrl: './asymmetric-peak-shaving-popup.html',
})
export default class Controller_Asymmetric_PeakShavingModalComponent extends AbstractModal {
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly indentation = TextIndentation.SINGLE;
  /** Null without a meter. */
  protected readonly measured = computed(() => {
    // Relies on `getChannelAddresses` putting the total first. The rest are the phases.
    const [total, ...powers] = this.getChannelAddresses().map(address => this.numberAt(String(address)));
    const stressed = mostStressedPhase(powers).name;
    // Name and power are matched by position, so THREE_PHASE and PHASE_POWERS have to be in the
    // same order.
    const phases = THREE_PHASE.map((name, index) => ({ name, power: powers[index], isMostStressed: name === stressed }));
    // Without addresses the destructuring leaves `powers` empty.
    return powers.length > 0 ? { total, phases } : null;
  });

  constructor() {
    super();
    addIcons({ alertOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return meterChannels(this.component(), ['ActivePower', ...PHASE_POWERS]);
  }

  protected override getFormRules(): FormRules {
    return LIMITS;
  }
}
