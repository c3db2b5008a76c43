/*
 * Turns the installer's answers into the components of a site, taking the list from the system's
 * facts. Building a configurator has two steps: the needed addresses are requested, then the
 * settings go in one by one with their aliases translated. Both steps read the same answers, so
 * these must be filled in beforehand. Subclasses add addresses and controllers by overriding the
 * methods here and calling super.
 */
import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { Service } from '@shared/service/service';
import type { Translate } from '@shared/type/translate';
import { type ComponentMaxilAnswers, SchedulerIdBehaviour } from '../../answers';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { ModbusBridgeType } from '../../enums';
import { IbnUtils } from '../../ibn-utils';
import { controllers } from '../controllers';
import { AbstractMaxilIbn, firstMaxilAnswers } from './abstract-maxil-ibn';
import { isBatteryOnNetwork, isFeedInLimited } from './maxil-devices';
import { COMPONENT_MAXILS, type ComponentMaxilFacts } from './maxils';

/** The site's socket at which the devices of the system hang. */
const DEVICE_INTERFACE = 'eth1';

/** An address that the site needs to reach a device, and what the installer is told when it can't be added. */
export interface NeededAddress {
  readonly address: string;
  readonly failure: string;
}

/** A Maxil without an app: the client creates each of its components. */
export abstract class ComponentMaxilIbn extends AbstractMaxilIbn<ComponentMaxilFacts> {
  /**
   * Facts go to the base constructor, which has finished before this initialiser runs. The bridge
   * type stands after the spread, so it wins over a first answer of the same name.
   */
  override readonly answers: ComponentMaxilAnswers = {
    ...firstMaxilAnswers(this.facts),
    modbusBridgeType: ModbusBridgeType.TCP_IP,
  };

  constructor(systemId: keyof typeof COMPONENT_MAXILS, translate: Translate) {
    super(systemId, COMPONENT_MAXILS[systemId], translate);
  }

  protected getNeededAddresses(): NeededAddress[] {
    const system = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.BATTERY');
    const failure = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.IP_ADDRESS_ERROR', { system });
    return isBatteryOnNetwork(this.answers) ? [{ address: '192.168.0.9/24', failure }] : [];
  }

  setRequiredControllers(): void {
    // Assigns a new list, so a repeated call doesn't pile up entries. The limiter hangs on the
    // same condition that decides whether its component is created.
    this.answers.requiredControllerIds = controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, {
      ctrlGridOptimizedCharge0: isFeedInLimited(this.answers),
      ctrlBalancing0: true,
    });
  }

  getSiteSettings(answers: ComponentMaxilAnswers): ConfigurationObject[] {
    return this.facts.components(answers);
  }

  async getComponentConfigurator(
    edge: Edge,
    config: EdgeConfig,
    websocket: Websocket,
    service: Pick<Service, 'toast'>,
  ): Promise<ComponentConfigurator> {
    for (const { address, failure } of this.getNeededAddresses()) {
      // Not awaited: the configurator is returned without knowing the outcome, and an address that
      // can't be added leads to a message, not to an abort.
      void IbnUtils.addIpAddress(DEVICE_INTERFACE, address, edge, websocket).then(isAdded => {
        if (!isAdded) {
          void service.toast(failure, 'danger');
        }
      });
    }
    const configurator = new ComponentConfigurator(edge, config, websocket);
    for (const object of this.getSiteSettings(this.answers)) {
      // Copies the object instead of writing to it, because some settings are constants shared
      // between calls. Overwriting their alias would leave a translated text where the next call
      // expects a key.
      configurator.add({ ...object, alias: this.translate.instant(object.alias) });
    }
    return configurator;
  }
}
