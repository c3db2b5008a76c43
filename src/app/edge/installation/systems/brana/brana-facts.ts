import { Category } from '@shared/jsonrpc/commissioning';
import { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import { SystemId, SystemType, View } from '../../enums';

/** How the inputs of an inverter are marked, and what the app calls them. Inputs count from 1. */
interface InputStyle {
  readonly stringsPerInput: 1 | 2;
  label(input: number, translate: Translate): string;
  propertyNames(input: number): { isSelected: string; alias: string };
}

/** All in which one Brana differs from another. */
export interface BranaFacts {
  readonly systemId: SystemId;
  readonly systemType: SystemType;
  readonly views: readonly View[];
  readonly appId: string;
  readonly appAlias: string;
  readonly maxTowers: number;
  readonly modulesPerTower: { readonly min: number; readonly max: number };
  readonly inputs: number;
  readonly inputStyle: InputStyle;
  /** The pictures of the inputs' sockets begin with this. */
  readonly pictures?: string;
  /** The meters to choose from, and the one that comes with the system. */
  readonly meters: readonly GridMeterCategory[];
  readonly standardMeter: GridMeterCategory;
  readonly emsBoxLabel: Category;
}

const ALL_VIEWS = [
  View.PreInstallation,
  View.PreInstallationUpdate,
  View.ConfigurationSystem,
  View.ConfigurationSystemVariant,
  View.ProtocolAvuBox,
  View.ProtocolInstaller,
  View.ProtocolCustomer,
  View.ProtocolSystem,
  View.ConfigurationEssLimiter14aComponent,
  View.ConfigurationEmergencyReserve,
  View.ConfigurationEnergyFlowMeter,
  View.ConfigurationLineSideMeterFuse,
  View.ConfigurationMpptSelection,
  View.ProtocolPv,
  View.ProtocolFeedInLimitation,
  View.ConfigurationSummary,
  View.ConfigurationExecute,
  View.ProtocolSerialNumbers,
  View.Completion,
];

const without = (views: readonly View[], ...omitted: View[]) => views.filter(view => !omitted.includes(view));

const dcPvNames = (input: number) => ({ isSelected: `HAS_DC_PV${input}`, alias: `DC_PV${input}_ALIAS` });

const MARKED_STRINGS: InputStyle = {
  stringsPerInput: 1,
  label: (input, translate) => translate.instant('INSTALLATION.PROTOCOL_PV.MARKED_AS', { mppt: input, pv: input }),
  propertyNames: dcPvNames,
};

const SINGLE_STRINGS: InputStyle = { stringsPerInput: 1, label: input => `MPPT${input}`, propertyNames: dcPvNames };

const PAIRED_STRINGS: InputStyle = {
  stringsPerInput: 2,
  label: (input, translate) => translate.instant('INSTALLATION.PROTOCOL_PV.MARKED_AS_BOTH_STRINGS', { mppt: input, ...stringsOf(input) }),
  propertyNames: input => ({ isSelected: `HAS_MPPT_${input}`, alias: `ALIAS_MPPT_${input}` }),
};

/** The numbers of the two strings that share an input. */
export function stringsOf(input: number): { pv1: number; pv2: number } {
  return { pv1: 2 * input - 1, pv2: 2 * input };
}

const { SMART_METER, COMMERCIAL_METER, INTEGRATED_METER } = GridMeterCategory;

const LINE = { systemType: SystemType.TIRVANE_BRANA, appAlias: 'Tirvane Brana', emsBoxLabel: Category.EMS_BOX_LABEL_BRANA };

export const BRANA_10: BranaFacts = {
  ...LINE,
  systemId: SystemId.TIRVANE_BRANA_10,
  views: without(ALL_VIEWS, View.ConfigurationEnergyFlowMeter, View.ConfigurationMpptSelection),
  appId: 'App.TIRVANE.Brana',
  maxTowers: 3,
  modulesPerTower: { min: 4, max: 10 },
  inputs: 2,
  inputStyle: MARKED_STRINGS,
  meters: [SMART_METER],
  standardMeter: SMART_METER,
};

export const BRANA_10_LUMBREL: BranaFacts = {
  ...BRANA_10,
  systemId: SystemId.LUMBREL_BRANA_10,
  systemType: SystemType.LUMBREL_BRANA,
  views: without(BRANA_10.views, View.ConfigurationSystemVariant, View.ProtocolAvuBox),
  emsBoxLabel: Category.EMS_BOX_LABEL_LUMBREL,
};

export const BRANA_6: BranaFacts = {
  ...LINE,
  systemId: SystemId.TIRVANE_BRANA_6,
  views: ALL_VIEWS,
  appId: 'App.TIRVANE.Brana6',
  maxTowers: 3,
  modulesPerTower: { min: 3, max: 14 },
  inputs: 2,
  inputStyle: SINGLE_STRINGS,
  pictures: 'brana-6',
  meters: [SMART_METER, INTEGRATED_METER],
  standardMeter: INTEGRATED_METER,
};

export const BRANA_10_GEN_2: BranaFacts = {
  ...BRANA_6,
  systemId: SystemId.TIRVANE_BRANA_10_GEN_2,
  appId: 'App.TIRVANE.Brana10.Gen2',
  inputs: 3,
  pictures: 'brana-10-15',
};

export const BRANA_15: BranaFacts = {
  ...BRANA_10_GEN_2,
  systemId: SystemId.TIRVANE_BRANA_15,
  views: without(ALL_VIEWS, View.ProtocolAvuBox),
  appId: 'App.TIRVANE.Brana15',
  maxTowers: 4,
};

export const BRANA_20: BranaFacts = {
  ...LINE,
  systemId: SystemId.TIRVANE_BRANA_20,
  views: BRANA_15.views,
  appId: 'App.TIRVANE.Brana.20',
  appAlias: 'Tirvane Brana 20',
  maxTowers: 5,
  modulesPerTower: { min: 5, max: 15 },
  inputs: 2,
  inputStyle: PAIRED_STRINGS,
  pictures: 'brana-20',
  meters: [SMART_METER, COMMERCIAL_METER],
  standardMeter: SMART_METER,
};

export const BRANA_30: BranaFacts = {
  ...BRANA_20,
  systemId: SystemId.TIRVANE_BRANA_30,
  appId: 'App.TIRVANE.Brana.30',
  appAlias: 'Tirvane Brana 30',
  inputs: 3,
  pictures: 'brana-30',
};
