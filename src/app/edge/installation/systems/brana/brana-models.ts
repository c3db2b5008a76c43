import type { AppProperties } from '@shared/jsonrpc/app-manager';
import { GridMeterCategory } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import type { EnergyFlowMeter, Mppt } from '../../answers';
import { AbstractBranaIbn } from './abstract-brana-ibn';
import { firstGenerationProperties } from './brana-app';
import { BRANA_6, BRANA_10, BRANA_10_GEN_2, BRANA_10_LUMBREL, BRANA_15, BRANA_20, BRANA_30 } from './brana-facts';

/** The first generation has no steps for its inputs and its meter: these answers are given. */
abstract class AbstractBrana10Ibn extends AbstractBranaIbn {
  override mppt: Mppt = { mppt1: true, mppt2: true };
  override energyFlowMeter: EnergyFlowMeter = { meter: GridMeterCategory.SMART_METER };

  protected override additonalBranaProperties(): AppProperties {
    return firstGenerationProperties(this);
  }
}

export class Brana10TirvaneIbn extends AbstractBrana10Ibn {
  constructor(translate: Translate) {
    super(BRANA_10, translate);
  }
}

export class Brana10LumbrelIbn extends AbstractBrana10Ibn {
  constructor(translate: Translate) {
    super(BRANA_10_LUMBREL, translate);
  }
}

export class Brana6Gen2TirvaneIbn extends AbstractBranaIbn {
  constructor(translate: Translate) {
    super(BRANA_6, translate);
  }
}

export class Brana10Gen2TirvaneIbn extends AbstractBranaIbn {
  constructor(translate: Translate) {
    super(BRANA_10_GEN_2, translate);
  }
}

export class Brana15Gen2TirvaneIbn extends AbstractBranaIbn {
  constructor(translate: Translate) {
    super(BRANA_15, translate);
  }
}

export class Brana20TirvaneIbn extends AbstractBranaIbn {
  constructor(translate: Translate) {
    super(BRANA_20, translate);
  }
}

export class Brana30TirvaneIbn extends AbstractBranaIbn {
  constructor(translate: Translate) {
    super(BRANA_30, translate);
  }
}
