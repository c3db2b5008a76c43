import { Component, computed } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ScheduleChart } from '@shared/components/chart/schedule-chart';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { tariffState } from '@shared/utils/time-of-use-tariff-utils';
import { lastKnown } from '../last-known';
import { modeButtons } from '../mode-buttons';
import { ControlMode } from './control-mode';
import { priceWithCurrency } from './price';
import { getForecastChartData, getScheduleChartData } from './schedule';

@Component({
  selector: 'ax-time-of-use-tariff-popup',
  imports: [MODAL_COMPONENTS, MarkedText, ScheduleChart],
  templateUrl: './time-of-use-tariff-popup.html',
})
export default class TimeOfUseTariffPopup extends AbstractModal {
  protected readonly modes = modeButtons(this.service.translate, { automatic: 'AUTOMATIC', off: 'OFF' });
  protected readonly state = lastKnown(() => tariffState(this.numberAt(this.own('StateMachine'))));
  protected readonly pricesAndStates = getScheduleChartData;
  protected readonly forecast = getForecastChartData;
  protected readonly price = computed(() => priceWithCurrency(this.numberAt(this.own('QuarterlyPrices')), this.config));

  protected override getChannelIds(): string[] {
    return ['QuarterlyPrices', 'StateMachine'];
  }

  /** The switch stands on the screen for the control mode. The site doesn't know it. */
  protected override storedSettings() {
    const { mode, controlMode } = this.component()?.properties ?? {};
    return { mode, controlMode, chargeConsumptionIsActive: controlMode === ControlMode.CHARGE_CONSUMPTION };
  }

  protected override getFormGroup(): FormGroup {
    const stored = this.storedSettings();
    const controlMode = new FormControl(stored.controlMode);
    const chargeConsumptionIsActive = new FormControl(stored.chargeConsumptionIsActive);
    chargeConsumptionIsActive.valueChanges.subscribe(isActive => {
      controlMode.markAsDirty();
      controlMode.setValue(isActive ? ControlMode.CHARGE_CONSUMPTION : ControlMode.DELAY_DISCHARGE);
      chargeConsumptionIsActive.markAsPristine();
    });
    return new FormGroup({ mode: new FormControl(stored.mode), controlMode, chargeConsumptionIsActive });
  }
}
