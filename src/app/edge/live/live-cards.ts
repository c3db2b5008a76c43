import type { Type } from '@angular/core';
import type { Edge } from '../../shared/components/edge/edge';
import { AUTARCHY, RatioCard, SELF_CONSUMPTION } from './common/ratio/ratio-card';
import { GridCard } from './common/grid/grid-card';
import { FixActivePowerCard } from './Controller/Ess/FixActivePower/fix-active-power-card';

interface CardPlace {
  readonly column: 'left' | 'middle';
  /** A row without a card shows nothing. */
  readonly card?: Type<unknown>;
  readonly inputs?: Record<string, unknown>;
  readonly isAllowed?: (edge: Edge) => boolean;
}

/** Which card stands for which entry of a configuration's widgets, and where. */
export const LIVE_CARDS: Record<string, CardPlace> = {
  Common_Autarchy: { column: 'middle', card: RatioCard, inputs: { ratio: AUTARCHY } },
  Common_Selfconsumption: { column: 'middle', card: RatioCard, inputs: { ratio: SELF_CONSUMPTION } },
  Grid: { column: 'middle', card: GridCard },
  'Controller.Ess.FixActivePower': { column: 'middle', card: FixActivePowerCard },
};
