import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { Service } from '@shared/service/service';
import type { Websocket } from '@shared/connection/websocket';
import { SchedulerIdBehaviour } from '../../abstract-ibn';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { View } from '../../enums';
import { IbnUtils } from '../../ibn-utils';
import { controllers } from '../storage-system-ibn';
import { AbstractMaxilIbn } from './abstract-maxil-ibn';
import { isBatteryOnNetwork, isFeedInLimited } from './maxil-components';

/** The site's socket at which the devices of the system hang. */
const DEVICE_INTERFACE = 'eth1';

/** An address that the site needs to reach a device, and what the installer is told when it can't be added. */
export interface NeededAddress {
  readonly address: string;
  readonly failure: string;
}

/** The steps of the largest of these models. The others leave some out. */
export function viewsWithout(...omitted: View[]): View[] {
  return [
    View.PreInstallation,
    View.PreInstallationUpdate,
    View.ConfigurationSystem,
    View.ConfigurationSubSystem,
    View.ConfigurationSystemVariant,
    View.ProtocolInstaller,
    View.ProtocolCustomer,
    View.ProtocolSystem,
    View.ConfigurationEmergencyReserve,
    View.ConfigurationLineSideMeterFuse,
    View.ConfigurationMaxilModbuBridge,
    View.ProtocolFeedInLimitation,
    View.ConfigurationSummary,
    View.ConfigurationExecute,
    View.ProtocolSerialNumbers,
    View.Completion,
  ].filter(view => !omitted.includes(view));
}

/** A Maxil without an app: the client creates each of its components. */
export abstract class ComponentMaxilIbn extends AbstractMaxilIbn {
  protected abstract getComponents(): ConfigurationObject[];

  protected getNeededAddresses(): NeededAddress[] {
    const system = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.BATTERY');
    const failure = this.translate.instant('INSTALLATION.CONFIGURATION_EXECUTE.IP_ADDRESS_ERROR', { system });
    return isBatteryOnNetwork(this) ? [{ address: '192.168.0.9/24', failure }] : [];
  }

  setRequiredControllers(): void {
    this.requiredControllerIds = controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, {
      ctrlGridOptimizedCharge0: isFeedInLimited(this),
      ctrlBalancing0: true,
    });
  }

  async getComponentConfigurator(
    edge: Edge,
    config: EdgeConfig,
    websocket: Websocket,
    service: Pick<Service, 'toast'>,
  ): Promise<ComponentConfigurator> {
    for (const { address, failure } of this.getNeededAddresses()) {
      void IbnUtils.addIpAddress(DEVICE_INTERFACE, address, edge, websocket).then(isAdded => {
        if (!isAdded) {
          void service.toast(failure, 'danger');
        }
      });
    }
    const configurator = new ComponentConfigurator(edge, config, websocket);
    configurator.add(...this.getComponents());
    return configurator;
  }
}
