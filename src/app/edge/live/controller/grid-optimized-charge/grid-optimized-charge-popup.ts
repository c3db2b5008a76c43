/*
 * Backs the popup in which the mode, the sell limit and the delay of the charge are set and the
 * current plan is told. chargeState gives the state from the same channels as on the card, while
 * end minute, capacity and the text of the plan are computed beside it. The form has the controls
 * that getControlRules names.
 */
import { Component, computed } from '@angular/core';
import { WHOLE_WATTS } from '@shared/components/modal/own-form';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ControlRules } from '@shared/components/modal/settings-form';
import { unitvalue } from '@shared/format/unitvalue';
import { CONVERT_MINUTE_TO_TIME_OF_DAY, CONVERT_TO_WATT, CONVERT_TO_WATTHOURS } from '@shared/format/value-texts';
import { ChannelAddress } from '@shared/type/channel-address';
import { Language } from '@shared/type/language';
import { Role } from '@shared/type/role';
import { formatSecondsToFullDuration } from '@shared/utils/time-utils';
import { modeButtons } from '../mode-buttons';
import { chargeState, DelayChargeState, STATE_CHANNELS } from './charge-state';
import { PredictionChartComponent } from './prediction-chart';
import { RiskLevel } from './risk-level';

@Component({
  selector: 'ax-grid-optimized-charge-popup',
  imports: [MODAL_COMPONENTS, PredictionChartComponent, RiskLevel],
  templateUrl: './grid-optimized-charge-popup.html',
})
export default class GridOptimizedChargePopup extends AbstractModal {
  protected readonly modes = modeButtons(this.service.translate, { manually: 'MANUAL', automatic: 'AUTOMATIC', off: 'OFF' });
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly toWattHours = CONVERT_TO_WATTHOURS;
  protected readonly toTimeOfDay = CONVERT_MINUTE_TO_TIME_OF_DAY(this.service.translate);

  /**
   * An arrow function, so that it keeps its "this" when chargeState calls it. It must stand before
   * state, because fields are initialised in order.
   */
  protected readonly read = (channelId: string): number | null => this.numberAt(this.own(channelId));
  protected readonly state = chargeState(this.read);
  /**
   * With no time remaining there is no end to tell, even if TargetMinute still holds one.
   */
  protected readonly endMinute = computed(() =>
    this.read('DelayChargeState') === DelayChargeState.NO_REMAINING_TIME ? null : this.read('TargetMinute'),
  );
  /**
   * The list below has one address at most, so the first is the capacity. If it is empty, the key
   * has no value.
   */
  protected readonly capacity = computed(() => this.numberAt(String(this.getChannelAddresses()[0])));
  protected readonly plan = computed(() => {
    const { translate } = this.service;
    const [power, minute] = [this.read('DelayChargeMaximumChargeLimit'), this.read('TargetMinute')];
    // Compared with null, so that 0 W or minute 0 still gets the detailed text. The formatter
    // takes seconds: minute 960 becomes 57600.
    return power === null || minute === null
      ? translate.instant('Edge.Index.Widgets.GridOptimizedCharge.endTimeDescription')
      : translate.instant('Edge.Index.Widgets.GridOptimizedCharge.endTimeDetailedDescription', {
          value1: unitvalue(power, 'W'),
          value2: formatSecondsToFullDuration(minute * 60, Language.numberLocale()),
        });
  });

  protected isAdmin(): boolean {
    return this.edge.roleIsAtLeast(Role.ADMIN);
  }

  /**
   * Empty for lower roles, and for a controller whose configuration names no storage.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    const storageId = this.config.getPropertyFromComponent<string>(this.component(), 'ess.id');
    return storageId && this.isAdmin() ? [new ChannelAddress(storageId, 'Capacity')] : [];
  }

  protected override getChannelIds(): string[] {
    return [...STATE_CHANNELS, 'TargetEpochSeconds', 'TargetMinute', 'PredictedChargeStartEpochSeconds'];
  }

  /**
   * The keys are the names of the form's controls. Risk level and target time rely on the mode,
   * the two sell settings stand alone.
   */
  protected override getControlRules(): ControlRules {
    return {
      mode: {},
      sellToGridLimitEnabled: {},
      maximumSellToGridPower: WHOLE_WATTS,
      delayChargeRiskLevel: { reliesOn: ['mode'] },
      manualTargetTime: { reliesOn: ['mode'] },
    };
  }
}
