/*
 * Lets the user set how a station charges, while its live values are shown beside the controls.
 * Two components take part: the station is the popup's own component, but the form is filled from
 * the properties of its controller. Readings are gathered in one snapshot, which gives the sliders
 * their range and is held still during a change. Moves in the form pull dependent settings along,
 * and the force slider translates between all phases and one.
 */
import { Component, computed, effect, linkedSignal } from '@angular/core';
import { FormControl } from '@angular/forms';
import car from 'ionicons-svg/car.svg' with { loader: 'text' };
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { popup } from '@shared/components/modal/popup';
import type { ControlRules, Values } from '@shared/components/modal/settings-form';
import { getEvcsPowerChannelId } from '@shared/edge/widgets';
import { CONVERT_TO_KILO_WATTHOURS, CONVERT_TO_WATT, CONVERT_TO_WATTHOURS } from '@shared/format/value-texts';
import { ChannelAddress } from '@shared/type/channel-address';
import { isUnreachable } from '../unreachable';
import { modeButtons } from '../mode-buttons';
import {
  type ChargeProperties,
  CHARGE_CONTROLS,
  type ChargeSettings,
  followMoves,
  powerOnSlider,
  raisedForcePower,
  roundUp,
} from './charge-settings';
import { ModeInfoComponent } from './mode-info';
import { controllersOf, getState, hasSession, phaseCount, STATION_CHANNELS } from './station-state';

/**
 * Keyed by factory id; a station without an entry gets no help key.
 */
const HELP_KEYS: Record<string, string> = {
  'Evcs.Keba.KeContact': 'EVCS_KEBA_KECONTACT',
  'Evcs.HardyBarth': 'EVCS_KEBA_KECONTACT',
  'Evcs.IesKeywattSingle': 'EVCS_OCPP_IESKEYWATTSINGLE',
};
const CONTROLLER_CHANNELS = ['_PropertyChargeMode', '_PropertyEnabledCharging', '_PropertyDefaultChargeMinPower', 'AwaitingHysteresis'];

/** Shows the station, and changes the settings of its controller. */
@Component({
  selector: 'ax-evcs-popup',
  imports: [Icon, MODAL_COMPONENTS, ModeInfoComponent],
  templateUrl: './evcs-popup.html',
})
export default class EvcsPopup extends AbstractModal {
  protected readonly toWatt = CONVERT_TO_WATT;
  protected readonly toWattHours = CONVERT_TO_WATTHOURS;
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;
  /**
   * "OFF" is no stored mode: the control rules leave chargeMode out for it, and the switch to
   * enabledCharging=false does the work.
   */
  protected readonly modes = modeButtons(this.service.translate, { on: 'FORCE_CHARGE', automatic: 'EXCESS_POWER', off: 'OFF' });
  /**
   * The values must equal the names in Prioritization, as the property holds the name. The texts
   * are translated once, when the popup is created.
   */
  protected readonly priorities = [
    { text: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.ChargingPriority.car', value: 'CAR', icon: 'ax-evcs' },
    { text: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.ChargingPriority.storage', value: 'STORAGE', icon: 'ax-storage' },
  ].map(({ text, value, icon }) => ({ name: this.service.translate.instant(text), value, icon: { name: icon, color: 'success' } }));

  protected readonly controller = computed(() => controllersOf(this.config, this.ownId()).at(0));
  protected readonly helpKey = computed(() => HELP_KEYS[this.component()?.factoryId ?? '']);
  protected readonly isReadWrite = computed(() => !this.component()?.properties['readOnly']);
  protected readonly isUnreachable = computed(() => isUnreachable(this.numberAt(this.own('State'))));
  /**
   * Without a controller the key matches no channel, and the missing value becomes false.
   */
  protected readonly isAwaitingHysteresis = computed(() => Boolean(this.values()[`${this.controller()?.id}/AwaitingHysteresis`]));
  /** Nothing without a controller: somebody may delete it while the popup is open. */
  protected readonly chosen = computed((): ChargeSettings => (this.controller() && this.settings()?.values()) ?? {});

  /** Stands still while the user changes something: no line comes or goes under the finger, and the phases stay those he reckons with. */
  protected readonly station = linkedSignal({
    // The frozen flag is part of the source, so the end of a change triggers a new computation and
    // the latest readings come in at once.
    source: () => ({ latest: this.readStation(), isFrozen: this.settings()?.isBeingChanged() }),
    // The first computation has no former value and takes the reading even when frozen. The type
    // is written out because `former` would otherwise have to be inferred from the signal that is
    // being defined.
    computation: ({ latest, isFrozen }, former?: { value: ReturnType<EvcsPopup['readStation']> }) =>
      isFrozen && former ? former.value : latest,
  });

  /** The user thinks of all phases together, the controller of each. */
  protected readonly forceSlider = new FormControl(0, { nonNullable: true });
  /**
   * Per phase times phases, then onto the slider's steps: 1400 W on 3 phases show as 4200 W, and
   * nothing exceeds a known maximum.
   */
  protected readonly forcePower = computed(() =>
    powerOnSlider((this.chosen().forceChargeMinPower ?? 0) * this.station().phases, this.station()),
  );
  /**
   * Already meant for all phases together, so it isn't multiplied like the force power.
   */
  protected readonly guaranteedPower = computed(() => powerOnSlider(this.chosen().defaultChargeMinPower, this.station()));

  protected readonly openAdministration = popup(
    () => import('./administration-popup'),
    () => ({ component: this.component(), onSettled: () => void this.updateRenaultZoeConfig() }),
  );

  /**
   * The two directions of the force slider are tied here. The effect copies the form's power into
   * it without an event, as the subscription would otherwise take that for a move by the user and
   * write it back. A real move is divided by the phases: 6900 W on 3 phases store 2300 W.
   */
  constructor() {
    super();
    addIcons({ car, informationOutline });
    effect(() => this.isInitialized() && this.forceSlider.setValue(this.forcePower(), { emitEvent: false }));
    this.forceSlider.valueChanges.subscribe(power => this.settings()?.change('forceChargeMinPower', power / this.station().phases));
  }

  /**
   * The station's channels come first, then the controller's, if there is one. own() gives a full
   * address as text, hence the parsing.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    const controller = this.controller();
    return [
      ...[this.getPowerChannelId(), ...STATION_CHANNELS, '_PropertyReadOnly'].map(id => ChannelAddress.fromString(this.own(id))),
      ...(controller ? CONTROLLER_CHANNELS.map(id => new ChannelAddress(controller.id, id)) : []),
    ];
  }

  /**
   * The form edits the controller, while component() is the station. Without a controller there is
   * nothing stored to fill it with.
   */
  protected override storedSettings(): Values | undefined {
    return this.controller()?.properties;
  }

  protected override getControlRules(): ControlRules {
    return CHARGE_CONTROLS;
  }

  /**
   * Has to wait for the form to exist. The range goes in as a function, so that each move is
   * reckoned with the station as it is then and not as it was at the start.
   */
  protected override onIsInitialized(): void {
    followMoves(this.settings()!, () => this.station());
  }

  private getPowerChannelId(): string {
    return getEvcsPowerChannelId(this.component(), this.config, this.edge);
  }

  /**
   * One consistent reading of the station. The range is worked out first, because the target is
   * put on the slider's scale with it.
   */
  private readStation() {
    const at = (channelId: string) => this.numberAt(this.own(channelId));
    const controller = this.controller();
    // The sign is dropped, as the power channel differs between stations and the popup shows an
    // amount. A missing value counts as 0, and 0 is handed on as null further down.
    const power = Math.abs(at(this.getPowerChannelId()) ?? 0);
    const range = {
      phases: phaseCount(at('Phases'), at('MaximumHardwarePower')),
      least: roundUp(at('MinimumHardwarePower')),
      most: roundUp(at('MaximumHardwarePower')),
    };
    // Here null and 0 differ: no limit gives no target, while a limit of 0 W remains a target of
    // 0.
    const limit = at('SetChargePowerLimit');
    return {
      status: getState(controller && this.numberAt(`${controller.id}/_PropertyEnabledCharging`) === 1, at('Status'), at('Plug')),
      target: limit === null ? null : powerOnSlider(limit, range),
      power: power || null,
      hasSession: hasSession(power, at('Status')),
      energy: at('EnergySession'),
      ...range,
    };
  }

  /**
   * Called when the administration popup has settled. A least current of 10 000 mA with 1400 W
   * stored per phase raises the controller to 2300 W; it never lowers a power.
   */
  private async updateRenaultZoeConfig(): Promise<void> {
    // By then this popup may be closed, too, and follow nothing any more.
    const config = this.edge.config.value!;
    const controller = controllersOf(config, this.ownId()).at(0);
    const stored: ChargeProperties = controller?.properties ?? {};
    const value = raisedForcePower(config.getComponentProperties(this.ownId()!)['minHwCurrent'], stored.forceChargeMinPower);
    // Null means that the stored power suffices or the least current is the usual one; then
    // nothing is written.
    if (!controller || !value) {
      return;
    }
    try {
      await this.edge.changeProperties(this.service.websocket, controller.id, [{ name: 'forceChargeMinPower', value }]);
    } catch (failure) {
      // The caller doesn't await this method, so a failure has to end here or it would be an
      // unhandled rejection. The controller's former power then stays.
      console.warn('Raising the charging power failed', failure);
    }
  }
}
