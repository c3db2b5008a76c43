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
import { Maxil30AnschlussIbn, Maxil30NetztrennIbn, Maxil50Balancing } from './systems/maxil/component-maxils';
import { Maxil92Ibn } from './systems/maxil/maxil-92';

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

/** The catalogue of storage systems. Every call builds a fresh model, or none for what the catalogue doesn't hold. */
export const System = {
  getSystemObjectFromSystemId: builderOf(MODELS),
  getSystemObjectFromSystemType: builderOf(LINES),
  getSystemObjectFromSubSystemType: builderOf(SUB_SYSTEMS),
};
