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

/** How the inverter supports the grid while it feeds in. In place of `FixedPowerFactor` the site gets the factor itself. */
export enum FeedInSetting {
  QuEnableCurve = 'QU_ENABLE_CURVE',
  PuEnableCurve = 'PU_ENABLE_CURVE',
  FixedPowerFactor = 'FIXED_POWER_FACTOR',
  Lagging_0_80 = 'LAGGING_0_80',
  Lagging_0_81 = 'LAGGING_0_81',
  Lagging_0_82 = 'LAGGING_0_82',
  Lagging_0_83 = 'LAGGING_0_83',
  Lagging_0_84 = 'LAGGING_0_84',
  Lagging_0_85 = 'LAGGING_0_85',
  Lagging_0_86 = 'LAGGING_0_86',
  Lagging_0_87 = 'LAGGING_0_87',
  Lagging_0_88 = 'LAGGING_0_88',
  Lagging_0_89 = 'LAGGING_0_89',
  Lagging_0_90 = 'LAGGING_0_90',
  Lagging_0_91 = 'LAGGING_0_91',
  Lagging_0_92 = 'LAGGING_0_92',
  Lagging_0_93 = 'LAGGING_0_93',
  Lagging_0_94 = 'LAGGING_0_94',
  Lagging_0_95 = 'LAGGING_0_95',
  Lagging_0_96 = 'LAGGING_0_96',
  Lagging_0_97 = 'LAGGING_0_97',
  Lagging_0_98 = 'LAGGING_0_98',
  Lagging_0_99 = 'LAGGING_0_99',
  Leading_0_80 = 'LEADING_0_80',
  Leading_0_81 = 'LEADING_0_81',
  Leading_0_82 = 'LEADING_0_82',
  Leading_0_83 = 'LEADING_0_83',
  Leading_0_84 = 'LEADING_0_84',
  Leading_0_85 = 'LEADING_0_85',
  Leading_0_86 = 'LEADING_0_86',
  Leading_0_87 = 'LEADING_0_87',
  Leading_0_88 = 'LEADING_0_88',
  Leading_0_89 = 'LEADING_0_89',
  Leading_0_90 = 'LEADING_0_90',
  Leading_0_91 = 'LEADING_0_91',
  Leading_0_92 = 'LEADING_0_92',
  Leading_0_93 = 'LEADING_0_93',
  Leading_0_94 = 'LEADING_0_94',
  Leading_0_95 = 'LEADING_0_95',
  Leading_0_96 = 'LEADING_0_96',
  Leading_0_97 = 'LEADING_0_97',
  Leading_0_98 = 'LEADING_0_98',
  Leading_0_99 = 'LEADING_0_99',
  Leading_1 = 'LEADING_1',
  Undefined = 'UNDEFINED',
}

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
export function getLink(link: WebLinks): string | undefined {
  const language = Language.getByKey(localStorage.getItem('LANGUAGE')) ?? Language.DEFAULT;
  return DOCUMENTS[link]?.[language === Language.EN ? 'EN' : 'DE'];
}
