/*
 * Defines a chart with current on the left axis and voltage on the right. One table of lines,
 * chosen by the nature of the component, drives both the channels asked for and the lines drawn,
 * so the two cannot drift apart.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { NATURES } from '@shared/edge/natures';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';

const CURRENT = { quantity: 'Current', key: 'Edge.History.CURRENT', yAxisId: ChartAxis.LEFT };
const VOLTAGE = { quantity: 'Voltage', key: 'Edge.History.VOLTAGE', yAxisId: ChartAxis.RIGHT };

/**
 * The darkest colours have a `darkColor` besides, since they would hardly show on a dark ground.
 */
const BY_PHASE = [
  { ...CURRENT, phase: 'L1', color: 'rgb(246,180,137)' },
  { ...CURRENT, phase: 'L2', color: 'rgb(238,120,42)' },
  { ...CURRENT, phase: 'L3', color: 'rgb(118,52,9)', darkColor: 'rgb(176,128,72)' },
  { ...VOLTAGE, phase: 'L1', color: 'rgb(255,0,0)' },
  { ...VOLTAGE, phase: 'L2', color: 'rgb(133,0,0)', darkColor: 'rgb(255,120,160)' },
  { ...VOLTAGE, phase: 'L3', color: 'rgb(71,0,0)', darkColor: 'rgb(255,205,215)' },
];

const AS_A_WHOLE = [
  { ...CURRENT, phase: '', color: 'rgb(253,197,7)' },
  { ...VOLTAGE, phase: '', color: 'rgb(255,0,0)' },
];

/** Current and voltage at one meter: of each phase if it tells them, else as a whole. */
export function currentVoltageChart({ config, componentId, translate }: ChartContext): ChartDefinition {
  // The nature of the component decides, not the data: a meter of this nature gets six lines, any
  // other component two.
  const hasPhases = config.hasComponentNature(NATURES.ElectricityMeter, componentId);
  const lines = hasPhases ? BY_PHASE : AS_A_WHOLE;
  return {
    input: lines.map(({ quantity, phase }) => ({
      name: quantity + phase,
      scale: 1000,
      powerChannel: `${componentId}/${quantity}${phase}`,
    })),
    // What is left in `look` after taking out the parts of the name is the axis and the colours,
    // which go to the line unchanged.
    output: data =>
      lines.map(({ quantity, phase, key, ...look }) => ({
        ...look,
        name: `${translate.instant(key)} ${phase}`.trim(),
        // Must be put together just like the `name` of the input, such as `CurrentL1`, or the line
        // finds no values.
        converter: () => data[quantity + phase],
        hideShadow: hasPhases,
      })),
    yAxes: [
      { unit: YAxisType.VOLTAGE, yAxisId: ChartAxis.RIGHT, displayGrid: false },
      { unit: YAxisType.CURRENT, yAxisId: ChartAxis.LEFT },
    ],
    tooltip: { formatNumber: '1.1-2' },
  };
}
