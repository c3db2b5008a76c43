/*
 * Runs placeCards with the real tables of cards on made-up sites and compares the keys of each
 * column, order included. The compiler is imported first because the cards' decorators need it at
 * run time.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import { CONTROLLER_CARDS } from './controller-cards';
import { placeCards } from './place-cards';

/**
 * A key is the widget's name, a blank and the component's id, so a card for the whole site ends in
 * a blank.
 */
const STANDARD = ['Common_Autarchy ', 'Common_Selfconsumption ', 'Storage ', 'Grid ', 'Common_Production ', 'Consumption '];

// In the last case system1 is configured before system0, yet system0 is expected first, and
// system2, being disabled, gets no card.
test.each<[string, string, Parameters<typeof createConfig>[0], string[], string[]]>([
  ['a site with a storage alone', '2018.8', { ess0: ['Ess.Rack'] }, ['Energymonitor '], ['Storage ', 'Consumption ']],
  ['an old site, which tells little about itself', '2018.7', {}, ['Energymonitor '], STANDARD],
  [
    'a site with systems to start, a cluster of charging stations and a component that is switched off',
    '2025.4.1',
    {
      evcsCluster0: ['Evcs.Cluster.PeakShaving'],
      system1: ['System.Tirvane.Gravor.S'],
      system0: ['System.Tirvane.Gravor.S'],
      system2: ['System.Tirvane.Gravor.S', { enabled: false }],
    },
    ['System.Tirvane.Gravor.S system0', 'System.Tirvane.Gravor.S system1'],
    ['Evcs.Cluster.PeakShaving evcsCluster0'],
  ],
])('the cards of %s', (_, version, components, left, middle) => {
  const edge = createEdge({ version });
  const cards = placeCards(edge, createConfig(components, edge), CONTROLLER_CARDS);
  const keysIn = (place: string) => cards.filter(({ column }) => column === place).map(({ key }) => key);
  expect([keysIn('left'), keysIn('middle')]).toEqual([left, middle]);
});
