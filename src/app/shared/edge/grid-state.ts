import type { EdgeConfig } from './edge-config';
import type { ChannelValue, ChannelValues } from '@shared/type/channel-value';
import { quiet, type ShownState, warning } from '@shared/type/state';

export const GRID_MODE = '_sum/GridMode';
export const RESTRICTION_MODE = 'ctrlEssLimiter14a0/RestrictionMode';
const RESTRICTED = 1;

/** Of the whole site and of a single inverter. Some screens show the names. */
export enum GridMode {
  UNDEFINED = 0,
  ON_GRID = 1,
  OFF_GRID = 2,
}

export function isControllerEnabled(config: EdgeConfig, factoryId: string): boolean {
  return config.getComponentsByFactory(factoryId).some(({ isEnabled }) => isEnabled);
}

/** Whether the grid operator can restrict the site. */
export function hasRestriction(config: EdgeConfig): boolean {
  return isControllerEnabled(config, 'Controller.Ess.Limiter14a');
}

/** Whether something keeps the site from buying and selling as it likes. */
export function gridState(values: ChannelValues): ShownState {
  if (values[GRID_MODE] === GridMode.OFF_GRID) {
    return warning('GRID_STATES.OFF_GRID');
  }
  return values[RESTRICTION_MODE] === RESTRICTED ? warning('GRID_STATES.RESTRICTION') : quiet('GRID_STATES.NO_EXTERNAL_LIMITATION');
}

/** Being cut off from the grid says more than being restricted at it. */
export function gridIcon(gridMode: ChannelValue, restrictionMode: ChannelValue): string {
  if (gridMode === GridMode.OFF_GRID) {
    return 'ax-offgrid';
  }
  return restrictionMode === RESTRICTED ? 'ax-grid-restriction' : 'ax-grid';
}

/** As a card's frame takes it. */
export function getCurrentGridIcon(values: ChannelValues): { name: string; color: string; size: string } {
  return { name: gridIcon(values[GRID_MODE], values[RESTRICTION_MODE]), color: 'dark', size: '' };
}
