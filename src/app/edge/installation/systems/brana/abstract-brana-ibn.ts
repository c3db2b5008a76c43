/*
 * Joins the facts of one home storage model with the installer's answers, and derives from the two
 * the form fields, the summary, the protocol items and the settings of the site's app. The
 * constructor looks the facts up by id, and the first answers are filled from them.
 * getComponentConfigurator finally turns the answers into one app with its properties, so it has
 * to come after the questions.
 */
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { AppProperties } from '@shared/jsonrpc/app-manager';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import { type BranaAnswers, type DcPv, type FeedInLimitation, firstAnswers, SchedulerIdBehaviour, type SummaryTable } from '../../answers';
import { AppCenterUtil, type SystemApp } from '../../configuration/app-center-util';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { isCoreComponent } from '../../configuration/configuration-object';
import { FeedInSetting, FeedInType } from '../../enums';
import { type Option, optionsOf, picture } from '../../tables';
import type { Battery } from '../battery';
import { getCommonFeedInLimitsFields } from '../common-fields';
import { controllers } from '../controllers';
import { StorageSystemIbn } from '../storage-system-ibn';
import { offeredWith } from '../system-facts';
import { commonBranaProperties, inputProperties } from './brana-app';
import { branaBattery } from './brana-battery';
import { type BranaFacts, branaViews, inputsOf } from './brana-facts';
import { inverterFields } from './brana-fields';
import { branaProtocolItems, branaTables, meterLabel } from './brana-report';
import { type BranaId, BRANAS } from './branas';

const FEED_IN_TYPES = [FeedInType.DYNAMIC_LIMITATION, FeedInType.EXTERNAL_LIMITATION, FeedInType.NO_LIMITATION];

/** A storage system for homes. One app of the site's app manager sets it up. */
export abstract class AbstractBranaIbn extends StorageSystemIbn<BranaFacts> {
  /**
   * Field initialisers of a subclass run after super has returned, so facts is there already. This
   * one has to stay above answers, which reads it for mppt.
   */
  readonly inputs = inputsOf(this.facts);
  /**
   * Defaults that depend on the model come from its facts. Without pictures each input starts as
   * true in mppt, with pictures as false: inputs 1 and 2 without pictures give mppt1 and mppt2,
   * both true.
   */
  override readonly answers: BranaAnswers = {
    ...firstAnswers(),
    emergencyReserve: { isEnabled: true, minValue: 5, value: 20, isReserveSocEnabled: false },
    lineSideMeterFuse: { category: Category.LINE_SIDE_METER_FUSE_BRANA },
    feedInLimitation: {
      feedInType: FeedInType.NO_LIMITATION,
      maximumFeedInPower: 0,
      naProtection: false,
      feedInSetting: FeedInSetting.QuEnableCurve,
      fixedPowerFactor: FeedInSetting.Undefined,
      isManualProperlyFollowedAndRead: false,
    },
    energyFlowMeter: { meter: this.facts.defaultEnergyFlowMeter },
    mppt: Object.fromEntries(this.inputs.map(input => [`mppt${input}`, !this.facts.pictures])),
    pv: { dc: [] },
    batteryInverter: { shadowManagementDisabled: false },
    numberOfModulesPerTower: this.facts.defaultNumberOfModules,
  };

  constructor(systemId: BranaId, translate: Translate) {
    super(systemId, BRANAS[systemId], branaViews(BRANAS[systemId]), translate);
  }

  protected get battery(): Battery {
    return branaBattery(this.facts, this.translate);
  }

  getSystemVariantFields(): FormlyFieldConfig[] {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_SYSTEM.PRODUCT_NAME');
    const options = optionsOf(offeredWith(this.getEmsType(), BRANAS));
    return [{ key: 'system', type: 'radio', props: { label, options, required: true } }];
  }

  getEnergyFlowMeterFields(): Option<GridMeterCategory>[] {
    return this.facts.meters.map(value => ({ value, label: meterLabel(this, value) }));
  }

  getMpptLabel(input: number): string {
    return this.facts.inputStyle.label(input, this.translate);
  }

  getImageUrl(input: number): string {
    return picture(`${this.facts.pictures}-mppt-${input}`);
  }

  /**
   * The PV inputs have to be answered before, since the proposal is their installed power, capped
   * at the model's limit; without inputs it is 0.
   */
  getFeedInLimitFields(): FormlyFieldConfig[] {
    const { answers, facts, translate } = this;
    // Connected ports count double. A selected input of 5000 with connected ports and one of 3000
    // without give 13000; under a limit of 10000 the proposal is 10000. An input that isn't
    // selected counts 0, whatever value it still holds.
    const powerOf = ({ isSelected, value, portsConnected }: DcPv) => (isSelected ? Number(value ?? 0) * (portsConnected ? 2 : 1) : 0);
    const installed = answers.pv.dc.reduce((sum, input) => sum + powerOf(input), 0);
    const proposal = Math.min(installed, facts.maxFeedInLimit);
    this.proposeMaximumFeedIn(proposal);
    // Turns false into undefined and leaves true alone, so an open confirmation looks unanswered
    // rather than answered with no.
    answers.feedInLimitation.isManualProperlyFollowedAndRead ||= undefined;
    return [...getCommonFeedInLimitsFields(proposal, facts.maxFeedInLimit, FEED_IN_TYPES, translate), ...inverterFields(translate)];
  }

  override setFeedInLimitFields(answers: FeedInLimitation): void {
    // The spread comes first so that the two lines after it win: a setting that is missing becomes
    // Undefined, one that is there is kept.
    super.setFeedInLimitFields({
      ...answers,
      feedInSetting: answers.feedInSetting ?? FeedInSetting.Undefined,
      fixedPowerFactor: answers.fixedPowerFactor ?? FeedInSetting.Undefined,
    });
  }

  addSystemSpecificFields(tables: SummaryTable[]): void {
    tables.push(...branaTables(this));
  }

  protected getOwnProtocolItems(): SetupProtocol['items'] {
    return branaProtocolItems(this);
  }

  /**
   * Works on the answers as they are at the call, so it has to run again if the emergency reserve
   * or 14a changes. The other three controllers don't depend on them.
   */
  setRequiredControllers(): void {
    this.answers.requiredControllerIds = controllers(SchedulerIdBehaviour.MANAGED_BY_APP_MANAGER, {
      ctrlEmergencyCapacityReserve0: this.answers.emergencyReserve.isEnabled,
      ctrlEssLimiter14a0: this.answers.isController14aActivated,
      ctrlGridOptimizedCharge0: true,
      ctrlEssSurplusFeedToGrid0: true,
      ctrlBalancing0: true,
    });
  }

  async getComponentConfigurator(edge: Edge, config: EdgeConfig, websocket: Websocket): Promise<ComponentConfigurator> {
    const app = this.getSiteSettings(this.answers);
    // The estimate is awaited before the configurator is built, because its components are what
    // gets added below. The app itself is created or updated in the callback, not here.
    const estimate = await AppCenterUtil.getEstimatedConfig(edge, websocket, app);
    const configurator = new ComponentConfigurator(edge, config, websocket);
    configurator.addInstallAppCallback(() => AppCenterUtil.createOrUpdateApp(edge, websocket, app.appId, app.alias, app.properties));
    for (const object of AppCenterUtil.toConfigurationObjects(edge, estimate)) {
      configurator.add(isCoreComponent(object.componentId) ? { ...object, alias: object.componentId } : object);
    }
    return configurator;
  }

  getSiteSettings(answers: BranaAnswers): SystemApp {
    return { appId: this.facts.appId, alias: this.facts.appAlias, properties: this.getBranaAppProperties(answers) };
  }

  private getBranaAppProperties(answers: BranaAnswers): AppProperties {
    const { additonalBranaProperties, inputStyle } = this.facts;
    // Later spreads win where keys are the same: the model's own properties over the common ones,
    // the inputs over both.
    return {
      ...commonBranaProperties(answers),
      ...additonalBranaProperties(answers),
      ...inputProperties(answers, this.inputs, inputStyle.propertyNames),
    };
  }
}
