/*
 * The popup shows the state, the price and the charts of the schedule, and edits the mode and the
 * control mode. The control mode has two values and is shown as a switch: the rules derive the
 * switch from controlMode, and the subscription in onIsInitialized turns a change of the switch
 * into a change of controlMode.
 */
import { Component, computed } from '@angular/core';
import { ScheduleChart } from '@shared/components/chart/schedule-chart';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ControlRules } from '@shared/components/modal/settings-form';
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
  /**
   * The two chart functions are fields because a template reaches only the members of its class.
   */
  protected readonly pricesAndStates = getScheduleChartData;
  protected readonly forecast = getForecastChartData;
  /**
   * A computed signal is lazy, so the configuration is read when the price is first asked for, not
   * during construction.
   */
  protected readonly price = computed(() => priceWithCurrency(this.numberAt(this.own('QuarterlyPrices')), this.config));

  protected override getChannelIds(): string[] {
    return ['QuarterlyPrices', 'StateMachine'];
  }

  /** The switch stands on the screen for the control mode. The site doesn't know it. */
  protected override getControlRules(): ControlRules {
    return {
      mode: {},
      controlMode: { reliesOn: ['chargeConsumptionIsActive'] },
      chargeConsumptionIsActive: {
        toField: ({ controlMode }) => controlMode === ControlMode.CHARGE_CONSUMPTION,
        // The choice travels to the site in controlMode alone, so this field yields no value of
        // its own.
        toWire: () => undefined,
      },
    };
  }

  protected override onIsInitialized(): void {
    // The assertion relies on this hook running once the settings exist.
    const settings = this.settings()!;
    settings.group.controls['chargeConsumptionIsActive'].valueChanges.subscribe(isActive =>
      settings.change('controlMode', isActive ? ControlMode.CHARGE_CONSUMPTION : ControlMode.DELAY_DISCHARGE),
    );
  }
}
