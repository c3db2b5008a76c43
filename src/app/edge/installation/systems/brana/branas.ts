/*
 * Holds the facts of the Brana systems, keyed by system id, from which the steps, the inputs and
 * the reports derive their differences. Entries are layered by spreading: USUAL, then LINE, then
 * the object of a generation or size, then the entry's own keys, and the later value wins. The
 * layers may be incomplete by themselves; satisfies checks the finished entries against
 * BranaFacts.
 */
import { links } from '@environments/links';
import { Category } from '@shared/jsonrpc/commissioning';
import { GridMeterCategory } from '@shared/type/meter';
import { EmsType, SystemId, SystemType, WebLinks } from '../../enums';
import { USUAL } from '../system-facts';
import { feedInAndMeterProperties, firstGenerationProperties } from './brana-app';
import { type BranaFacts, type InputStyle, stringsOf } from './brana-facts';

const { SYSTEM, RUNDSTEUER } = links.MANUALS;
const { SMART_METER, COMMERCIAL_METER, INTEGRATED_METER } = GridMeterCategory;

/**
 * For both styles in which an input is a single string. Input 2 gives HAS_DC_PV2 and DC_PV2_ALIAS,
 * which are property names of the app and must match it exactly.
 */
const dcPvNames = (input: number) => ({ isSelected: `HAS_DC_PV${input}`, alias: `DC_PV${input}_ALIAS` });

const MARKED_STRINGS: InputStyle = {
  // Both parameters get the same number, because here each string has an input to itself.
  label: (input, translate) => translate.instant('INSTALLATION.PROTOCOL_PV.MARKED_AS', { mppt: input, pv: input }),
  propertyNames: dcPvNames,
};

const SINGLE_STRINGS: InputStyle = { label: input => `MPPT${input}`, propertyNames: dcPvNames };

const PAIRED_STRINGS: InputStyle = {
  // stringsOf adds pv1 and pv2, so input 2 is labelled with mppt 2 and the strings 3 and 4.
  label: (input, translate) => translate.instant('INSTALLATION.PROTOCOL_PV.MARKED_AS_BOTH_STRINGS', { mppt: input, ...stringsOf(input) }),
  propertyNames: input => ({ isSelected: `HAS_MPPT_${input}`, alias: `ALIAS_MPPT_${input}` }),
};

/**
 * A maxNumberOfMppt of zero makes inputsOf count the strings instead; entries with shared trackers
 * override it.
 */
const LINE = {
  ...USUAL,
  systemType: SystemType.TIRVANE_BRANA,
  gtcAndWarrantyLinks: { gtcLink: WebLinks.GTC_LINK, warrantyLink: WebLinks.WARRANTY_LINK_BRANA },
  rundsteuerManual: RUNDSTEUER.BRANA,
  defaultNumberOfModules: 5,
  appAlias: 'Tirvane Brana',
  additonalBranaProperties: feedInAndMeterProperties,
  emsBoxLabel: Category.EMS_BOX_LABEL_BRANA,
  hasAvuBox: false,
  maxNumberOfMppt: 0,
};

/**
 * Without pictures and with a single meter, branaViews leaves out the steps for choosing inputs
 * and meter.
 */
const FIRST_GENERATION = {
  ...LINE,
  emsTypes: [null, EmsType.FIRST_GENERATION],
  manual: SYSTEM.BRANA.BRANA_10,
  appId: 'App.TIRVANE.Brana',
  additonalBranaProperties: firstGenerationProperties,
  hasAvuBox: true,
  maxTowers: 3,
  modulesPerTower: { min: 4, max: 10 },
  maxNumberOfPvStrings: 2,
  inputStyle: MARKED_STRINGS,
  meters: [SMART_METER],
  defaultEnergyFlowMeter: SMART_METER,
};

/**
 * The number of towers and strings is missing on purpose of the type check: an entry that forgets
 * to add them does not compile.
 */
const SECOND_GENERATION = {
  ...LINE,
  emsTypes: [null, EmsType.SECOND_GENERATION],
  manual: SYSTEM.BRANA.BRANA_GEN_2,
  rundsteuerManual: RUNDSTEUER.BRANA_GEN_2,
  modulesPerTower: { min: 3, max: 14 },
  inputStyle: SINGLE_STRINGS,
  meters: [SMART_METER, INTEGRATED_METER],
  defaultEnergyFlowMeter: INTEGRATED_METER,
};

/**
 * Strings come in pairs, so an entry's maxNumberOfPvStrings is twice its maxNumberOfMppt: 4 and 2,
 * or 6 and 3.
 */
const LARGE = {
  ...LINE,
  emsTypes: [null, EmsType.SECOND_GENERATION],
  manual: SYSTEM.BRANA.BRANA_20_30,
  maxTowers: 5,
  modulesPerTower: { min: 5, max: 15 },
  inputStyle: PAIRED_STRINGS,
  meters: [SMART_METER, COMMERCIAL_METER],
  defaultEnergyFlowMeter: SMART_METER,
};

/** In the order in which the installer may choose them. */
export const BRANAS = {
  [SystemId.TIRVANE_BRANA_6]: {
    ...SECOND_GENERATION,
    appId: 'App.TIRVANE.Brana6',
    hasAvuBox: true,
    maxTowers: 3,
    maxNumberOfPvStrings: 2,
    pictures: 'brana-6',
  },
  [SystemId.TIRVANE_BRANA_10]: FIRST_GENERATION,
  [SystemId.TIRVANE_BRANA_10_GEN_2]: {
    ...SECOND_GENERATION,
    appId: 'App.TIRVANE.Brana10.Gen2',
    hasAvuBox: true,
    maxTowers: 3,
    maxNumberOfPvStrings: 3,
    pictures: 'brana-10-15',
  },
  [SystemId.TIRVANE_BRANA_15]: {
    ...SECOND_GENERATION,
    appId: 'App.TIRVANE.Brana15',
    maxTowers: 4,
    maxNumberOfPvStrings: 3,
    pictures: 'brana-10-15',
  },
  [SystemId.TIRVANE_BRANA_20]: {
    ...LARGE,
    appId: 'App.TIRVANE.Brana.20',
    appAlias: 'Tirvane Brana 20',
    maxNumberOfPvStrings: 4,
    maxNumberOfMppt: 2,
    pictures: 'brana-20',
  },
  [SystemId.TIRVANE_BRANA_30]: {
    ...LARGE,
    appId: 'App.TIRVANE.Brana.30',
    appAlias: 'Tirvane Brana 30',
    maxNumberOfPvStrings: 6,
    maxNumberOfMppt: 3,
    pictures: 'brana-30',
  },
  // The partner's edition has this one and no choice.
  [SystemId.LUMBREL_BRANA_10]: {
    ...FIRST_GENERATION,
    systemType: SystemType.LUMBREL_BRANA,
    emsTypes: [],
    emsBoxLabel: Category.EMS_BOX_LABEL_LUMBREL,
    hasAvuBox: false,
  },
} satisfies Partial<Record<SystemId, BranaFacts>>;

/**
 * Because satisfies keeps the exact keys, this is the union of the ids above. A type annotation on
 * BRANAS would widen it to every SystemId.
 */
export type BranaId = keyof typeof BRANAS;
