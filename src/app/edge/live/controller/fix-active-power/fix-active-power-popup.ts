import { Component, computed } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { CONVERT_MANUAL_ON_OFF, CONVERT_TO_WATT, convertChargeDischargePower } from '@shared/format/value-texts';
import { modeButtons } from '../mode-buttons';

@Component({
  selector: 'ax-fix-active-power-popup',
  imports: [MODAL_COMPONENTS],
  templateUrl: './fix-active-power-popup.html',
})
export default class FixActivePowerPopup extends AbstractModal {
  protected readonly toOnOff = CONVERT_MANUAL_ON_OFF(this.service.translate);
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly modes = modeButtons(this.service.translate, { on: 'MANUAL_ON', off: 'MANUAL_OFF' });
  protected readonly chargeDischargePower = computed(() =>
    convertChargeDischargePower(this.service.translate, this.numberAt(this.own('_PropertyPower'))),
  );

  protected override getChannelIds(): string[] {
    return ['_PropertyPower'];
  }

  protected override getFormGroup(): FormGroup {
    const { mode, power } = this.component()?.properties ?? {};
    return new FormGroup({ mode: new FormControl(mode), power: new FormControl(power) });
  }
}
