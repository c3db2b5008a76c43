/*
 * Turns the schedule of a charge point's controller into two charts, one of prices coloured by
 * mode and one of powers. Both functions keep no state: they get the entries along with currency
 * or translate, and return chart type, axes and datasets.
 */
import { Colors } from '@shared/components/chart/colors';
import type { DrawSchedule } from '@shared/components/chart/schedule-chart';
import { forecastLines, POWER_AXIS, powerLine, priceAxis, priceBars } from '@shared/components/chart/schedule-plot';
import type { ScheduleEntry } from '@shared/jsonrpc/component';

/** The controller's property holds the name, its schedule the number. */
export enum Mode {
  ZERO = 0,
  MINIMUM = 1,
  SURPLUS = 2,
  FORCE = 3,
}

export interface EvseScheduleEntry extends Omit<ScheduleEntry, 'state' | 'ess' | 'soc'> {
  readonly mode: Mode | null;
  /** W that the controller itself decides about. */
  readonly managedConsumption: number | null;
}

/**
 * Each row becomes one dataset, in this order. The mode is split off and the rest goes to
 * priceBars as the style, so a field added here must be one that a style knows.
 */
const BARS = [
  { mode: Mode.ZERO, name: 'No Charge', color: 'rgb(0,0,0)', darkColor: 'rgb(236,238,244)' },
  { mode: Mode.MINIMUM, name: 'Minimum', color: 'rgb(25,19,82)', darkColor: 'rgb(150,140,255)', frameColor: 'rgb(51,102,0)' },
  { mode: Mode.SURPLUS, name: 'Surplus PV', color: 'rgb(51,102,0)', darkColor: 'rgb(112,168,56)' },
  { mode: Mode.FORCE, name: 'Force Charge', color: 'rgb(0,204,204)', opacity: 0.5 },
];

/** Each price in the colour of the mode that is planned at it. */
export const getScheduleChartData: DrawSchedule<EvseScheduleEntry> = (schedule, { currency }) => {
  // Two lists of the same length, so that an index means the same entry in both. With modes 2 and
  // 3, the first price belongs to the bars of SURPLUS and the second to those of FORCE.
  const [prices, modes] = [schedule.map(({ price }) => price), schedule.map(({ mode }) => mode)];
  return {
    chartType: 'bar',
    yAxes: [priceAxis(currency)],
    datasets: BARS.map(({ mode, ...style }) => priceBars(style, prices, modes, mode)),
  };
};

/** The powers that the plan rests on. */
export const getPowerChartData: DrawSchedule<EvseScheduleEntry> = (schedule, { translate }) => ({
  chartType: 'line',
  yAxes: [POWER_AXIS],
  datasets: [
    ...forecastLines(schedule, translate),
    powerLine(
      { name: 'Consumption', color: Colors.YELLOW, hidden: true },
      schedule.map(({ consumption }) => consumption),
    ),
    powerLine(
      { name: 'Managed Consumption', color: Colors.ORANGE, fillColor: Colors.YELLOW },
      schedule.map(({ managedConsumption }) => managedConsumption),
    ),
  ],
});
