/*
 * Gives each Brana id a class of its own that is constructed with nothing but a translator.
 */
import type { Translate } from '@shared/type/translate';
import { SystemId } from '../../enums';
import { AbstractBranaIbn } from './abstract-brana-ibn';
import type { BranaId } from './branas';

/**
 * The returned class closes over the id, so the models differ in nothing else. BranaId admits only
 * ids that have an entry in BRANAS.
 */
function modelOf(systemId: BranaId) {
  return class extends AbstractBranaIbn {
    constructor(translate: Translate) {
      super(systemId, translate);
    }
  };
}

export const Brana6Gen2TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_6);
export const Brana10TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_10);
export const Brana10Gen2TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_10_GEN_2);
export const Brana15Gen2TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_15);
export const Brana20TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_20);
export const Brana30TirvaneIbn = modelOf(SystemId.TIRVANE_BRANA_30);
export const Brana10LumbrelIbn = modelOf(SystemId.LUMBREL_BRANA_10);
