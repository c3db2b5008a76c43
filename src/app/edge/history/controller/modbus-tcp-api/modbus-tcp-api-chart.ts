/*
 * Builds the chart definition for the set-points of one controller. Each set-point's id names an
 * input, and the output reads the series back from the data under that same name, so both must go
 * through the same list.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ENERGY_AXIS } from '@shared/components/chart/plot';
import { getTranslatedChannel, setPointsOf } from '@shared/edge/set-points';

const MAIN_COLOR = 'rgb(214,28,28)';
/**
 * Used in turn from the second set-point on: index 1 takes entry 0, index 5 entry 4, and index 6
 * entry 0 again.
 */
const COLORS = ['rgb(191,144,33)', 'rgb(162,191,33)', 'rgb(86,191,33)', 'rgb(33,191,165)', 'rgb(33,115,191)'];

/** What other systems have asked of the storage. */
export function modbusTcpApiChart({ config, componentId, translate }: ChartContext): ChartDefinition {
  const setPoints = setPointsOf(config.getComponent(componentId));
  return {
    input: setPoints.map(id => ({ name: id, scale: 1000, powerChannel: `${componentId}/${id}` })),
    output: data =>
      setPoints.map((id, index) => {
        // A set-point without a translation key appears under its bare id.
        const key = getTranslatedChannel(id);
        const color = index === 0 ? MAIN_COLOR : COLORS[(index - 1) % COLORS.length];
        return { name: key ? translate.instant(key) : id, color, converter: () => data[id] };
      }),
    yAxes: [ENERGY_AXIS],
    tooltip: { formatNumber: '1.1-2' },
  };
}
