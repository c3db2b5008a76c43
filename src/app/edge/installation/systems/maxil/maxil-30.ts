/*
 * Describes the two Maxil 30 variants, between which the shared base class offers a radio choice.
 * Each variant supplies its own battery description and component list, and passes itself to the
 * component builder as the answers to read. The grid-disconnection variant also extends the
 * inherited addresses and controllers, lets the installer pick a coupler, and reports the
 * emergency reserve. That state sits in emergencyReserve, which the form, the controllers and the
 * protocol all read.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { settings } from '@environments/settings';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { SchedulerIdBehaviour } from '../../abstract-ibn';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { SystemId, View } from '../../enums';
import { yesOrNo } from '../../protocol';
import { Coupler, COUPLERS, optionsOf } from '../../tables';
import type { Battery } from '../battery';
import { toItems, toRows } from '../report';
import { controllers } from '../storage-system-ibn';
import { ComponentMaxilIbn, type NeededAddress, viewsWithout } from './component-maxil-ibn';
import { connectionBoxBattery, gridDisconnectionBattery } from './maxil-batteries';
import { connectionBoxComponents, gridDisconnectionComponents } from './maxil-components';

abstract class AbstractMaxil30Ibn extends ComponentMaxilIbn {
  /**
   * Equals the smallest number of modules per string that the Maxil 30 battery accepts, which is 9
   * to 17.
   */
  override defaultNumberOfModules = 9;

  override getSystemVariantFields(): FormlyFieldConfig[] {
    const options = optionsOf([SystemId.MAXIL_30_ANSCHLUSS, SystemId.MAXIL_30_NETZTRENNSTELLE]);
    // Both variants inherit this field with the same two options, so the other one stays
    // selectable whichever is active. The choice is stored under the key "system".
    return [{ key: 'system', type: 'radio', className: 'line-break', props: { options, required: true } }];
  }
}

/** With a connection box: no emergency power. */
export class Maxil30AnschlussIbn extends AbstractMaxil30Ibn {
  readonly systemId = SystemId.MAXIL_30_ANSCHLUSS;

  constructor(translate: Translate) {
    // Names the emergency reserve as the view to leave out, in keeping with an inverter that is
    // configured with emergency power disabled.
    super(viewsWithout(View.ConfigurationEmergencyReserve), translate);
  }

  /**
   * Built anew on each access, so its texts come from the translation in force at that moment.
   */
  protected get battery(): Battery {
    return connectionBoxBattery(this.translate);
  }

  protected getComponents(): ConfigurationObject[] {
    return connectionBoxComponents(this);
  }
}

/** With a grid-disconnection point, whose contactors the site switches through a field-bus coupler. */
export class Maxil30NetztrennIbn extends AbstractMaxil30Ibn {
  readonly systemId = SystemId.MAXIL_30_NETZTRENNSTELLE;

  constructor(translate: Translate) {
    super(viewsWithout(), translate);
    // Sets the starting choice once super has set up the instance. The component builder falls
    // back to the same coupler when none is given.
    this.emergencyReserve.coupler = Coupler.WAGO;
  }

  protected get battery(): Battery {
    return gridDisconnectionBattery(this.translate);
  }

  protected getComponents(): ConfigurationObject[] {
    // The password ends up in the component only for the WAGO coupler; the Weidmüller one is
    // addressed by a Modbus unit id instead.
    return gridDisconnectionComponents(this, settings.couplerPassword);
  }

  protected override getNeededAddresses(): NeededAddress[] {
    const failure = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.IP_ADDRESS_WARNING');
    // Adds to the inherited list, which is empty for a battery on the serial line. The /30 holds
    // just two host addresses, .49 for the site and .50, to which the coupler's bridge connects.
    return [...super.getNeededAddresses(), { address: '192.168.1.49/30', failure }];
  }

  override setRequiredControllers(): void {
    super.setRequiredControllers();
    const reserve = { ctrlEmergencyCapacityReserve0: this.emergencyReserve.isEnabled };
    // Goes in front of the entries that super has just assigned. Called the other way round, super
    // would overwrite the list and the reserve would be lost.
    this.requiredControllerIds.unshift(...controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, reserve));
  }

  override getAdditionalEmergencyReserveFields(fields: FormlyFieldConfig[]): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.COUPLER_TITLE');
    const options = [Coupler.WAGO, Coupler.WEIDMUELLER].map(value => ({
      value,
      label: this.translate.instant(COUPLERS[value].label),
      url: COUPLERS[value].imageUrl,
    }));
    const coupler = { key: 'coupler', type: 'radio', wrappers: ['formly-field-radio-with-image'] };
    // Appends the choice to a copy of the given fields. Required, so the form isn't valid without
    // a coupler.
    return [...fields, { ...coupler, defaultValue: this.emergencyReserve.coupler, props: { label, options, required: true } }];
  }

  protected override getOwnProtocolItems(): SetupProtocol['items'] {
    const { isEnabled, value } = this.emergencyReserve;
    const name = 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.EMERGENCY_RESERVE';
    // Both rows carry the same name: the first says yes or no, the second gives the level. An
    // enabled reserve of 20 yields "yes" and 20 with the percent symbol; a disabled one passes
    // false in place of the second row.
    const rows = toRows(this, [name, yesOrNo(isEnabled, this.translate), { symbol: '?' }], isEnabled && [name, value, { symbol: '[%]' }]);
    return toItems(Category.EMERGENCY_RESERVE, rows);
  }
}
