/*
 * Shows the power at the watched meter and, from the role of owner upwards, the inputs for both
 * limits. The form reaches those inputs through settings, so nothing is drawn until settings
 * exist. If the controller names no meter, the list of addresses is empty, and the measured line
 * and the separator both drop out.
 */
import { Component } from '@angular/core';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { FormRules } from '@shared/components/modal/own-form';
import { meterChannels } from '@shared/edge/watched-meter';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { LimitFields } from './limit-fields';
import { LIMITS } from './form-rules';

@Component({
  selector: 'ax-symmetric-peak-shaving-popup',
  imports: [MODAL_COMPONENTS, LimitFields],
  template: `
    @if (settings(); as settings) {
      <ax-modal color="success" [component]="component()" [settings]="settings">
        @for (power of getChannelAddresses(); track $index) {
          <ax-modal-line [name]="'General.measuredValue' | translate" [value]="numberAt(power.toString())" [converter]="toWatt" />
        }
        @if (edge.roleIsAtLeast('owner')) {
          @if (getChannelAddresses().length) {
            <ax-modal-horizontal-line />
          }
          <ax-limit-fields [group]="settings.group" />
        }
      </ax-modal>
    }
  `,
})
export default class Controller_Symmetric_PeakShavingModalComponent extends AbstractModal {
  protected readonly toWatt = CONVERT_TO_WATT;

  protected override getChannelAddresses(): ChannelAddress[] {
    return meterChannels(this.component(), ['ActivePower']);
  }

  /**
   * The limits are the only fields here, so the rules for dates and times stay out.
   */
  protected override getFormRules(): FormRules {
    return LIMITS;
  }
}
