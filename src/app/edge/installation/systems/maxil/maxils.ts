/*
 * Holds the facts of the Maxil systems as plain records, built by spreading general objects into
 * more special ones, where a later key replaces an earlier one. Systems whose components the
 * client creates pass through `WITH_COMPONENTS` and carry a function from answers to configuration
 * objects; the Maxil 92 builds on `LINE` directly and has none. `MAXILS` joins both groups, and
 * the order of its keys counts, because `offeredWith` lists systems in that order. `satisfies`
 * checks the records but keeps their exact keys and types.
 */
import { links } from '@environments/links';
import { settings } from '@environments/settings';
import type { Translate } from '@shared/type/translate';
import { GridMeter } from '@shared/type/meter';
import type { ComponentMaxilAnswers } from '../../answers';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { EmsType, FeedInType, SubSystemType, SystemId, SystemType, View, WebLinks } from '../../enums';
import type { Battery } from '../battery';
import { type SystemFacts, USUAL } from '../system-facts';
import { connectionBoxBattery, gridDisconnectionBattery, maxil50Battery, maxil92Battery } from './maxil-batteries';
import { connectionBoxComponents, gridDisconnectionComponents, maxil50Components } from './maxil-components';

/** All in which one Maxil differs from another. */
export interface MaxilFacts extends SystemFacts {
  /**
   * Not unique: both Maxil 30 records share one, and their additional step
   * `ConfigurationSystemVariant` is where they part.
   */
  readonly subSystem: SubSystemType;
  /**
   * The full list in order of the steps. StorageSystemIbn can leave some out, such as the grid
   * setting abroad.
   */
  readonly views: readonly View[];
  /**
   * A function, since the translations aren't at hand yet when this module loads.
   */
  readonly battery: (translate: Translate) => Battery;
  /** What the installer may choose from. */
  readonly meterTypes: readonly GridMeter[];
  readonly feedInTypes: readonly FeedInType[];
}

/** A Maxil without an app: the client creates each of its components. */
export interface ComponentMaxilFacts extends MaxilFacts {
  /** In the order in which a site gets them. Their aliases are keys of texts. */
  readonly components: (answers: ComponentMaxilAnswers) => ConfigurationObject[];
}

/**
 * `USUAL` comes first so that a record can replace its values: the Maxil 92 waits 8 * 60_000 =
 * 480_000 ms instead of 120_000 and raises the feed-in limit from 29_999 to 6_000_000 W.
 */
const LINE = {
  ...USUAL,
  systemType: SystemType.MAXIL,
  gtcAndWarrantyLinks: { gtcLink: WebLinks.GTC_LINK, warrantyLink: WebLinks.WARRANTY_LINK_MAXIL },
};

/**
 * Ends with the sub-system, so that the variant of a Maxil 30 can be asked right after it.
 */
const FIRST_VIEWS = [View.PreInstallation, View.PreInstallationUpdate, View.ConfigurationSystem, View.ConfigurationSubSystem];
const PEOPLE_VIEWS = [View.ProtocolInstaller, View.ProtocolCustomer, View.ProtocolSystem];
/**
 * The common end of the component systems. Steps of a single system have to be put before it, as
 * `Completion` closes the list.
 */
const COMPONENT_VIEWS = [
  View.ConfigurationLineSideMeterFuse,
  View.ConfigurationMaxilModbuBridge,
  View.ProtocolFeedInLimitation,
  View.ConfigurationSummary,
  View.ConfigurationExecute,
  View.ProtocolSerialNumbers,
  View.Completion,
];

/**
 * With null as their only kind, `offeredWith` gives these systems for a null box, but not for a
 * named kind nor for undefined.
 */
const WITH_COMPONENTS = {
  ...LINE,
  // Their boxes are older than the Backend's list of kinds.
  emsTypes: [null],
  meterTypes: [GridMeter.SOCOMEC, GridMeter.KDK],
  feedInTypes: [FeedInType.DYNAMIC_LIMITATION, FeedInType.EXTERNAL_LIMITATION, FeedInType.NO_LIMITATION],
};

/**
 * The 9 modules are proposed when the site doesn't tell its own counts in time.
 */
const MAXIL_30 = {
  ...WITH_COMPONENTS,
  subSystem: SubSystemType.MAXIL_30,
  manual: links.MANUALS.SYSTEM.MAXIL.MAXIL_30,
  defaultNumberOfModules: 9,
};

export const COMPONENT_MAXILS = {
  /** With a connection box: no emergency power. */
  [SystemId.MAXIL_30_ANSCHLUSS]: {
    ...MAXIL_30,
    views: [...FIRST_VIEWS, View.ConfigurationSystemVariant, ...PEOPLE_VIEWS, ...COMPONENT_VIEWS],
    battery: connectionBoxBattery,
    components: connectionBoxComponents,
  },
  /** With a grid-disconnection point, whose contactors the site switches through a field-bus coupler. */
  [SystemId.MAXIL_30_NETZTRENNSTELLE]: {
    ...MAXIL_30,
    views: [...FIRST_VIEWS, View.ConfigurationSystemVariant, ...PEOPLE_VIEWS, View.ConfigurationEmergencyReserve, ...COMPONENT_VIEWS],
    battery: gridDisconnectionBattery,
    // Wrapped because this builder also needs the coupler's password, while `components` is called
    // with the answers alone. The setting is read at each call, not when the module loads.
    components: answers => gridDisconnectionComponents(answers, settings.couplerPassword),
  },
  [SystemId.MAXIL_50_BALANCING]: {
    ...WITH_COMPONENTS,
    subSystem: SubSystemType.MAXIL_50,
    manual: links.MANUALS.SYSTEM.MAXIL.MAXIL_50,
    defaultNumberOfModules: 20,
    views: [...FIRST_VIEWS, ...PEOPLE_VIEWS, ...COMPONENT_VIEWS],
    battery: maxil50Battery,
    components: maxil50Components,
  },
} satisfies Partial<Record<SystemId, ComponentMaxilFacts>>;

/** In the order in which the installer may choose them. */
export const MAXILS = {
  ...COMPONENT_MAXILS,
  [SystemId.MAXIL_92]: {
    ...LINE,
    subSystem: SubSystemType.MAXIL_92,
    emsTypes: [EmsType.SECOND_GENERATION],
    manual: links.MANUALS.SYSTEM.MAXIL.MAXIL,
    defaultNumberOfModules: 15,
    maxFeedInLimit: 6_000_000,
    WAIT_FOR_BATTERY_SERIAL_NUMBERS: 8 * 60_000,
    showNote: true,
    views: [
      ...FIRST_VIEWS,
      ...PEOPLE_VIEWS,
      View.ConfigurationEssLimiter14aComponent,
      View.ConfigurationLineSideMeterFuse,
      View.ProtocolFeedInLimitation,
      View.ConfigurationGridSetting,
      View.ConfigurationSummary,
      View.ConfigurationExecute,
      View.ProtocolSerialNumbers,
      View.ProtocolChecklist,
      View.Completion,
    ],
    battery: maxil92Battery,
    meterTypes: [GridMeter.KDK],
    feedInTypes: [FeedInType.DYNAMIC_LIMITATION, FeedInType.NO_LIMITATION],
  },
} satisfies Partial<Record<SystemId, MaxilFacts>>;
