import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { AppProperties } from '@shared/jsonrpc/app-manager';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Websocket } from '@shared/connection/websocket';
import type { Translate } from '@shared/type/translate';
import { SchedulerIdBehaviour } from '../../abstract-ibn';
import type { Checklist, SummaryRow, SummaryTable } from '../../answers';
import { AppCenterUtil } from '../../configuration/app-center-util';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { BatteryTarget, FeedInType, SystemId, View } from '../../enums';
import { getSafetyCountry, GridMeter } from '../../tables';
import type { Battery } from '../battery';
import { limiterRow, toItems, toRows } from '../report';
import { controllers } from '../storage-system-ibn';
import { AbstractMaxilIbn } from './abstract-maxil-ibn';
import { maxil92Battery } from './maxil-batteries';
import { isFeedInLimited } from './maxil-components';

const VIEWS = [
  View.PreInstallation,
  View.PreInstallationUpdate,
  View.ConfigurationSystem,
  View.ConfigurationSubSystem,
  View.ProtocolInstaller,
  View.ProtocolCustomer,
  View.ProtocolSystem,
  View.ConfigurationEssLimiter14aComponent,
  View.ConfigurationLineSideMeterFuse,
  View.ProtocolFeedInLimitation,
  View.ConfigurationGridSetting,
  View.ConfigurationSummary,
  View.ConfigurationExecute,
  View.ProtocolSerialNumbers,
  View.ProtocolChecklist,
  View.Completion,
];

/**
 * An app sets it up, twice: first with a battery that is told to start, so that the installer can set up the inverter by hand,
 * and after that for good. It also stands for the whole line until the installer has chosen a Maxil.
 */
export class Maxil92Ibn extends AbstractMaxilIbn {
  readonly systemId = SystemId.MAXIL_92;
  override WAIT_FOR_BATTERY_SERIAL_NUMBERS = 8 * 60_000;
  override showViewCount = true;
  override showNote = true;
  override defaultNumberOfModules = 15;
  override maxFeedInLimit = 6_000_000;
  override batteryStartStopTarget = BatteryTarget.START;
  override checklist: Checklist = {
    connectInverter: false,
    ipAddress: Array(3).fill(false),
    enterPassword: false,
    startConfiguration: false,
    multiStepField: Array(8).fill(false),
    minVoltage: false,
    powerControl: false,
  };

  protected override readonly meterTypes = [GridMeter.KDK];
  protected override readonly feedInTypes = [FeedInType.DYNAMIC_LIMITATION, FeedInType.NO_LIMITATION];

  constructor(translate: Translate) {
    super(VIEWS, translate);
  }

  protected get battery(): Battery {
    return maxil92Battery(this.translate);
  }

  override removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    super.removeOrAddView(edge);
    this.removeOrAddEssLimiter14aView();
    this.keepViewInGermany(View.ConfigurationGridSetting, View.ProtocolFeedInLimitation);
    if (this.isAbroad) {
      this.gridSetting = null;
    }
  }

  override addSystemSpecificFields(tables: SummaryTable[]): void {
    super.addSystemSpecificFields(tables);
    tables.push({ header: Category.GRID, rows: [limiterRow(this)] });
  }

  protected override addCustombatteryInverterData(): SummaryRow[] {
    return [...super.addCustombatteryInverterData(), ...this.getGridSettingRows()];
  }

  protected override getOwnProtocolItems(): SetupProtocol['items'] {
    return toItems(Category.GRID, [...this.getGridSettingRows(), limiterRow(this)]);
  }

  private getGridSettingRows(): SummaryRow[] {
    return toRows(this, !this.isAbroad && ['INSTALLATION.CONFIGURATION_GRID_SETTING.TITLE', this.gridSetting ?? undefined]);
  }

  setRequiredControllers(): void {
    this.requiredControllerIds = [
      ...controllers(SchedulerIdBehaviour.MANAGED_BY_APP_MANAGER, {
        ctrlPrepareBatteryExtension0: true,
        ctrlEssLimiter14a0: this.isController14aActivated,
        ctrlGridOptimizedCharge0: true,
      }),
      ...controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, { ctrlBalancing0: true }),
    ];
  }

  async getComponentConfigurator(edge: Edge, config: EdgeConfig, websocket: Websocket): Promise<ComponentConfigurator> {
    const app = { appId: 'App.TIRVANE.Maxil.92', alias: 'maxil-92', properties: this.getAppProperties() };
    const estimate = await AppCenterUtil.getEstimatedConfig(edge, websocket, app);
    const configurator = new ComponentConfigurator(edge, config, websocket);
    configurator.addInstallAppCallback(() => AppCenterUtil.createOrUpdateApp(edge, websocket, app));
    configurator.add(...AppCenterUtil.toConfigurationObjects(edge, estimate));
    return configurator;
  }

  private getAppProperties(): AppProperties {
    const safetyCountry = getSafetyCountry(this.country);
    return {
      ...(safetyCountry && { SAFETY_COUNTRY: safetyCountry }),
      FEED_IN_TYPE: this.feedInLimitation.feedInType,
      ...(isFeedInLimited(this) && { MAX_FEED_IN_POWER: this.feedInLimitation.maximumFeedInPower }),
      BATTERY_TARGET: this.batteryStartStopTarget,
      HAS_ESS_LIMITER_14A: this.isController14aActivated,
    };
  }
}
