import { links } from '@environments/links';
import type { Translate } from '@shared/type/translate';
import type { AbstractIbn } from './abstract-ibn';
import { SubSystemType, SystemId, SystemType } from './enums';
import { GeneralIbn } from './general-ibn';
import {
  Brana6Gen2TirvaneIbn,
  Brana10Gen2TirvaneIbn,
  Brana10LumbrelIbn,
  Brana10TirvaneIbn,
  Brana15Gen2TirvaneIbn,
  Brana20TirvaneIbn,
  Brana30TirvaneIbn,
} from './systems/brana/brana-models';
import type { BranaFacts } from './systems/brana/brana-facts';
import { BRANAS } from './systems/brana/branas';
import { Maxil30AnschlussIbn, Maxil30NetztrennIbn, Maxil50Balancing } from './systems/maxil/component-maxils';
import { Maxil92Ibn } from './systems/maxil/maxil-92';
import { MAXILS } from './systems/maxil/maxils';

type Model = new (translate: Translate) => AbstractIbn;

const MODELS: Record<SystemId, Model> = {
  [SystemId.GENERAL]: GeneralIbn,
  [SystemId.TIRVANE_BRANA_10]: Brana10TirvaneIbn,
  [SystemId.TIRVANE_BRANA_10_GEN_2]: Brana10Gen2TirvaneIbn,
  [SystemId.TIRVANE_BRANA_6]: Brana6Gen2TirvaneIbn,
  [SystemId.TIRVANE_BRANA_15]: Brana15Gen2TirvaneIbn,
  [SystemId.TIRVANE_BRANA_20]: Brana20TirvaneIbn,
  [SystemId.TIRVANE_BRANA_30]: Brana30TirvaneIbn,
  [SystemId.LUMBREL_BRANA_10]: Brana10LumbrelIbn,
  [SystemId.MAXIL_30_ANSCHLUSS]: Maxil30AnschlussIbn,
  [SystemId.MAXIL_30_NETZTRENNSTELLE]: Maxil30NetztrennIbn,
  [SystemId.MAXIL_50_BALANCING]: Maxil50Balancing,
  [SystemId.MAXIL_92]: Maxil92Ibn,
};

// Until the installer has said more, one model stands for its whole line or sub-system, and asks which one it is.
const LINES: Record<SystemType, Model> = {
  [SystemType.TIRVANE_BRANA]: Brana10TirvaneIbn,
  [SystemType.LUMBREL_BRANA]: Brana10LumbrelIbn,
  [SystemType.MAXIL]: Maxil92Ibn,
};

const SUB_SYSTEMS: Record<SubSystemType, Model> = {
  [SubSystemType.MAXIL_30]: Maxil30AnschlussIbn,
  [SubSystemType.MAXIL_50]: Maxil50Balancing,
  [SubSystemType.MAXIL_92]: Maxil92Ibn,
};

function builderOf<Key extends string | number>(models: Record<Key, Model>) {
  return (key: Key | undefined, translate: Translate): AbstractIbn | undefined =>
    key !== undefined && Object.hasOwn(models, key) ? new models[key](translate) : undefined;
}

const BRANA_FACTS: Partial<Record<SystemId, BranaFacts>> = BRANAS;
const { SYSTEM, RUNDSTEUER } = links.MANUALS;

/** The catalogue of storage systems, and of their manuals. */
export const System = {
  // Every call builds a fresh model, or none for what the catalogue doesn't hold.
  getSystemObjectFromSystemId: builderOf(MODELS),
  getSystemObjectFromSystemType: builderOf(LINES),
  getSystemObjectFromSubSystemType: builderOf(SUB_SYSTEMS),

  getSubSystemTypeLink: (subSystem: SubSystemType | undefined): string | undefined =>
    Object.values(MAXILS).find(system => system.subSystem === subSystem)?.manual,

  /** Its inverter is set up by hand, for which the installer needs a certain laptop. */
  showNoteForSubsystemSelection: (subSystem: SubSystemType | undefined): boolean => subSystem === SubSystemType.MAXIL_92,

  /** Of those among which the installer chooses. */
  isBranaSystemSelected: (systemId: SystemId | undefined): boolean =>
    systemId !== undefined && Boolean(BRANA_FACTS[systemId]?.emsTypes.length),

  getBranaSystemInstructionsLink: (systemId: SystemId): string =>
    System.isBranaSystemSelected(systemId) ? BRANA_FACTS[systemId]!.manual : SYSTEM.BRANA.BRANA_GEN_2,

  /** How a ripple-control receiver is connected. */
  getRundsteuerManual: (systemId: SystemId): string => BRANA_FACTS[systemId]?.rundsteuerManual ?? RUNDSTEUER.BRANA,
};
