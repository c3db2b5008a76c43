/*
 * Turns a flat list of pages into the routes of the app. Each page names its path, a function that
 * loads its screen, and who may open it; one function derives guards, resolver and title data from
 * that. Development builds add two pages to the list, which has to happen before the routes are
 * made from it. Redirects for the bare addresses surround the pages, and the catch-all comes last.
 */
import type { Type } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { environment } from '@environments/environment';
import { edgeOfRoute, hasEdgeRole, hasGlobalRole, isLoggedIn } from '@shared/guards/guards';
import { oauthRedirectFunction } from '@shared/guards/oauth-redirect';
import { Role } from '@shared/type/role';

/**
 * A page with a role needs :edgeId in its path, since the role is one on that site and the site is
 * resolved from the route. Without role, globalRole and isPublic, being logged in is enough.
 */
interface Page {
  readonly path: string;
  /**
   * A function instead of the class, so that the code of a screen is fetched when its page is
   * first opened and not with the start of the app.
   */
  readonly screen: () => Promise<Type<unknown>>;
  /** The least role on the site with which the page is opened. Such a page has its site from the start. */
  readonly role?: Role;
  /** The same for a page that belongs to no site. */
  readonly globalRole?: Role;
  /** The title as it stands, or the key of its text. Without both, the former title stays until the screen sets its own. */
  readonly title?: string;
  /**
   * Goes into the route data under another name than title, so that the reader knows which of the
   * two to translate. No page sets both.
   */
  readonly titleKey?: string;
  /** For those who aren't logged in. */
  readonly isPublic?: boolean;
}

const { uiTitle, edgeShortName } = environment;
/**
 * Kept as a constant because two places use it: the page itself and the loading screen, which
 * fetches it ahead.
 */
const overview = async () => (await import('./index/overview/overview')).OverViewComponent;
/**
 * Serves both login and demo. Both are public, as a guard for logged-in users would lock out the
 * very people they are for.
 */
const login = async () => (await import('./index/login/login')).LoginComponent;

const loadingScreen = async () => {
  // The list of sites comes next: its code travels along.
  void overview();
  // Only this import is awaited, so the loading screen doesn't wait for the overview. A module is
  // loaded once, so opening the overview later picks up the load already begun.
  return (await import('./index/loading-screen')).LoadingScreenComponent;
};

/**
 * Puts the path below the history of a site: 'gridchart/:componentId' becomes
 * 'device/:edgeId/history/gridchart/:componentId'. Every chart is open to guests and gets its site
 * resolved. It sets no title, so that is up to the screen.
 */
const chartPage = (path: string, screen: Page['screen']): Page => ({ path: `device/:edgeId/history/${path}`, screen, role: Role.GUEST });
/**
 * One screen for four charts: asymmetric, symmetric and time-slot peak shaving, and delayed
 * sell-to-grid. The routes give it no hint which one is meant beyond the address.
 */
const limits = async () => (await import('./edge/history/controller/limit-page')).LimitPage;
/**
 * Shared by the details of consumption, grid and production, each of which has a currentVoltage
 * page below its component.
 */
const currentVoltage = async () =>
  (await import('./edge/history/common/current-voltage/current-voltage-page')).CurrentAndVoltageOverviewComponent;

/**
 * The router takes the first route that fits, so order counts where two paths could match the same
 * address. A short path doesn't swallow a longer one: 'device/:edgeId/settings' has no children,
 * so it fits only when no segment is left over.
 */
const PAGES: Page[] = [
  { path: 'index', screen: loadingScreen },
  { path: 'login', screen: login, title: uiTitle, isPublic: true },
  { path: 'demo', screen: login, isPublic: true },
  { path: 'overview', screen: overview, titleKey: 'Menu.overview' },
  {
    path: 'overview/installation',
    // The path has no :edgeId, so there is no site to hold a role on; the role of the account as a
    // whole is asked for instead.
    screen: async () => (await import('./edge/installation/installation')).InstallationComponent,
    globalRole: Role.INSTALLER,
    title: 'Installation',
  },
  { path: 'user', screen: async () => (await import('./user/user')).UserComponent, titleKey: 'Menu.user' },
  {
    path: 'changelog',
    screen: async () => (await import('./changelog/changelog-view')).ChangelogViewComponent,
    titleKey: 'Menu.changelog',
  },

  { path: 'device/:edgeId/live', screen: async () => (await import('./edge/live/live')).LiveComponent, title: uiTitle },
  {
    path: 'device/:edgeId/live/evse/:componentId',
    // This module and the one for room heating export their screen as default, unlike the others,
    // which are picked by name. The live pages have no role, so their route brings no resolved
    // site along.
    screen: async () => (await import('./edge/live/controller/evse/evse-page')).default,
    title: uiTitle,
  },
  {
    path: 'device/:edgeId/live/io-heating-room/:componentId',
    screen: async () => (await import('./edge/live/controller/room-heating/room-heating-page')).default,
    title: uiTitle,
  },

  {
    path: 'device/:edgeId/history',
    // Asking for GUEST does more than guard: it also brings the resolver, so the site is in the
    // route data before the screen is created.
    screen: async () => (await import('./edge/history/history')).HistoryComponent,
    role: Role.GUEST,
    title: uiTitle,
  },
  chartPage(':componentId/asymmetricpeakshavingchart', limits),
  chartPage(':componentId/delayedselltogridchart', limits),
  chartPage(
    ':componentId/gridOptimizedChargeChart',
    async () => (await import('./edge/history/controller/grid-optimized-charge/grid-optimized-charge-page')).GridOptimizedChargePage,
  ),
  chartPage(':componentId/chpsocchart', async () => (await import('./edge/history/controller/chp/chp-page')).ChpPage),
  chartPage(
    ':componentId/heatingelementchart',
    async () => (await import('./edge/history/controller/heating-element/heating-element-page')).HeatingElementPage,
  ),
  chartPage(':componentId/heatpumpchart', async () => (await import('./edge/history/controller/heat-pump/heat-pump-page')).HeatPumpPage),
  chartPage(
    ':componentId/modbusTcpApi',
    async () => (await import('./edge/history/controller/modbus-tcp-api/modbus-tcp-api-page')).ModbusTcpApiPage,
  ),
  chartPage(
    ':componentId/scheduleChart',
    async () => (await import('./edge/history/controller/time-of-use-tariff/time-of-use-tariff-page')).TimeOfUseTariffPage,
  ),
  chartPage(':componentId/symmetricpeakshavingchart', limits),
  chartPage(':componentId/timeslotpeakshavingchart', limits),
  chartPage('autarchychart', async () => (await import('./edge/history/common/ratio/ratio-page')).AutarchyPage),
  chartPage('consumptionchart', async () => (await import('./edge/history/common/consumption/consumption-page')).ConsumptionPage),
  chartPage(
    'consumptionchart/:componentId',
    async () => (await import('./edge/history/common/consumption/consumption-details-page')).ConsumptionDetailsPage,
  ),
  chartPage('consumptionchart/:componentId/currentVoltage', currentVoltage),
  chartPage('gridchart', async () => (await import('./edge/history/common/grid/grid-page')).GridPage),
  chartPage('gridchart/:componentId', async () => (await import('./edge/history/common/grid/grid-details-page')).GridDetailsPage),
  chartPage('gridchart/:componentId/currentVoltage', currentVoltage),
  chartPage('productionchart', async () => (await import('./edge/history/common/production/production-page')).ProductionPage),
  chartPage(
    'productionchart/:componentId',
    async () => (await import('./edge/history/common/production/production-details-page')).ProductionDetailsPage,
  ),
  chartPage('productionchart/:componentId/currentVoltage', currentVoltage),
  chartPage('selfconsumptionchart', async () => (await import('./edge/history/common/ratio/ratio-page')).SelfconsumptionPage),
  chartPage('storagechart', async () => (await import('./edge/history/common/storage/storage-page')).StorageChartOverviewComponent),
  chartPage(
    'channelthresholdchart',
    async () => (await import('./edge/history/controller/channel-threshold/channel-threshold-page')).ChannelThresholdPage,
  ),
  chartPage(
    'digitaloutputchart',
    async () => (await import('./edge/history/controller/digital-output/digital-output-page')).DigitalOutputPage,
  ),
  chartPage(
    'digitaloutputchart/:componentId',
    async () => (await import('./edge/history/controller/digital-output/digital-output-page')).DigitalOutputDetailPage,
  ),

  {
    path: 'device/:edgeId/settings',
    screen: async () => (await import('./edge/settings/menu/settings-menu')).SettingsComponent,
    role: Role.GUEST,
    titleKey: 'Menu.edgeSettings',
  },
  {
    path: 'device/:edgeId/settings/channels',
    // The routes aren't nested, so nothing is inherited from the settings page, which guests may
    // open. Each page below it must name its own role, or it would be open to everyone logged in.
    screen: async () => (await import('./edge/settings/channels/channels')).ChannelsComponent,
    role: Role.ADMIN,
    title: 'Channels',
  },
  {
    path: 'device/:edgeId/settings/component.install',
    screen: async () => (await import('./edge/settings/component/factory-index')).FactoryIndex,
    role: Role.ADMIN,
    titleKey: 'Edge.Config.Index.addComponents',
  },
  {
    path: 'device/:edgeId/settings/component.install/:factoryId',
    // The list and the form for one factory are separate routes with the same title. The name
    // after the colon is the key under which the router hands over the value, so renaming it here
    // affects whoever reads it.
    screen: async () => (await import('./edge/settings/component/component-install')).ComponentInstallComponent,
    role: Role.ADMIN,
    titleKey: 'Edge.Config.Index.addComponents',
  },
  {
    path: 'device/:edgeId/settings/component.update',
    screen: async () => (await import('./edge/settings/component/component-index')).ComponentIndex,
    role: Role.ADMIN,
    titleKey: 'Edge.Config.Index.adjustComponents',
  },
  {
    path: 'device/:edgeId/settings/component.update/:componentId',
    screen: async () => (await import('./edge/settings/component/component-update')).ComponentUpdateComponent,
    role: Role.ADMIN,
    titleKey: 'Edge.Config.Index.adjustComponents',
  },
  {
    path: 'device/:edgeId/settings/network',
    screen: async () => (await import('./edge/settings/network/network')).NetworkComponent,
    role: Role.INSTALLER,
    titleKey: 'Edge.Config.Index.networkConfiguration',
  },
  {
    path: 'device/:edgeId/settings/network.old',
    screen: async () => (await import('./edge/settings/network/network-old')).NetworkOldComponent,
    role: Role.INSTALLER,
    title: 'Netzwerk Konfiguration',
  },
  {
    path: 'device/:edgeId/settings/profile',
    screen: async () => (await import('./edge/settings/profile/profile')).ProfileComponent,
    role: Role.GUEST,
    titleKey: 'Edge.Config.Index.systemProfile',
  },
  {
    path: 'device/:edgeId/settings/profile/:componentId',
    // Looking at the profile is open to guests, but changing an alias takes an owner.
    screen: async () => (await import('./edge/settings/profile/alias-update')).AliasUpdateComponent,
    role: Role.OWNER,
    titleKey: 'Edge.Config.Index.renameComponents',
  },
  {
    path: 'device/:edgeId/settings/systemexecute',
    screen: async () => (await import('./edge/settings/system-execute/system-execute')).SystemExecuteComponent,
    role: Role.ADMIN,
    titleKey: 'Edge.Config.Index.systemExecute',
  },
  {
    path: 'device/:edgeId/settings/systemlog',
    screen: async () => (await import('./edge/settings/system-log/system-log-page')).SystemLogPage,
    role: Role.OWNER,
    titleKey: 'Edge.Config.Index.liveLog',
  },
  {
    path: 'device/:edgeId/settings/system',
    screen: async () => (await import('./edge/settings/system/system')).SystemComponent,
    role: Role.OWNER,
    titleKey: 'Edge.Config.Index.SYSTEM',
  },
  {
    path: 'device/:edgeId/settings/system.old',
    screen: async () => (await import('./edge/settings/package-update/package-update')).SystemUpdateOldComponent,
    role: Role.OWNER,
  },
  {
    path: 'device/:edgeId/settings/alerting',
    screen: async () => (await import('./edge/settings/alerting/alerting')).AlertingComponent,
    role: Role.OWNER,
    titleKey: 'Edge.Config.Index.alerting',
  },
  {
    path: 'device/:edgeId/settings/jsonrpctest',
    screen: async () => (await import('./edge/settings/jsonrpc-test/jsonrpc-test')).JsonrpcTestComponent,
    role: Role.ADMIN,
    title: 'Jsonrpc Test',
  },

  {
    path: 'device/:edgeId/settings/app',
    screen: async () => (await import('./edge/settings/app/app-list')).AppListPage,
    role: Role.OWNER,
    title: `${edgeShortName} Apps`,
  },
  {
    path: 'device/:edgeId/settings/app/install/:appId',
    // The word before :appId keeps ids apart from fixed pages: an app called 'oauth' would be at
    // 'app/install/oauth' and not collide with 'app/oauth'.
    screen: async () => (await import('./edge/settings/app/install-app')).InstallAppComponent,
    role: Role.OWNER,
  },
  {
    path: 'device/:edgeId/settings/app/update/:appId',
    screen: async () => (await import('./edge/settings/app/update-app')).UpdateAppComponent,
    role: Role.OWNER,
  },
  {
    path: 'device/:edgeId/settings/app/single/:appId',
    screen: async () => (await import('./edge/settings/app/single-app')).SingleAppComponent,
    role: Role.OWNER,
  },
  {
    path: 'device/:edgeId/settings/app/oauth',
    // Stricter than the app pages around it, which an owner may open.
    screen: async () => (await import('./edge/settings/app/oauth/oauth')).OAuthIndexComponent,
    role: Role.ADMIN,
    title: 'OAuth',
  },

  {
    path: 'device/:edgeId/settings/serviceAssistant',
    screen: async () => (await import('./edge/settings/assistant/battery/service-assistant')).ServiceAssistantComponent,
    role: Role.ADMIN,
    title: 'Service Assistant',
  },
  {
    path: 'device/:edgeId/settings/powerAssistant',
    screen: async () => (await import('./edge/settings/assistant/power/power-assistant')).PowerAssistantComponent,
    role: Role.ADMIN,
    title: 'Power-Assistant',
  },
  {
    path: 'device/:edgeId/settings/branaServiceAssistant',
    screen: async () => (await import('./edge/settings/assistant/brana/brana-assistant')).BranaServiceAssistantComponent,
    role: Role.ADMIN,
    title: 'Brana-Assistent',
  },
  {
    path: 'device/:edgeId/settings/gravorLAssistant',
    screen: async () => (await import('./edge/settings/assistant/gravor/gravor-assistant')).GravorServiceAssistantComponent,
    role: Role.ADMIN,
    title: 'Gravor L-Assistent',
  },
  {
    path: 'device/:edgeId/settings/movara',
    screen: async () => (await import('./edge/settings/movara/movara')).MovaraComponent,
    role: Role.OWNER,
    title: 'Movara',
  },
  {
    path: 'device/:edgeId/settings/movara/batteryExtension',
    screen: async () => (await import('./edge/settings/movara/battery-extension')).BatteryExtensionComponent,
    role: Role.OWNER,
    titleKey: 'SETTINGS.MOVARA.ANALYSE_BATTERY_EXTENSION_TITLE',
  },
  {
    path: 'device/:edgeId/settings/movara/batteryExtension/electricityPriceChoice',
    screen: async () => (await import('./edge/settings/movara/electricity-price-selection')).ElectricityPriceSelectionComponent,
    role: Role.OWNER,
    titleKey: 'SETTINGS.MOVARA.ANALYSE_BATTERY_EXTENSION_TITLE',
  },
];

// The build for production sets this to false, and leaves out what hangs on it.
declare const ngDevMode: boolean | undefined;

// The check with typeof is needed because the name may not exist at run time, and reading it
// directly would then throw a ReferenceError. Not defined counts as development. The pages have to
// be pushed before routes is built below, as the list is read only once.
if (typeof ngDevMode === 'undefined' || ngDevMode) {
  // Without a role this needs a login but no site, so it works for any account.
  PAGES.push({ path: 'forms', screen: async () => (await import('@shared/components/form/gallery/gallery')).FormGallery, title: 'Forms' });
  PAGES.push({
    path: 'device/:edgeId/cards',
    screen: async () => (await import('./edge/live/card-gallery')).CardGallery,
    role: Role.GUEST,
    title: 'Cards',
  });
}

/**
 * The guards stand in order of importance: if several refuse, the router follows the first in the
 * list, so someone logged out is dealt with as such and not as lacking a role. Roles are compared
 * with undefined, because a plain truth test would drop the guard for a role whose value is 0.
 * Example: a page with role OWNER gets isLoggedIn, hasEdgeRole(OWNER) and the resolved edge; a
 * public page without roles gets an empty list.
 */
function toRoute({ path, screen, role, globalRole, title, titleKey, isPublic }: Page): Route {
  return {
    path,
    loadComponent: screen,
    canActivate: [
      ...(isPublic ? [] : [isLoggedIn]),
      ...(role === undefined ? [] : [hasEdgeRole(role)]),
      ...(globalRole === undefined ? [] : [hasGlobalRole(globalRole)]),
    ],
    resolve: role === undefined ? {} : { edge: edgeOfRoute },
    data: { navbarTitle: title, navbarTitleToBeTranslated: titleKey },
  };
}

/**
 * The empty path needs pathMatch 'full', since as a prefix it would fit every address. The
 * redirect of a bare site keeps its id: 'device/edge21' leads to '/device/edge21/live'. The '**'
 * fits anything and must stay last, or the routes after it could never be reached.
 */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: oauthRedirectFunction('index') },
  { path: 'device/:edgeId', pathMatch: 'full', redirectTo: '/device/:edgeId/live' },
  ...PAGES.map(toRoute),
  { path: '**', redirectTo: 'index' },
];
