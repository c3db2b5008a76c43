/* What all charts have in common: `import { ChartConstants } from '@shared/libraries'`. */
import { HEAT_PUMP_SUFFIX } from './chart-texts';
import { BAR_CHART_DATALABELS, DEFAULT_EMPTY_SCREEN, HOVER_ENHANCE, YAXIS_TITLE_POSITION } from './plugins';

export { REQUEST_TIMEOUT } from '@shared/open-site/energy-queries';
export { DEFAULT_Y_SCALE_OPTIONS } from './canvas';
export { Colors } from './colors';
export { calculateStepSize, getScaleOptions, isDataSeriesPositive, NUMBER_OF_Y_AXIS_TICKS } from './y-scale';

export enum XAxisType {
  NUMBER,
  TIMESERIES,
}

export const NumberFormat = { NO_DECIMALS: '1.0-0' } as const;

export const LEGEND_LABEL_BG_OPACITY = 0.2;

/** Of a chart that has loaded nothing but gaps. */
export const EMPTY_DATASETS: readonly never[] = [];

/** Of a chart that couldn't be loaded. */
export const EMPTY_DATASET = [{ label: 'no Data available', data: [], hidden: false }] as const;

export const Plugins = {
  Datasets: { HOVER_ENHANCE },
  ToolTips: { HEAT_PUMP_SUFFIX },
  YAXIS_TITLE_POSITION,
  DEFAULT_EMPTY_SCREEN,
  BAR_CHART_DATALABELS,
};
