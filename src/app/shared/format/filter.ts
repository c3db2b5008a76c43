import type { ValueFilter } from '@shared/type/channel-value';
import { GridMode } from '@shared/type/enums';

export const NO_FILTER: ValueFilter = () => true;

export const GRID_MODE_IS_OFF_GRID: ValueFilter = value => value === GridMode.OFF_GRID;
