/*
 * Answers getSchedule with the tariff state, the planned discharge and the charge for each time;
 * soc is the first value in charge, or null without one.
 */
import { tariffState } from '../../world/factories/storage-controllers.ts';
import { scheduleOf } from '../../world/schedule.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

export const TARIFF: Record<string, EdgeMethod> = {
  getSchedule: forRole('guest', {}, ({ edge, componentId, now }) =>
    scheduleOf(edge.readings, now, (time, { discharge, charge }) => ({
      state: tariffState(edge.config.components[componentId].properties, time),
      ess: discharge,
      soc: Object.values(charge)[0] ?? null,
    })),
  ),
};
