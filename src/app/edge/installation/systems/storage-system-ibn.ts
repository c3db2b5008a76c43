import { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { type SetupProtocol, SubmitSetupProtocolRequest } from '@shared/jsonrpc/commissioning';
import type { Service } from '@shared/service/service';
import type { Translate } from '@shared/type/translate';
import { AbstractIbn } from '../abstract-ibn';
import { type Answers, type FeedInLimitation, isAbroad, type SummaryTable, type TowerCounts } from '../answers';
import type { SystemApp } from '../configuration/app-center-util';
import type { ComponentConfigurator } from '../configuration/component-configurator';
import type { ConfigurationObject } from '../configuration/configuration-object';
import { FeedInType, type SystemId, View } from '../enums';
import { addProtocolSerialNumbers, getCommonProtocolItems } from '../protocol';
import { type Battery, partsOf, toCountField, toSerialNumberField } from './battery';
import { ratingFields } from './common-fields';
import { readChannels } from './read-channels';
import type { SystemFacts } from './system-facts';

const COUNT_CHANNELS = { towers: 'battery0/NumberOfTowers', modules: 'battery0/NumberOfModulesPerTower' };
const COUNT_TIMEOUT_MS = 5000;

/** Only there may the grid operator dim a system, and are there two grid codes. */
const GERMAN_VIEWS = [View.ConfigurationEssLimiter14aComponent, View.ConfigurationGridSetting];

/** The serial numbers of one tower or string. */
export interface SerialNumberForm {
  header: string;
  formTower: FormGroup;
  fieldSettings: FormlyFieldConfig[];
  model: Record<string, string>;
}

/** The commissioning of a certain system: its facts, the answers, and what follows from both. */
export abstract class StorageSystemIbn<Facts extends SystemFacts = SystemFacts> extends AbstractIbn {
  abstract override readonly answers: Answers;
  setupProtocolId?: string;

  constructor(
    readonly systemId: SystemId,
    readonly facts: Facts,
    views: readonly View[],
    translate: Translate,
  ) {
    super(views, translate);
  }

  protected abstract get battery(): Battery;

  abstract getSystemVariantFields(): FormlyFieldConfig[];
  /** Also leaves a maximum in `feedInLimitation`: the answered one, else a proposal. */
  abstract getFeedInLimitFields(): FormlyFieldConfig[];
  abstract addSystemSpecificFields(tables: SummaryTable[]): void;
  abstract setRequiredControllers(): void;
  /** What a configuration with these answers would write onto the site, whatever the language. */
  abstract getSiteSettings(answers: Answers): SystemApp | ConfigurationObject[];
  abstract getComponentConfigurator(
    edge: Edge,
    config: EdgeConfig,
    websocket: Websocket,
    service: Pick<Service, 'toast'>,
  ): Promise<ComponentConfigurator>;
  /** What the protocol tells of this system after the items that all have. */
  protected abstract getOwnProtocolItems(): SetupProtocol['items'];

  /** While the installer can say whether the system may be dimmed, the answer stays. */
  override removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    const isLimiterAsked = () => this.views.includes(View.ConfigurationEssLimiter14aComponent);
    const wasAsked = isLimiterAsked();
    super.removeOrAddView(edge);
    if (isLimiterAsked() !== wasAsked) {
      this.answers.isController14aActivated = !wasAsked;
    }
  }

  protected override isAsked(view: View, edge: Pick<Edge, 'isVersionAtLeast'> | null): boolean {
    return super.isAsked(view, edge) && !(GERMAN_VIEWS.includes(view) && isAbroad(this.answers));
  }

  getLineSideMeterFuseFields(): FormlyFieldConfig[] {
    return ratingFields(this.translate);
  }

  getAdditionalEmergencyReserveFields(fields: FormlyFieldConfig[]): FormlyFieldConfig[] {
    return fields;
  }

  protected proposeMaximumFeedIn(proposal: number): void {
    const { feedInLimitation } = this.answers;
    const { feedInType, maximumFeedInPower, proposedMaximum } = feedInLimitation;
    const isAnswered = feedInType === FeedInType.DYNAMIC_LIMITATION && maximumFeedInPower !== proposedMaximum;
    feedInLimitation.maximumFeedInPower = (isAnswered ? maximumFeedInPower : null) ?? proposal;
    feedInLimitation.proposedMaximum = proposal;
  }

  /** Takes the answers of the feed-in step over. */
  setFeedInLimitFields(answers: FeedInLimitation): void {
    Object.assign(this.answers.feedInLimitation, answers);
  }

  /** Never fails: what the site doesn't tell in time is as it was told before, or has a default. */
  async getPreSettingInformationFromEdge(
    edge: Edge,
    websocket: Websocket,
    before: TowerCounts = { numberOfTowers: this.battery.towers.min ?? 1, numberOfModulesPerTower: this.facts.defaultNumberOfModules },
  ): Promise<TowerCounts> {
    // A register that was never written says 65535.
    const isCount = (value: unknown) => Number(value) > 0 && Number(value) < 100;
    const told = await readChannels(edge, websocket, COUNT_CHANNELS, COUNT_TIMEOUT_MS, isCount);
    const [towers, modules] = [told['towers'], told['modules']].map(count => Number.parseInt(count));
    return towers > 0 && modules > 0 ? { numberOfTowers: towers, numberOfModulesPerTower: modules } : before;
  }

  /** `told` is what the site says of itself. */
  getPreSettingsFields(
    numberOfModulesPerTower: number,
    numberOfTowers: number,
    told: TowerCounts = { numberOfTowers, numberOfModulesPerTower },
  ): FormlyFieldConfig[] {
    const { towers, modules } = this.battery;
    return [
      toCountField('numberOfTowers', towers, numberOfTowers, told.numberOfTowers),
      toCountField('numberOfModulesPerTower', modules, numberOfModulesPerTower, told.numberOfModulesPerTower),
    ];
  }

  /** Never fails: what the site doesn't tell in time is missing. */
  async getSerialNumbersFromEdge(tower: number, edge: Edge, websocket: Websocket, modules: number): Promise<Record<string, string>> {
    const { battery } = this;
    const parts = partsOf(battery, tower, modules, this.translate);
    const channels = Object.fromEntries(parts.flatMap(({ key, channel }) => (channel ? [[key, channel]] : [])));
    const told = await readChannels(edge, websocket, channels, battery.timeoutMs);
    return Object.fromEntries(parts.filter(({ key }) => key in told).map(({ key, begin }) => [key, told[key].slice(begin)]));
  }

  getSerialNumberFields(tower: number, modules: number): FormlyFieldConfig[] {
    return partsOf(this.battery, tower, modules, this.translate).map(toSerialNumberField);
  }

  fillSerialNumberForms(numberOfTowers: number, modules: number, models: Record<string, string>[]): SerialNumberForm[] {
    this.answers.numberOfModulesPerTower = modules;
    return models.map((model, tower) => ({
      header: this.battery.title(tower, numberOfTowers),
      formTower: new FormGroup({}),
      fieldSettings: this.getSerialNumberFields(tower, modules),
      model,
    }));
  }

  /** Submits the protocol and gives its id. */
  async getProtocol(edge: Edge, websocket: Websocket): Promise<string> {
    const { answers, battery, translate } = this;
    const { numberOfModulesPerTower: modules, serialNumbers } = answers;
    const protocol = getCommonProtocolItems(answers, edge.id, translate);
    protocol.items.push(...this.getOwnProtocolItems());
    const counts = { firstTower: modules + battery.fixedParts(0).length, furtherTowers: modules + battery.fixedParts(1).length };
    addProtocolSerialNumbers(protocol, serialNumbers.modules, counts, battery.lotCategory, translate);
    const { result } = await websocket.sendRequest(SubmitSetupProtocolRequest.translateFrom(protocol, translate));
    return result.setupProtocolId;
  }
}
