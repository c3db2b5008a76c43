/*
 * Two functions turn the entries of a schedule into the axes and datasets of a chart. The first
 * draws the prices as bars, one dataset for each state of the storage, the second draws powers as
 * lines, and both add the state of charge on the percent axis.
 */
import { Colors } from '@shared/components/chart/colors';
import { RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import type { DrawSchedule } from '@shared/components/chart/schedule-chart';
import { forecastLines, POWER_AXIS, powerLine, priceAxis, priceBars, socStyle, tariffStyles } from '@shared/components/chart/schedule-plot';
import type { ScheduleEntry } from '@shared/jsonrpc/component';
import { ChartAxis } from '@shared/type/chart-axis';
import { ValueConverter } from '@shared/utils/history-utils';
import { State } from '@shared/utils/time-of-use-tariff-utils';
import { ControlMode } from './control-mode';

const { NEGATIVE_AS_ZERO, POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE } = ValueConverter;

/** Each price in the colour of what the storage does at it. */
export const getScheduleChartData: DrawSchedule<ScheduleEntry> = (schedule, { translate, currency, properties }) => {
  // Index i in both arrays belongs to the same entry. They go to priceBars side by side, so
  // neither may be filtered alone.
  const [prices, states] = [schedule.map(({ price }) => price), schedule.map(({ state }) => state)];
  const mayCharge = properties['controlMode'] === ControlMode.CHARGE_CONSUMPTION;
  const bars = tariffStyles(translate).flatMap(({ state, ...style }) => {
    const dataset = priceBars(style, prices, states, state);
    // Bars for charging from the grid stay if the control mode permits it or if the schedule holds
    // such a price anyway. In the other mode, data of [null, null] drops the dataset, while [null,
    // 12] keeps it.
    return state !== State.ChargeGrid || mayCharge || dataset.data.some(price => price !== null) ? [dataset] : [];
  });
  // The line of the grid's power names RIGHT_2, the same id as the third axis here. The two must
  // change together.
  return {
    chartType: 'bar',
    yAxes: [priceAxis(currency), RIGHT_PERCENT_AXIS, { ...POWER_AXIS, yAxisId: ChartAxis.RIGHT_2, displayGrid: false }],
    datasets: [
      ...bars,
      { ...socStyle(translate), order: 0, data: schedule.map(({ soc }) => soc) },
      powerLine(
        { name: translate.instant('General.gridBuyAdvanced'), color: Colors.BLUE_GREY, yAxisId: ChartAxis.RIGHT_2, order: 2, hidden: true },
        schedule.map(({ grid }) => NEGATIVE_AS_ZERO(grid)),
      ),
    ],
  };
};

/** The powers that the plan rests on. */
export const getForecastChartData: DrawSchedule<ScheduleEntry> = (schedule, { translate }) => {
  // One signed power feeds two lines, charging being negative: -2000 shows as 2000 on the line for
  // charging and as 0 on that for discharging.
  const storage = schedule.map(({ ess }) => ess);
  return {
    chartType: 'line',
    yAxes: [POWER_AXIS, RIGHT_PERCENT_AXIS],
    datasets: [
      ...forecastLines(schedule, translate),
      powerLine(
        { name: translate.instant('General.consumption'), color: Colors.YELLOW },
        schedule.map(({ consumption }) => consumption),
      ),
      powerLine(
        { name: translate.instant('General.CHARGE'), color: Colors.GREEN, hidden: true },
        storage.map(POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE),
      ),
      powerLine({ name: translate.instant('General.DISCHARGE'), color: Colors.RED, hidden: true }, storage.map(NEGATIVE_AS_ZERO)),
      { ...socStyle(translate), order: 1, data: schedule.map(({ soc }) => soc) },
    ],
  };
};
