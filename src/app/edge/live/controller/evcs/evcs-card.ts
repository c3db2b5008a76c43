/*
 * Shows what a charging station does and, while its controller is enabled, how that controller is
 * set. Live channel values and the controller's stored properties meet in computed signals, which
 * the template reads. The enabled flag gates the settings, and mode, priority and force power
 * derive from these.
 */
import { Component, computed } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_TO_KILO_WATTHOURS, CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { ChannelAddress } from '@shared/type/channel-address';
import { multiplySafely } from '@shared/utils/arithmetic';
import { isUnreachable } from '../unreachable';
import { lastKnown } from '../last-known';
import type { ChargeProperties, Prioritization } from './charge-settings';
import { controllersOf, getState, hasSession, phaseCount, STATION_CHANNELS } from './station-state';

/**
 * Translation keys by stored chargeMode. There is none for "off", as that is told by the enabled
 * flag and not by a mode.
 */
const MODES: Record<string, string> = {
  FORCE_CHARGE: 'General.manually',
  EXCESS_POWER: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.shortName',
};
const PRIORITIES: Record<keyof typeof Prioritization, string> = {
  CAR: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.ChargingPriority.car',
  STORAGE: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.ChargingPriority.storage',
};

/** What a charging station is doing, and how its controller is set. */
@Component({
  selector: 'ax-evcs-card',
  imports: [CARD_COMPONENTS],
  templateUrl: './evcs-card.html',
})
export class EvcsCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./evcs-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;

  /**
   * Empty until the widget is initialized; what builds on it then sees no controller instead of
   * failing.
   */
  private readonly controllers = computed(() => (this.isInitialized() ? controllersOf(this.config, this.componentId()) : []));
  private readonly controller = computed(() => this.controllers().at(-1));
  /**
   * The channel tells a boolean as a number. A value that hasn't arrived counts as not enabled,
   * and without a controller the result is undefined, which is falsy too.
   */
  private readonly isEnabled = computed(
    () => this.controller() && this.numberAt(`${this.controller()!.id}/_PropertyEnabledCharging`) === 1,
  );

  protected readonly isUnreachable = computed(() => isUnreachable(this.numberAt(this.own('State'))));
  protected readonly status = computed(() =>
    getState(this.isEnabled(), this.numberAt(this.own('Status')), this.numberAt(this.own('Plug'))),
  );
  /** Once it is there it stays, so that the card doesn't jump whenever the car pauses. */
  protected readonly showsEnergy = lastKnown(
    () => hasSession(this.numberAt(this.own('ChargePower')), this.numberAt(this.own('Status'))) || undefined,
  );
  /** Only while they are in force. */
  protected readonly settings = computed((): ChargeProperties | undefined =>
    this.isEnabled() ? this.controller()?.properties : undefined,
  );
  /**
   * The lookup gives undefined without settings or for a mode that MODES lacks; lastKnown bridges
   * such gaps.
   */
  protected readonly mode = lastKnown(() => MODES[this.settings()?.chargeMode ?? '']);
  /**
   * Falls back to an empty text when nothing is in force or the stored name is unknown.
   */
  protected readonly priority = computed(() => PRIORITIES[this.settings()?.priority as keyof typeof Prioritization] ?? '');
  /**
   * The property holds watts per phase, the card tells the sum: 2300 W on 3 phases are 6900 W. The
   * phase count is worked out from both the Phases channel and the station's greatest power.
   */
  protected readonly forcePower = computed(() =>
    multiplySafely(
      this.settings()?.forceChargeMinPower,
      phaseCount(this.numberAt(this.own('Phases')), this.numberAt(this.own('MaximumHardwarePower'))),
    ),
  );

  /**
   * isEnabled reads this channel, so without the subscription the card would show no settings at
   * all.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return this.controllers().map(({ id }) => new ChannelAddress(id, '_PropertyEnabledCharging'));
  }

  /** Some are for the popup, which is then complete when it opens. */
  protected override getChannelIds(): string[] {
    // STATION_CHANNELS is shared with the popup, so a channel added there is subscribed to by
    // both.
    return ['ChargePower', ...STATION_CHANNELS];
  }
}
