/*
 * Assigns a component, a column and fixed inputs to the names of widgets. placeCards looks a name
 * up here before it turns to the controllers' table, so an entry here wins over one of the same
 * name there. Several entries may share a component and differ in their inputs alone, as those of
 * RatioCard and GravorCard do.
 */
import type { Type } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { WidgetName } from '@shared/edge/widgets';
import { ConsumptionCard } from './common/consumption/consumption-card';
import { ProductionCard } from './common/production/production-card';
import { AUTARCHY, RatioCard, SELF_CONSUMPTION } from './common/ratio/ratio-card';
import { GridCard } from './common/grid/grid-card';
import { StorageComponent } from './common/storage/storage-card';
import { EnergymonitorComponent } from './common/energy-monitor/energy-monitor-card';
import { GravorCard } from './system/gravor/gravor-card';

export interface CardPlace {
  readonly column: 'left' | 'middle';
  readonly card: Type<unknown>;
  /**
   * For a widget of a single component, placeCards adds its componentId to a copy of these, and
   * would overwrite an input of that name.
   */
  readonly inputs?: Record<string, unknown>;
  /**
   * Without this function the card is allowed. With it, undefined counts as a refusal, and the
   * component is missing as long as there is no configuration.
   */
  readonly isAllowed?: (edge: Edge, component?: EdgeComponent) => boolean | undefined;
}

/** Which card stands for which entry of a configuration's widgets, and where. */
export type CardTable = Partial<Record<WidgetName, CardPlace>>;

/** The cards that come with the page. Those of controllers follow from `controller-cards.ts`. */
export const LIVE_CARDS: CardTable = {
  Energymonitor: { column: 'left', card: EnergymonitorComponent },
  Common_Autarchy: { column: 'middle', card: RatioCard, inputs: { ratio: AUTARCHY } },
  Common_Selfconsumption: { column: 'middle', card: RatioCard, inputs: { ratio: SELF_CONSUMPTION } },
  Storage: { column: 'middle', card: StorageComponent },
  Grid: { column: 'middle', card: GridCard },
  Common_Production: { column: 'middle', card: ProductionCard },
  Consumption: { column: 'middle', card: ConsumptionCard },

  'System.Tirvane.Gravor.S': { column: 'left', card: GravorCard, inputs: { title: 'Tirvane Gravor S' } },
  'System.Tirvane.Gravor.L': { column: 'left', card: GravorCard, inputs: { title: 'Tirvane Gravor L' } },
};
