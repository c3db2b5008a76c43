/*
 * Sets up a Maxil 92 by installing an app whose properties are derived from the answers. The
 * configurator first fetches an estimate of what the app would create, then holds those components
 * together with a callback that creates or updates the app. The summary, the protocol and the app
 * all read the same answers, and whether the site is abroad decides if the grid setting is shown.
 */
import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { countryOf, isAbroad, type Maxil92Answers, SchedulerIdBehaviour, type SummaryRow, type SummaryTable } from '../../answers';
import { AppCenterUtil, type SystemApp } from '../../configuration/app-center-util';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { BatteryTarget, SystemId } from '../../enums';
import { getSafetyCountry } from '../../tables';
import { controllers } from '../controllers';
import { limiterRow, toItems, toRows } from '../report';
import { AbstractMaxilIbn, firstMaxilAnswers } from './abstract-maxil-ibn';
import { isFeedInLimited } from './maxil-devices';
import { MAXILS } from './maxils';

export const MAXIL_92_APP = 'App.TIRVANE.Maxil.92';

/**
 * An app sets it up, twice: first with a battery that is told to start, so that the installer can set up the inverter by hand,
 * and after that for good. It also stands for the whole line until the installer has chosen a Maxil.
 */
export class Maxil92Ibn extends AbstractMaxilIbn {
  /**
   * The battery target begins with START for the first of the two runs and is passed on as an app
   * property. The grid setting is null until one is chosen.
   */
  override readonly answers: Maxil92Answers = {
    ...firstMaxilAnswers(this.facts),
    showViewCount: true,
    gridSetting: null,
    batteryStartStopTarget: BatteryTarget.START,
    checklist: {
      connectInverter: false,
      ipAddress: Array(3).fill(false),
      enterPassword: false,
      startConfiguration: false,
      multiStepField: Array(8).fill(false),
      minVoltage: false,
      powerControl: false,
    },
  };

  constructor(translate: Translate) {
    super(SystemId.MAXIL_92, MAXILS[SystemId.MAXIL_92], translate);
  }

  override removeOrAddView(edge: Pick<Edge, 'isVersionAtLeast'> | null): void {
    super.removeOrAddView(edge);
    if (isAbroad(this.answers)) {
      // Drops a setting chosen before the country changed, so that it can't reappear if the site
      // is moved back.
      this.answers.gridSetting = null;
    }
  }

  override addSystemSpecificFields(tables: SummaryTable[]): void {
    super.addSystemSpecificFields(tables);
    // Only the limiter goes in here; the summary shows the grid setting with the inverter data,
    // whereas the protocol lists both under the grid.
    tables.push({ header: Category.GRID, rows: [limiterRow(this.answers, this.translate)] });
  }

  protected override addCustombatteryInverterData(): SummaryRow[] {
    return [...super.addCustombatteryInverterData(), ...this.getGridSettingRows()];
  }

  protected override getOwnProtocolItems(): SetupProtocol['items'] {
    return toItems(Category.GRID, [...this.getGridSettingRows(), limiterRow(this.answers, this.translate)]);
  }

  private getGridSettingRows(): SummaryRow[] {
    const { answers, translate } = this;
    // Abroad, false takes the place of the row. A null setting becomes undefined, so the row is
    // still passed, without a value.
    return toRows(translate, !isAbroad(answers) && ['INSTALLATION.CONFIGURATION_GRID_SETTING.TITLE', answers.gridSetting ?? undefined]);
  }

  setRequiredControllers(): void {
    // The first group is managed by the app manager, the balancing is not. Charge optimisation is
    // required here whatever the feed-in type, unlike in the Maxils without an app.
    this.answers.requiredControllerIds = [
      ...controllers(SchedulerIdBehaviour.MANAGED_BY_APP_MANAGER, {
        ctrlPrepareBatteryExtension0: true,
        ctrlEssLimiter14a0: this.answers.isController14aActivated,
        ctrlGridOptimizedCharge0: true,
      }),
      ...controllers(SchedulerIdBehaviour.ALWAYS_INCLUDE, { ctrlBalancing0: true }),
    ];
  }

  async getComponentConfigurator(edge: Edge, config: EdgeConfig, websocket: Websocket): Promise<ComponentConfigurator> {
    const app = this.getSiteSettings(this.answers);
    // Awaited before anything is assembled: if the estimate fails, the caller gets the rejection
    // and no configurator.
    const estimate = await AppCenterUtil.getEstimatedConfig(edge, websocket, app);
    const configurator = new ComponentConfigurator(edge, config, websocket);
    // Uses the same app object as the estimate, so answers changed in the meantime don't alter
    // what gets installed. A new configurator is needed for the second run.
    configurator.addInstallAppCallback(() => AppCenterUtil.createOrUpdateApp(edge, websocket, app.appId, app.alias, app.properties));
    AppCenterUtil.toConfigurationObjects(edge, estimate).forEach(object => configurator.add(object));
    return configurator;
  }

  getSiteSettings(answers: Maxil92Answers): SystemApp {
    const safetyCountry = getSafetyCountry(countryOf(answers));
    const properties = {
      ...(safetyCountry && { SAFETY_COUNTRY: safetyCountry }),
      FEED_IN_TYPE: answers.feedInLimitation.feedInType,
      ...(isFeedInLimited(answers) && { MAX_FEED_IN_POWER: answers.feedInLimitation.maximumFeedInPower }),
      BATTERY_TARGET: answers.batteryStartStopTarget,
      HAS_ESS_LIMITER_14A: answers.isController14aActivated,
    };
    return { appId: MAXIL_92_APP, alias: 'maxil-92', properties };
  }
}
