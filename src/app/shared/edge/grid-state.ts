import type { EdgeConfig } from './edge-config';
import { GridMode } from '@shared/type/enums';
import type { ChannelValue } from '@shared/type/channel-value';

export const GRID_MODE = '_sum/GridMode';
export const RESTRICTION_MODE = 'ctrlEssLimiter14a0/RestrictionMode';
const RESTRICTED = 1;

/** Whether the grid operator can restrict the site. */
export function hasRestriction(config: EdgeConfig): boolean {
  return config.getComponentsByFactory('Controller.Ess.Limiter14a').some(({ isEnabled }) => isEnabled);
}

/** Being cut off from the grid says more than being restricted at it. */
export function gridIcon(gridMode: ChannelValue, restrictionMode: ChannelValue): string {
  if (gridMode === GridMode.OFF_GRID) {
    return 'ax-offgrid';
  }
  return restrictionMode === RESTRICTED ? 'ax-grid-restriction' : 'ax-grid';
}
