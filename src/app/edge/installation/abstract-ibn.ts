import type { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Service } from '@shared/service/service';
import type { Websocket } from '@shared/connection/websocket';
import { Country } from '@shared/type/country';
import type { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import {
  type Checklist,
  type DcPv,
  type EmergencyReserve,
  type EnergyFlowMeter,
  type FeedInLimitation,
  type LineSideMeterFuse,
  type Mppt,
  OTHER_RATING,
  type Person,
  type SerialNumber,
  type SiteLocation,
  type SummaryRow,
  type SummaryTable,
  type TowerCounts,
} from './answers';
import type { ComponentConfigurator } from './configuration/component-configurator';
import {
  type BatteryTarget,
  FeedInType,
  type GridSetting,
  type ModbusBridgeType,
  type SystemId,
  type SystemType,
  View,
  WebLinks,
} from './enums';
import { numberField, shownWhile } from './fields';
import { commonProtocol, toLots, yesOrNo } from './protocol';
import { store } from './store';
import type { Option } from './tables';

/** Whether the client puts a controller into the scheduler even where the site's app manager could. */
export enum SchedulerIdBehaviour {
  MANAGED_BY_APP_MANAGER,
  ALWAYS_INCLUDE,
}

/** The serial numbers of one tower or string. */
export interface SerialNumberForm {
  header: string;
  formTower: FormGroup;
  fieldSettings: FormlyFieldConfig[];
  model: Record<string, string>;
}

/** What comes back after a reload: all that the installer has answered. Everything else is a fact of the model. */
const ANSWERS = [
  'views',
  'showViewCount',
  'avu',
  'installer',
  'customer',
  'location',
  'isController14aActivated',
  'emergencyReserve',
  'energyFlowMeter',
  'lineSideMeterFuse',
  'modbusBridgeType',
  'mppt',
  'pv',
  'batteryInverter',
  'feedInLimitation',
  'gridSetting',
  'requiredControllerIds',
  'serialNumbers',
  'numberOfModulesPerTower',
  'checklist',
  'batteryStartStopTarget',
  'draft',
] as const satisfies readonly (keyof AbstractIbn)[];

const UPDATES_ITSELF_SINCE = '2021.19.1';
const RATINGS = [25, 32, 35, 40, 50, 63, 80, 100, 120];

/**
 * One commissioning ("Inbetriebnahme"): it collects the answers of the steps, and tells them all that differs from system to system.
 * It is stored as JSON after every step, so it holds nothing secret.
 */
export abstract class AbstractIbn {
  static readonly COUNTRY_PARTNER_ZIP_CODE_REGEX = '^((\\d{5}(-\\d{4})?)|([1-9]\\d{3}\\s?[A-Z]{2})|(\\d{3}\\s?\\d{2})|(\\d{4}))$';

  // The facts of the model.
  abstract readonly systemId: SystemId;
  systemType?: SystemType;
  /** In watts. */
  maxFeedInLimit = 29999;
  /** Milliseconds between the configuration and its function test. */
  WAIT_FOR_BATTERY_SERIAL_NUMBERS = 120_000;
  /** The installer reads a note on the battery before leaving the configuration. */
  showNote = false;
  showRundSteuerManual = false;
  gtcAndWarrantyLinks = { gtcLink: WebLinks.GTC_LINK, warrantyLink: WebLinks.WARRANTY_LINK_BRANA };
  maxNumberOfPvStrings = 0;
  /** Zero where each string has a tracker of its own. */
  maxNumberOfMppt = 0;
  defaultNumberOfModules = 0;
  defaultEnergyFlowMeter?: GridMeterCategory;

  // The answers.
  /** Until the model is certain, nobody knows how many steps there will be. */
  showViewCount = false;
  avu?: { isIncluded: boolean; serialNumber?: string };
  installer?: Person;
  customer?: Person;
  location?: SiteLocation;
  isController14aActivated = true;
  emergencyReserve?: EmergencyReserve;
  energyFlowMeter?: EnergyFlowMeter;
  lineSideMeterFuse: LineSideMeterFuse = { category: Category.LINE_SIDE_METER_FUSE_BRANA };
  modbusBridgeType?: ModbusBridgeType;
  mppt: Mppt = {};
  pv?: { dc: DcPv[] };
  batteryInverter?: { shadowManagementDisabled: boolean };
  feedInLimitation: FeedInLimitation = { feedInType: FeedInType.NO_LIMITATION, maximumFeedInPower: 0 };
  gridSetting: GridSetting | null = null;
  requiredControllerIds: { componentId: string; behaviour: SchedulerIdBehaviour }[] = [];
  serialNumbers: { modules: SerialNumber[] } = { modules: [] };
  numberOfModulesPerTower?: number;
  checklist: Checklist = {};
  batteryStartStopTarget?: BatteryTarget;
  /** What the step on screen holds and a new visit would not show. It outlives a reload and a lost connection, but not the step. */
  draft?: object;
  setupProtocolId?: string;

  views: View[];

  constructor(
    views: readonly View[],
    readonly translate: Translate,
  ) {
    this.views = [...views];
  }

  abstract getSystemVariantFields(): FormlyFieldConfig[];
  /** Also leaves the maximum that it proposes in `feedInLimitation`. */
  abstract getFeedInLimitFields(): FormlyFieldConfig[];
  abstract addSystemSpecificFields(tables: SummaryTable[]): void;
  abstract setRequiredControllers(): void;
  abstract getComponentConfigurator(
    edge: Edge,
    config: EdgeConfig,
    websocket: Websocket,
    service: Pick<Service, 'toast'>,
  ): Promise<ComponentConfigurator>;
  /** Never fails: what the site doesn't tell in time has a default. */
  abstract getPreSettingInformationFromEdge(edge: Edge, websocket: Websocket): Promise<TowerCounts>;
  abstract getPreSettingsFields(numberOfModulesPerTower: number, numberOfTowers: number): FormlyFieldConfig[];
  /** Never fails: what the site doesn't tell in time is missing. */
  abstract getSerialNumbersFromEdge(
    tower: number,
    edge: Edge,
    websocket: Websocket,
    numberOfModulesPerTower: number,
  ): Promise<Record<string, string>>;
  abstract getSerialNumberFields(tower: number, numberOfModulesPerTower: number): FormlyFieldConfig[];
  abstract fillSerialNumberForms(
    numberOfTowers: number,
    numberOfModulesPerTower: number,
    models: Record<string, string>[],
  ): SerialNumberForm[];
  /** Submits the protocol and gives its id. */
  abstract getProtocol(edge: Edge, websocket: Websocket): Promise<string>;

  // Only a model whose list holds the step that asks has these.
  getSubSystemFields?(): FormlyFieldConfig[];
  getAdditionalEmergencyReserveFields?(fields: FormlyFieldConfig[]): FormlyFieldConfig[];
  getEnergyFlowMeterFields?(): Option<GridMeterCategory>[];
  getMpptLabel?(mppt: number, pv: number): string;
  getImageUrl?(mppt: number): string;
  /** Takes the answers of the feed-in step over. */
  setFeedInLimitFields?(answers: FeedInLimitation): void;
  /** Takes back, after a reload, what a model keeps beside the answers. */
  setNonAbstractFields?(stored: Partial<this>): void;

  /** The inputs of the inverter that the installer describes one by one, counted from 1. */
  get inputs(): number[] {
    return Array.from({ length: this.maxNumberOfMppt || this.maxNumberOfPvStrings }, (_, index) => index + 1);
  }

  /** Where the system stands; unknown until the location has been answered. */
  get country(): Country | undefined {
    return (this.location?.isEqualToCustomerData ? this.customer : this.location)?.country;
  }

  /** A site counts as German until it is known not to be. */
  protected get isAbroad(): boolean {
    return this.country != null && this.country !== Country.GERMANY;
  }

  restore(stored: Partial<this>): void {
    Object.assign(this, Object.fromEntries(ANSWERS.filter(name => stored[name] != null).map(name => [name, stored[name]])));
    this.setNonAbstractFields?.(stored);
  }

  getEmsType(): string | null {
    const emsType = store.read('emsType');
    return emsType === 'null' ? null : emsType;
  }

  /** Fits the list of steps to the site, before every change of step. */
  removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    if (edge && !edge.isVersionAtLeast(UPDATES_ITSELF_SINCE)) {
      this.removeView(View.PreInstallationUpdate);
    }
  }

  /** Only in Germany may the grid operator dim a system. While the step stays, so does the installer's answer. */
  protected removeOrAddEssLimiter14aView(): void {
    if (this.keepViewInGermany(View.ConfigurationEssLimiter14aComponent, View.ProtocolSystem)) {
      this.isController14aActivated = !this.isAbroad;
    }
  }

  /** Takes a step out abroad, and puts it back after `before` in Germany. True when that changed the list. */
  protected keepViewInGermany(view: View, before: View): boolean {
    if (this.views.includes(view) !== this.isAbroad) {
      return false;
    }
    if (this.isAbroad) {
      this.removeView(view);
    } else {
      this.views.splice(this.views.indexOf(before) + 1, 0, view);
    }
    return true;
  }

  private removeView(view: View): void {
    this.views = this.views.filter(other => other !== view);
  }

  getLineSideMeterFuseFields(): FormlyFieldConfig[] {
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE.${name}`);
    const options = [...RATINGS.map(value => ({ value, label: `${value} A` })), { value: OTHER_RATING, label: text('OTHER') }];
    return [
      {
        key: 'fixedValue',
        type: 'select',
        props: { label: text('VALUE'), description: text('FIXED_VALUE_DESCRIPTION'), options, required: true },
      },
      shownWhile<LineSideMeterFuse>(
        fuse => fuse.fixedValue === OTHER_RATING,
        numberField('otherValue', { label: text('OTHER_VALUE'), min: 0, required: true }, 'onlyPositiveInteger'),
      ),
    ];
  }

  protected getCommonFeedInLimitsFields(totalPvPower: number, options: Option<FeedInType>[]): FormlyFieldConfig[] {
    const text = (name: string) => this.translate.instant(`INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT.${name}`);
    const maximum = numberField('maximumFeedInPower', {
      label: text('MAXIMUM_FEED_IN_VALUE'),
      description: text('MAXIMUM_VALUE_DESCRIPTION'),
      min: 0,
      max: this.maxFeedInLimit,
      required: true,
    });
    return [
      { key: 'feedInType', type: 'select', props: { label: text('CHOOSE'), placeholder: text('PLACE_HOLDER'), options, required: true } },
      shownWhile<FeedInLimitation>(({ feedInType }) => feedInType === FeedInType.DYNAMIC_LIMITATION, {
        ...maximum,
        defaultValue: totalPvPower,
      }),
    ];
  }

  /** The rows of the summary's table "Battery". */
  protected addCustomBatteryData(): SummaryRow[] {
    const { emergencyReserve: reserve, translate } = this;
    const text = (name: string) => translate.instant(`INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.${name}`);
    return [
      ...(reserve ? [{ label: text('IS_ACTIVATED'), value: yesOrNo(reserve.isEnabled, translate) }] : []),
      ...(reserve?.isEnabled ? [{ label: text('EMERGENCY_RESERVE_VALUE'), value: reserve.value }] : []),
      { label: translate.instant('Index.TYPE'), value: this.systemType },
    ];
  }

  protected getCommonProtocolItems(edge: Pick<Edge, 'id'>): SetupProtocol {
    return commonProtocol(this, edge.id);
  }

  /** Beside its modules a tower has fixed parts with serial numbers, and the first one has more of them. */
  protected addProtocolSerialNumbers(
    protocol: SetupProtocol,
    modulesPerTower: number,
    partsOfFirstTower: number,
    partsOfFurtherTowers: number,
    categoryKey: string,
  ): void {
    const counts = { firstTower: modulesPerTower + partsOfFirstTower, furtherTowers: modulesPerTower + partsOfFurtherTowers };
    protocol.lots = toLots(this.serialNumbers.modules, counts, categoryKey, this.translate);
  }
}
