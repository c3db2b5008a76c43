import { Component, computed } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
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

  protected override getFormGroup(): FormGroup {
    const { mode, power } = this.component()?.properties ?? {};
    return new FormGroup({ mode: new FormControl(mode), power: new FormControl(power, Validators.required) });
  }

  /** Switching off hides the power: a wrong one must not stand in its way. */
  protected override onIsInitialized(): void {
    const { mode, power } = this.settings()!.group.controls;
    mode.valueChanges.subscribe(() => {
      if (mode.value === 'MANUAL_OFF' && power.invalid) {
        power.reset(this.component()?.properties['power']);
      }
    });
  }
}
