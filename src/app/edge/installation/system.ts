import type { Translate } from '@shared/type/translate';
import type { AbstractIbn } from './abstract-ibn';
import { type SubSystemType, SystemId, type SystemType } from './enums';
import { GeneralIbn } from './general-ibn';

const MODELS: Partial<Record<string | number, new (translate: Translate) => AbstractIbn>> = { [SystemId.GENERAL]: GeneralIbn };

function build(id: string | number, translate: Translate): AbstractIbn | undefined {
  return Object.hasOwn(MODELS, id) ? new MODELS[id]!(translate) : undefined;
}

export const System = {
  getSystemObjectFromSystemId: (id: SystemId, translate: Translate) => build(id, translate),
  getSystemObjectFromSystemType: (type: SystemType, translate: Translate) => build(type, translate),
  getSystemObjectFromSubSystemType: (type: SubSystemType, translate: Translate) => build(type, translate),
};
