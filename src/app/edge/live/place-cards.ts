import type { Type } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { WidgetClassName } from '@shared/edge/widgets';
import { type CardPlace, type CardTable, LIVE_CARDS } from './live-cards';

export interface PlacedCard {
  /** Tells the cards of a screen apart. */
  readonly key: string;
  readonly column: CardPlace['column'];
  readonly card: Type<unknown>;
  readonly inputs: Record<string, unknown>;
}

/** Nearly every site has them: so long as its configuration is on its way, they stand in their places already. */
const LIKELY_CLASSES: WidgetClassName[] = [
  'Energymonitor',
  'Common_Autarchy',
  'Common_Selfconsumption',
  'Storage',
  'Grid',
  'Common_Production',
  'Consumption',
];

/** The cards of a site in the order of the screen: those about all of it, then those about single components. */
export function placeCards(edge: Edge, config: EdgeConfig | null, controllerCards: CardTable): PlacedCard[] {
  const { classes, list } = config?.widgets ?? { classes: LIKELY_CLASSES, list: [] };
  const placed: PlacedCard[] = [];
  for (const { name, componentId } of [...classes.map(name => ({ name, componentId: '' })), ...list]) {
    const place = LIVE_CARDS[name] ?? controllerCards[name];
    if (!place) {
      continue;
    }
    const { card, column, inputs, isAllowed } = place;
    // A component may be listed for what it is and for what it can do. It has one card nevertheless.
    const isPlaced = componentId && placed.some(other => other.card === card && other.inputs['componentId'] === componentId);
    if (!isPlaced && (!isAllowed || isAllowed(edge, config?.getComponent(componentId)))) {
      placed.push({ key: `${name} ${componentId}`, column, card, inputs: componentId ? { ...inputs, componentId } : { ...inputs } });
    }
  }
  return placed;
}
