/*
 * Checks which controllers stand on which storage card and in what order, with each card reduced
 * to the ids of its headings.
 */
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { storageCards } from './power-cards';

// The schedule may be an array, JSON text or a single id. Its order counts within a card: c stands
// before a on ess1, because it is scheduled first.
test.each([
  {
    scheduled: ['c', 'gone', 'orphan', 'b', 'a'],
    shown: [
      ['ess0', 'b'],
      ['ess1', 'c', 'a'],
    ],
  },
  {
    scheduled: '["c","b","a"]',
    shown: [
      ['ess0', 'b'],
      ['ess1', 'c', 'a'],
    ],
  },
  { scheduled: 'a', shown: [['ess0'], ['ess1', 'a']] },
])('the scheduled $scheduled stand with their own storage systems, and what is only named is left out', ({ scheduled, shown }) => {
  const balancing = (essId: string): [string, object] => ['Controller.Symmetric.Balancing', { 'ess.id': essId }];
  const config = createConfig({
    ess0: ['Ess.Rack', { 'battery.id': 'battery0' }],
    ess1: ['Ess.Rack'],
    battery0: ['Battery.Home'],
    a: balancing('ess1'),
    b: balancing('ess0'),
    c: balancing('ess1'),
    orphan: balancing('ess7'),
    unscheduled: balancing('ess0'),
    scheduler0: ['Scheduler.AllAlphabetically', { 'controllers.ids': scheduled }],
  });
  // Groups without a heading only continue the block above them, so they drop out here.
  const blocks = storageCards(config, { instant: String }).map(({ groups }) => groups.flatMap(({ heading }) => heading?.id ?? []));
  expect(blocks).toEqual(shown);
});
