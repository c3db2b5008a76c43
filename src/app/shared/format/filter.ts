/* Whether a line is shown for its value. Used as `Filter.NO_FILTER`. */
import type { ValueFilter } from '@shared/type/channel-value';
import { GridMode } from '@shared/edge/grid-state';

export const NO_FILTER: ValueFilter = () => true;

export const GRID_MODE_IS_OFF_GRID: ValueFilter = value => value === GridMode.OFF_GRID;

export const NOT_NULL_OR_UNDEFINED: ValueFilter = value => value != null;

export const HIDE_NEGATIVE_VALUES: ValueFilter = value => !(Number(value) < 0);
