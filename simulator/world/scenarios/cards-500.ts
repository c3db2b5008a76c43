/*
 * Adds 500 switches to the components of the family home and gives the site one owner.
 */
import { component } from '../plans.ts';
import type { Scenario } from '../world.ts';
import { account, on } from './accounts.ts';
import { FAMILY_HOME } from './sites.ts';

const CARDS = 500;

/** One site with more cards than anybody has. */
export function cards500(): Scenario {
  // Ids count from 0, aliases from 1. Index 9 becomes `Schalter 10`, is on because 9 % 3 is 0, and
  // uses `io0/Relay2`; the relays repeat after eight.
  const switches = Array.from({ length: CARDS }, (_, index) => [
    `ctrlIoFixDigitalOutput${index}`,
    component('Controller.Io.FixDigitalOutput', `Schalter ${index + 1}`, {
      isOn: index % 3 === 0,
      outputChannelAddress: `io0/Relay${1 + (index % 8)}`,
    }),
  ]);
  return {
    users: { 'owner@example.com': account('Olga Eigner', 'owner', on('owner', 'edge0')) },
    edges: { edge0: { ...FAMILY_HOME, components: { ...FAMILY_HOME.components, ...Object.fromEntries(switches) } } },
  };
}
