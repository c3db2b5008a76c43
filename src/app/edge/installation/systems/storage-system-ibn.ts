import { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Edge } from '@shared/edge/edge';
import { type SetupProtocol, SubmitSetupProtocolRequest } from '@shared/jsonrpc/commissioning';
import type { Websocket } from '@shared/connection/websocket';
import { AbstractIbn, type SchedulerIdBehaviour, type SerialNumberForm } from '../abstract-ibn';
import type { TowerCounts } from '../answers';
import type { FeedInType } from '../enums';
import type { Option } from '../tables';
import { type Battery, partsOf, toCountField, toSerialNumberField } from './battery';
import { readChannels } from './read-channels';

const COUNT_CHANNELS = { towers: 'battery0/NumberOfTowers', modules: 'battery0/NumberOfModulesPerTower' };
const COUNT_TIMEOUT_MS = 5000;

/** What all product lines do alike: they read and ask for the serial numbers of their battery, and submit a protocol with them. */
export abstract class StorageSystemIbn extends AbstractIbn {
  protected abstract get battery(): Battery;

  /** What the protocol tells of this system after the items that all have. */
  protected abstract getOwnProtocolItems(): SetupProtocol['items'];

  async getPreSettingInformationFromEdge(edge: Edge, websocket: Websocket): Promise<TowerCounts> {
    const told = await readChannels(edge, websocket, COUNT_CHANNELS, COUNT_TIMEOUT_MS);
    const [towers, modules] = [told['towers'], told['modules']].map(count => Number.parseInt(count));
    return towers > 0 && modules > 0
      ? { numberOfTowers: towers, numberOfModulesPerTower: modules }
      : { numberOfTowers: this.battery.towers.min ?? 1, numberOfModulesPerTower: this.defaultNumberOfModules };
  }

  getPreSettingsFields(numberOfModulesPerTower: number, numberOfTowers: number): FormlyFieldConfig[] {
    const { towers, modules } = this.battery;
    return [
      toCountField('numberOfTowers', towers, numberOfTowers),
      toCountField('numberOfModulesPerTower', modules, numberOfModulesPerTower),
    ];
  }

  async getSerialNumbersFromEdge(tower: number, edge: Edge, websocket: Websocket, modules: number): Promise<Record<string, string>> {
    const { battery } = this;
    const parts = partsOf(battery, tower, modules, this.translate);
    const channels = Object.fromEntries(parts.flatMap(({ key, channel }) => (channel ? [[key, channel]] : [])));
    const told = await readChannels(edge, websocket, channels, battery.timeoutMs);
    return Object.fromEntries(parts.filter(({ key }) => key in told).map(({ key, skip }) => [key, told[key].slice(skip)]));
  }

  getSerialNumberFields(tower: number, modules: number): FormlyFieldConfig[] {
    return partsOf(this.battery, tower, modules, this.translate).map(toSerialNumberField);
  }

  fillSerialNumberForms(numberOfTowers: number, modules: number, models: Record<string, string>[]): SerialNumberForm[] {
    this.numberOfModulesPerTower = modules;
    return models.map((model, tower) => ({
      header: this.battery.title(tower, numberOfTowers),
      formTower: new FormGroup({}),
      fieldSettings: this.getSerialNumberFields(tower, modules),
      model,
    }));
  }

  async getProtocol(edge: Edge, websocket: Websocket): Promise<string> {
    const { fixedParts, lotCategory } = this.battery;
    const protocol = this.getCommonProtocolItems(edge);
    protocol.items.push(...this.getOwnProtocolItems());
    const modules = this.numberOfModulesPerTower ?? this.defaultNumberOfModules;
    this.addProtocolSerialNumbers(protocol, modules, fixedParts(0).length, fixedParts(1).length, lotCategory);
    const { result } = await websocket.sendRequest(SubmitSetupProtocolRequest.translateFrom(protocol, this.translate));
    return result.setupProtocolId;
  }

  protected getFeedInOptions(...types: FeedInType[]): Option<FeedInType>[] {
    return types.map(value => ({ value, label: this.translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${value}`) }));
  }
}

/** Those of the controllers that are needed, in the order in which the scheduler runs them. */
export function controllers(behaviour: SchedulerIdBehaviour, isNeeded: Record<string, unknown>): AbstractIbn['requiredControllerIds'] {
  return Object.keys(isNeeded)
    .filter(componentId => isNeeded[componentId])
    .map(componentId => ({ componentId, behaviour }));
}
