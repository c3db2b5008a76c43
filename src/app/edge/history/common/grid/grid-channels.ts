/**
 * Holds the channel addresses for the grid chart and the grid tile, so inputs, totals and lines go
 * by the same strings.
 */
export const GRID_POWER = '_sum/GridActivePower';
export const BOUGHT = '_sum/GridBuyActiveEnergy';
export const SOLD = '_sum/GridSellActiveEnergy';
export const RESTRICTION_TIME = 'ctrlEssLimiter14a0/CumulatedRestrictionTime';
export const OFF_GRID_TIME = '_sum/GridModeOffGridTime';
