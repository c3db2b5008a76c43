import { links } from '@environments/links';
import { Language } from '@shared/type/language';

/** The steps. Their numbers are stored with an unfinished installation: new ones go to the end. */
export enum View {
  Completion,
  ConfigurationEmergencyReserve,
  ConfigurationExecute,
  ConfigurationLineSideMeterFuse,
  ConfigurationSummary,
  ConfigurationSystem,
  PreInstallation,
  PreInstallationUpdate,
  ProtocolCustomer,
  ProtocolFeedInLimitation,
  ProtocolInstaller,
  ProtocolPv,
  ProtocolSerialNumbers,
  ProtocolSystem,
  ConfigurationMaxilModbuBridge,
  ConfigurationMpptSelection,
  ConfigurationSystemVariant,
  ConfigurationSubSystem,
  ConfigurationEnergyFlowMeter,
  ConfigurationEssLimiter14aComponent,
  ProtocolChecklist,
  ProtocolAvuBox,
  ConfigurationGridSetting,
}

/** The product lines. Here and in the next two, each value is also what the installer reads. */
export enum SystemType {
  TIRVANE_BRANA = 'Tirvane Brana',
  LUMBREL_BRANA = 'Pellora',
  MAXIL = 'Tirvane Maxil',
}

export enum SubSystemType {
  MAXIL_30 = 'Tirvane Maxil 30',
  MAXIL_50 = 'Tirvane Maxil 50',
  MAXIL_92 = 'Tirvane Maxil',
}

/** The models. A stored installation finds its model by this value, blank for blank. */
export enum SystemId {
  GENERAL = 0,
  TIRVANE_BRANA_10 = 'Tirvane Brana 10',
  TIRVANE_BRANA_10_GEN_2 = 'Tirvane Brana 10 (Gen 2)',
  TIRVANE_BRANA_6 = 'Tirvane Brana 6',
  TIRVANE_BRANA_15 = 'Tirvane Brana 15',
  TIRVANE_BRANA_20 = 'Tirvane Brana 20',
  TIRVANE_BRANA_30 = 'Tirvane Brana 30',
  LUMBREL_BRANA_10 = 'Pellora',
  MAXIL_30_ANSCHLUSS = 'Qimo Anschlussbox\n    (Maxil 30 ohne Notstromversorgung)',
  MAXIL_30_NETZTRENNSTELLE = 'Netztrennstelle \n    (Maxil 30 mit Notstromversorgung)',
  MAXIL_50_BALANCING = 'Tirvane Maxil 50 Balancing',
  MAXIL_92 = 'Tirvane Maxil 92',
}

/** The Backend's codes for the kind of EMS box. They narrow the choice of products. */
export enum EmsType {
  /** The newer Brana models and the Maxil 92. */
  SECOND_GENERATION = 'wyr013',
  /** The first Brana 10. */
  FIRST_GENERATION = 'wqa011',
}

/** How the inverter supports the grid while it feeds in. */
export enum FeedInSetting {
  QuEnableCurve = 'QU_ENABLE_CURVE',
  PuEnableCurve = 'PU_ENABLE_CURVE',
  FixedPowerFactor = 'FIXED_POWER_FACTOR',
  Undefined = 'UNDEFINED',
}

/** What the site gets in place of `FixedPowerFactor`, such as "LAGGING_0_95". */
export type PowerFactor = `${'LEADING' | 'LAGGING'}_0_${number}` | 'LEADING_1';

export enum FeedInType {
  DYNAMIC_LIMITATION = 'DYNAMIC_LIMITATION',
  /** By the grid operator, through a ripple-control receiver. */
  EXTERNAL_LIMITATION = 'EXTERNAL_LIMITATION',
  NO_LIMITATION = 'NO_LIMITATION',
}

export enum ModbusBridgeType {
  TCP_IP,
  RS485,
}

/** The German grid codes: for low and for medium voltage. */
export enum GridSetting {
  VDE_AR_N_4105 = 'VDE-AR-N 4105',
  VDE_AR_N_4110 = 'VDE-AR-N 4110',
}

export enum BatteryTarget {
  START = 'START',
  AUTO = 'AUTO',
}

/** The documents that the installer accepts. */
export enum WebLinks {
  GTC_LINK,
  WARRANTY_LINK_BRANA,
  WARRANTY_LINK_MAXIL,
}

const DOCUMENTS = {
  [WebLinks.GTC_LINK]: links.GTC,
  [WebLinks.WARRANTY_LINK_BRANA]: links.WARRANTY.BRANA,
  [WebLinks.WARRANTY_LINK_MAXIL]: links.WARRANTY.MAXIL,
};

/** The documents exist in English and German. */
export function getLink(link: WebLinks): string {
  const language = Language.getByKey(localStorage.getItem('LANGUAGE')) ?? Language.DEFAULT;
  return DOCUMENTS[link][language === Language.EN ? 'EN' : 'DE'];
}
