/*
 * Each class hands its system id to ComponentMaxilIbn, whose constructor looks up the matching
 * facts, and two of them then adjust the answers created there. The system with emergency power
 * also extends the inherited addresses and controllers through super, offers a choice of coupler
 * and adds the reserve to the protocol. Its coupler and the reserve's on/off state live in
 * answers.emergencyReserve.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { SchedulerIdBehaviour } from '../../answers';
import { SystemId } from '../../enums';
import { Coupler, toImageUrl, toLabelString } from '../../coupler';
import { controllers } from '../controllers';
import { reserveRows, toItems } from '../report';
import { ComponentMaxilIbn, type NeededAddress } from './component-maxil-ibn';

export class Maxil30AnschlussIbn extends ComponentMaxilIbn {
  constructor(translate: Translate) {
    super(SystemId.MAXIL_30_ANSCHLUSS, translate);
  }
}

export class Maxil50Balancing extends ComponentMaxilIbn {
  constructor(translate: Translate) {
    super(SystemId.MAXIL_50_BALANCING, translate);
    this.answers.showViewCount = true;
  }
}

/** The one with emergency power, for which it needs a field-bus coupler. */
export class Maxil30NetztrennIbn extends ComponentMaxilIbn {
  constructor(translate: Translate) {
    super(SystemId.MAXIL_30_NETZTRENNSTELLE, translate);
    // Possible only after super, which creates the answers. The radio field below takes this value
    // as its default.
    this.answers.emergencyReserve.coupler = Coupler.WAGO;
  }

  protected override getNeededAddresses(): NeededAddress[] {
    const failure = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.IP_ADDRESS_WARNING');
    return [...super.getNeededAddresses(), { address: '192.168.1.49/30', failure }];
  }

  override setRequiredControllers(): void {
    super.setRequiredControllers();
    const reserve = { ctrlEmergencyCapacityReserve0: this.answers.emergencyReserve.isEnabled };
    // Super must run first, since it replaces the whole list and would discard an entry added
    // earlier. Unshift puts the reserve ahead of the limiter and balancing.
    this.answers.requiredControllerIds.unshift(...controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, reserve));
  }

  override getAdditionalEmergencyReserveFields(fields: FormlyFieldConfig[]): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.COUPLER_TITLE');
    const options = [Coupler.WAGO, Coupler.WEIDMUELLER].map(value => ({
      value,
      label: toLabelString(value, this.translate),
      url: toImageUrl(value),
    }));
    const coupler = { key: 'coupler', type: 'radio', wrappers: ['formly-field-radio-with-image'] };
    // Returns a new array and leaves the caller's untouched. The default is read when the fields
    // are built, so a coupler stored earlier is preselected again.
    return [...fields, { ...coupler, defaultValue: this.answers.emergencyReserve.coupler, props: { label, options, required: true } }];
  }

  protected override getOwnProtocolItems(): SetupProtocol['items'] {
    return toItems(Category.EMERGENCY_RESERVE, reserveRows(this));
  }
}
