/*
 * Builds the grid chart and describes the details of a grid meter. Sold and bought are two views
 * of one signed power when drawn as lines, and two energy counters when drawn as bars. Where the
 * site can be restricted, outages and restrictions are added on a right axis of their own: as
 * boxes over the affected time for lines, as seconds for bars. The phases are added on request.
 */
import type { ChartDefinition, DisplayValue, Series } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ENERGY_AXIS, type YAxis } from '@shared/components/chart/plot';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { GRID_MODE, GridMode, hasRestriction, RESTRICTION_MODE } from '@shared/edge/grid-state';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { ChartAnnotationState } from '@shared/type/enums';
import type { Translate } from '@shared/type/translate';
import { ValueConverter } from '@shared/utils/history-utils';
import type { Details } from '../../details-page';
import { getPhaseInputs, getPhaseValues } from '../../phase-accurate';
import { BOUGHT, GRID_POWER, OFF_GRID_TIME, RESTRICTION_TIME, SOLD } from './grid-channels';

const { ON, OFF_HIDDEN } = ChartAnnotationState;

/** A step's value is the mean of its states: anything above the usual one means that it happened. */
const LIMITATIONS = [
  {
    name: 'GRID_STATES.OFF_GRID',
    state: GRID_MODE,
    usual: GridMode.ON_GRID,
    time: OFF_GRID_TIME,
    color: 'rgb(139,0,0)',
    darkColor: 'rgb(255,107,107)',
  },
  { name: 'GRID_STATES.RESTRICTION', state: RESTRICTION_MODE, usual: 0, time: RESTRICTION_TIME, color: 'rgb(255,165,0)' },
];

/**
 * The overview passes showPhases; a caller that omits it gets the chart without phases.
 */
export function gridChart({ config, chartType, translate }: ChartContext, showPhases = false): ChartDefinition {
  const isLine = chartType === 'line';
  // Both limitations depend on this one condition, so a site that cannot be restricted shows no
  // outages either, and the right axis is dropped too.
  const limitations = hasRestriction(config) ? LIMITATIONS : [];
  const phases = showPhases ? { power: GRID_POWER } : undefined;
  // Only lines need this: -500 becomes 0.5 sold. In bars the counter is positive already and would
  // be turned into 0. The converter for bought power can stay on in both cases, as it leaves
  // positive values alone.
  const toSold = isLine ? ValueConverter.POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE : undefined;
  // Lines show a state on this axis, bars a duration.
  const stateAxis: YAxis = {
    ...(isLine ? { unit: YAxisType.RELAY, customTitle: translate.instant('General.state') } : { unit: YAxisType.TIME }),
    yAxisId: ChartAxis.RIGHT,
    displayGrid: false,
  };
  return {
    input: [
      { name: 'GridSell', scale: 1000, powerChannel: GRID_POWER, energyChannel: SOLD, converter: toSold },
      { name: 'GridBuy', scale: 1000, powerChannel: GRID_POWER, energyChannel: BOUGHT, converter: ValueConverter.NEGATIVE_AS_ZERO },
      ...limitations.map(({ state, time }) => ({ name: state, scale: 1, powerChannel: state, energyChannel: time })),
      ...getPhaseInputs(phases),
    ],
    output: (data, times) => [
      {
        name: translate.instant('General.gridSellAdvanced'),
        nameSuffix: totals => totals[SOLD],
        converter: () => data['GridSell'],
        color: Colors.PURPLE,
        stack: 1,
      },
      {
        name: translate.instant('General.gridBuyAdvanced'),
        nameSuffix: totals => totals[BOUGHT],
        converter: () => data['GridBuy'],
        color: Colors.BLUE_GREY,
        stack: 0,
      },
      ...limitations.map(({ name, state, usual, time, ...colors }): DisplayValue => {
        // For lines a mean of 1.5 against a usual 1 gives ON, while null or a value at or below
        // the usual one gives OFF_HIDDEN. For bars the seconds are kept and null becomes 0. The
        // rest of the limitation's fields are spread into the display value as colors, so a field
        // added to LIMITATIONS ends up there unless it is taken out first.
        const series = data[state]?.map(value => (isLine ? (value != null && value > usual ? ON : OFF_HIDDEN) : (value ?? 0)));
        return {
          name: translate.instant(name),
          // Keyed by the time channel, since the total is a duration and not a state.
          nameSuffix: totals => totals[time],
          converter: () => series,
          ...colors,
          stack: 2,
          yAxisId: ChartAxis.RIGHT,
          boxes: isLine && series ? getLimitationEpochs(series).map(({ start, end }) => ({ from: times[start], to: times[end] })) : [],
        };
      }),
      ...getPhaseValues(phases, data),
    ],
    yAxes: limitations.length > 0 ? [ENERGY_AXIS, stateAxis] : [ENERGY_AXIS],
    tooltip: { formatNumber: '1.0-2' },
  };
}

/** The first and the last step of each run. */
function getLimitationEpochs(series: Series): { start: number; end: number }[] {
  const epochs: { start: number; end: number }[] = [];
  series.forEach((value, index) => {
    // Before the first step there is undefined, which is not ON, so a run at the very start opens
    // a new entry. If the previous step was ON, an entry has been pushed already, which is why the
    // last one can be extended without a check.
    if (value === ON && series[index - 1] === ON) {
      epochs.at(-1)!.end = index;
    } else if (value === ON) {
      // A run of one step starts and ends at the same index. As the end is updated with each step,
      // a run that reaches the end of the series needs no closing.
      epochs.push({ start: index, end: index });
    }
  });
  return epochs;
}

/**
 * Disabled meters are left out, so they get no button and do not count when the only meter is
 * given the general name.
 */
export function getGridMeters(config: EdgeConfig): EdgeComponent[] {
  return Object.values(config.components).filter(component => component.isEnabled && config.isTypeGrid(component));
}

/** Whichever meter is named, the chart is that of the whole site. */
export function getGridDetails(config: EdgeConfig, component: EdgeComponent, translate: Translate): Details {
  // A sole grid meter is called simply the grid; with several, the alias tells them apart. Current
  // and voltage are offered for grid meters only.
  const isGridMeter = config.isTypeGrid(component);
  return {
    name: isGridMeter && getGridMeters(config).length === 1 ? translate.instant('General.grid') : component.alias,
    chart: {
      name: translate.instant('General.TOTAL'),
      color: Colors.BLUE,
      power: GRID_POWER,
      phases: { power: GRID_POWER },
      formatNumber: '1.0-2',
    },
    hasCurrentAndVoltage: isGridMeter,
  };
}
