import type { EdgeMethod } from './edge-method.ts';
import { CHANNELS } from './edge/channels.ts';
import { CONFIGURATION } from './edge/configuration.ts';
import { HISTORY } from './edge/history.ts';
import { routes } from './edge/routes.ts';
import { simulation } from './edge/simulation.ts';

/** What an Edge itself answers. */
export const EDGE_METHODS: Record<string, EdgeMethod> = {
  ...CHANNELS,
  ...CONFIGURATION,
  ...HISTORY,
  simulation,
  routes: routes(() => EDGE_METHODS),
};
