import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { AppProperties, EstimatedConfig } from '@shared/jsonrpc/app-manager';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Websocket } from '@shared/connection/websocket';
import type { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import { SchedulerIdBehaviour } from '../../abstract-ibn';
import type { EmergencyReserve, FeedInLimitation, SummaryTable } from '../../answers';
import { AppCenterUtil } from '../../configuration/app-center-util';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { isCoreComponent } from '../../configuration/configuration-object';
import { FeedInSetting, FeedInType, type SystemId } from '../../enums';
import { type Option, optionsOf, picture } from '../../tables';
import type { Battery } from '../battery';
import { controllers, StorageSystemIbn } from '../storage-system-ibn';
import { commonBranaProperties, feedInAndMeterProperties, inputProperties } from './brana-app';
import { branaBattery } from './brana-battery';
import type { BranaFacts } from './brana-facts';
import { inverterFields, variantsFor } from './brana-fields';
import { branaProtocolItems, branaTables, meterLabel } from './brana-report';

/** A storage system for homes. One app of the site's app manager sets it up. */
export abstract class AbstractBranaIbn extends StorageSystemIbn {
  readonly systemId: SystemId;
  override showRundSteuerManual = true;
  override defaultNumberOfModules = 5;
  override emergencyReserve: EmergencyReserve = { isEnabled: true, minValue: 5, value: 20, isReserveSocEnabled: false };
  override feedInLimitation: FeedInLimitation = {
    feedInType: FeedInType.NO_LIMITATION,
    maximumFeedInPower: 0,
    naProtection: false,
    feedInSetting: FeedInSetting.QuEnableCurve,
    fixedPowerFactor: FeedInSetting.Undefined,
    isManualProperlyFollowedAndRead: false,
  };
  /** Asked for once in a commissioning. */
  estimatedConfig?: EstimatedConfig;

  // Not stored with the answers.
  readonly #facts: BranaFacts;

  constructor(facts: BranaFacts, translate: Translate) {
    super(facts.views, translate);
    const isPaired = facts.inputStyle.stringsPerInput > 1;
    this.#facts = facts;
    this.systemId = facts.systemId;
    this.systemType = facts.systemType;
    this.defaultEnergyFlowMeter = facts.standardMeter;
    this.maxNumberOfPvStrings = facts.inputs * facts.inputStyle.stringsPerInput;
    this.maxNumberOfMppt = isPaired ? facts.inputs : 0;
    this.mppt = { ...(isPaired && { connectionCheck: false }), ...Object.fromEntries(this.inputs.map(input => [`mppt${input}`, false])) };
  }

  protected get battery(): Battery {
    return branaBattery(this.#facts, this.translate);
  }

  override removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    super.removeOrAddView(edge);
    this.removeOrAddEssLimiter14aView();
  }

  override setNonAbstractFields({ estimatedConfig }: Partial<this>): void {
    this.estimatedConfig = estimatedConfig;
  }

  getSystemVariantFields(): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.PRODUCT_NAME');
    return [{ key: 'system', type: 'radio', props: { label, options: optionsOf(variantsFor(this.getEmsType())), required: true } }];
  }

  override getEnergyFlowMeterFields(): Option<GridMeterCategory>[] {
    return this.#facts.meters.map(value => ({ value, label: meterLabel(this, value) }));
  }

  override getMpptLabel(input: number): string {
    return this.#facts.inputStyle.label(input, this.translate);
  }

  override getImageUrl(input: number): string {
    return picture(`${this.#facts.pictures}-mppt-${input}`);
  }

  getFeedInLimitFields(): FormlyFieldConfig[] {
    const { feedInLimitation } = this;
    const installed = (this.pv?.dc ?? []).reduce((sum, { isSelected, value }) => sum + (isSelected ? Number(value ?? 0) : 0), 0);
    feedInLimitation.maximumFeedInPower = Math.min(installed, this.maxFeedInLimit);
    feedInLimitation.isManualProperlyFollowedAndRead ||= undefined;
    const options = this.getFeedInOptions(FeedInType.DYNAMIC_LIMITATION, FeedInType.EXTERNAL_LIMITATION, FeedInType.NO_LIMITATION);
    return [...this.getCommonFeedInLimitsFields(feedInLimitation.maximumFeedInPower, options), ...inverterFields(this.translate)];
  }

  override setFeedInLimitFields(answers: FeedInLimitation): void {
    Object.assign(this.feedInLimitation, answers, {
      feedInSetting: answers.feedInSetting ?? FeedInSetting.Undefined,
      fixedPowerFactor: answers.fixedPowerFactor ?? FeedInSetting.Undefined,
    });
  }

  addSystemSpecificFields(tables: SummaryTable[]): void {
    tables.push({ header: Category.BATTERY, rows: this.addCustomBatteryData() }, ...branaTables(this));
  }

  protected getOwnProtocolItems(): SetupProtocol['items'] {
    return branaProtocolItems(this);
  }

  setRequiredControllers(): void {
    this.requiredControllerIds = controllers(SchedulerIdBehaviour.MANAGED_BY_APP_MANAGER, {
      ctrlEmergencyCapacityReserve0: this.emergencyReserve.isEnabled,
      ctrlEssLimiter14a0: this.isController14aActivated,
      ctrlGridOptimizedCharge0: true,
      ctrlEssSurplusFeedToGrid0: true,
      ctrlBalancing0: true,
    });
  }

  async getComponentConfigurator(edge: Edge, config: EdgeConfig, websocket: Websocket): Promise<ComponentConfigurator> {
    const app = { appId: this.#facts.appId, alias: this.#facts.appAlias, properties: this.getBranaAppProperties() };
    this.estimatedConfig ??= await AppCenterUtil.getEstimatedConfig(edge, websocket, app);
    const configurator = new ComponentConfigurator(edge, config, websocket);
    configurator.addInstallAppCallback(() => AppCenterUtil.createOrUpdateApp(edge, websocket, app));
    for (const object of AppCenterUtil.toConfigurationObjects(edge, this.estimatedConfig)) {
      configurator.add(isCoreComponent(object.componentId) ? { ...object, alias: object.componentId } : object);
    }
    return configurator;
  }

  getBranaAppProperties(): AppProperties {
    return { ...commonBranaProperties(this), ...this.additonalBranaProperties(), ...inputProperties(this, this.#facts) };
  }

  protected additonalBranaProperties(): AppProperties {
    return feedInAndMeterProperties(this);
  }
}
