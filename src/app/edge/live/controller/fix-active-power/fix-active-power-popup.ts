import { Component, computed } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import * as Utils from '@shared/utils/utils';
import { addIcons } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-controller-ess-fix-active-power-modal',
  imports: [MODAL_COMPONENTS],
  templateUrl: './fix-active-power-popup.html',
})
export default class FixActivePowerPopup extends AbstractModal {
  protected readonly toOnOff = Utils.CONVERT_MANUAL_ON_OFF(this.service.translate);
  protected readonly toWatt = Utils.CONVERT_TO_WATT;
  protected readonly modes = [
    { name: this.service.translate.instant('General.on'), value: 'MANUAL_ON', icon: { name: 'power-outline', color: 'success' } },
    { name: this.service.translate.instant('General.off'), value: 'MANUAL_OFF', icon: { name: 'power-outline', color: 'danger' } },
  ];
  protected readonly chargeDischargePower = computed(() =>
    Utils.convertChargeDischargePower(this.service.translate, this.numberAt(this.own('_PropertyPower'))),
  );

  constructor() {
    super();
    addIcons({ powerOutline });
  }

  protected override getChannelIds(): string[] {
    return ['_PropertyPower'];
  }

  protected override getFormGroup(): FormGroup {
    const { mode, power } = this.component()?.properties ?? {};
    return new FormGroup({ mode: new FormControl(mode), power: new FormControl(power) });
  }
}
