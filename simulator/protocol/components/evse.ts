/*
 * Answers getSchedule with the mode and the managed consumption for each time that scheduleOf asks
 * about.
 */
import { evseMode } from '../../world/factories/load-controllers.ts';
import { scheduleOf } from '../../world/schedule.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

export const EVSE: Record<string, EdgeMethod> = {
  getSchedule: forRole('guest', {}, ({ edge, componentId, now }) =>
    scheduleOf(edge.readings, now, time => {
      // The mode is also the index into the list below: mode 2 gives 6000.
      const mode = evseMode(edge.config.components[componentId].properties, time);
      return { mode, managedConsumption: [0, 4_140, 6_000, 11_000][mode] };
    }),
  ),
};
