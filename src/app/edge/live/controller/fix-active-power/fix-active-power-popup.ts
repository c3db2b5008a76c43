/*
 * Lets the user switch the fixed power on or off and set it, in a form of two controls. The
 * channels give what is shown as current, the control rules shape what is sent, and a subscription
 * tidies the form when the mode changes.
 */
import { Component, computed } from '@angular/core';
import { Validators } from '@angular/forms';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ControlRules } from '@shared/components/modal/settings-form';
import { modeState } from '@shared/edge/modes';
import { CONVERT_TO_WATT, convertChargeDischargePower } from '@shared/format/value-texts';
import { lastKnown } from '../last-known';
import { modeButtons } from '../mode-buttons';

@Component({
  selector: 'ax-fix-active-power-popup',
  imports: [MODAL_COMPONENTS],
  templateUrl: './fix-active-power-popup.html',
})
export default class FixActivePowerPopup extends AbstractModal {
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly modes = modeButtons(this.service.translate, { on: 'MANUAL_ON', off: 'MANUAL_OFF' });
  protected readonly state = lastKnown(() => modeState(this.values()[this.own('_PropertyMode')]));
  protected readonly chargeDischargePower = computed(() =>
    convertChargeDischargePower(this.service.translate, this.numberAt(this.own('_PropertyPower'))),
  );

  protected override getChannelIds(): string[] {
    return ['_PropertyMode', '_PropertyPower'];
  }

  /**
   * Mode and power name each other. With MANUAL_ON, a power of 3000 passes toWire as it is, even
   * untouched; with MANUAL_OFF it passes only once changed, and undefined stands for leaving it
   * out.
   */
  protected override getControlRules(): ControlRules {
    return {
      mode: { reliesOn: ['power'] },
      power: {
        reliesOn: ['mode'],
        validators: [Validators.required],
        // Switched off, it only goes along if the user has changed it.
        toWire: (power, { mode }) => (mode === 'MANUAL_OFF' && !this.settings()?.isChanged('power') ? undefined : power),
      },
    };
  }

  /** Switching off hides the power: a wrong one must not stand in its way. */
  protected override onIsInitialized(): void {
    // The assertion relies on this hook running once the settings exist.
    const settings = this.settings()!;
    const { mode, power } = settings.group.controls;
    mode.valueChanges.subscribe(() => {
      // An emptied power fails the required rule and is taken back. A valid one stays, even if
      // changed.
      if (mode.value === 'MANUAL_OFF' && power.invalid) {
        settings.takeBack(['power']);
      }
    });
  }
}
