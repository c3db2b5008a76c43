/*
 * Builds the world of a named scenario. The scenario function gets the clock's current time, the
 * world the clock itself.
 */
import type { Clock } from '../clock.ts';
import { demo } from './demo.ts';
import { World, type Scenario } from './world.ts';

const SCENARIOS: Record<string, (now: number) => Scenario> = { demo };

export function buildWorld(name: string, clock: Clock): World {
  if (!Object.hasOwn(SCENARIOS, name)) {
    throw new Error(`Unknown scenario "${name}". There are: ${Object.keys(SCENARIOS).join(', ')}`);
  }
  return new World(clock, SCENARIOS[name](clock.now()));
}
