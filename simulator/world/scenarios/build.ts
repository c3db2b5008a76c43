/*
 * Finds a scenario by its name and builds its world as of the clock's current time.
 */
import type { Clock } from '../../clock.ts';
import { type Scenario, World } from '../world.ts';
import { cards500 } from './cards-500.ts';
import { demo } from './demo.ts';
import { edgeMode } from './edge-mode.ts';
import { hostile } from './hostile.ts';

const SCENARIOS: Record<string, (now: number) => Scenario> = { demo, 'edge-mode': edgeMode, 'cards-500': cards500, hostile };

export function buildWorld(name: string, clock: Clock): World {
  // Own keys only: a name such as `toString`, which every object literal inherits, would otherwise
  // pass for a scenario.
  if (!Object.hasOwn(SCENARIOS, name)) {
    throw new Error(`Unknown scenario "${name}". There are: ${Object.keys(SCENARIOS).join(', ')}`);
  }
  return new World(clock, SCENARIOS[name](clock.now()));
}
