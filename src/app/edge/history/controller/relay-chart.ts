import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ChronoUnit } from '@shared/components/chart/resolution';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { outputOf } from '@shared/edge/outputs';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';

/** Counts the seconds in which a controller's relay is on. */
export function activeTimeOf({ id }: EdgeComponent): string {
  return `${id}/CumulatedActiveTime`;
}

/** In pixels. There is no title above the axis. */
const MOST_LIFT = 30;

/** When the relays of some controllers were on; in longer periods, for how long. */
export function relayChart(
  controllers: readonly EdgeComponent[],
  nameOf: (controller: EdgeComponent) => string,
  { chartType, resolution }: Pick<ChartContext, 'chartType' | 'resolution'>,
): ChartDefinition {
  return {
    input: controllers.map(controller => ({
      name: controller.id,
      scale: 1,
      powerChannel: outputOf(controller)?.toString(),
      energyChannel: activeTimeOf(controller),
      // A step holds the share of it in which the relay was on. In a short one it was on or off.
      converter: ChronoUnit.isAtLeast(resolution.unit, 'Hours') ? undefined : Math.round,
    })),
    output: data =>
      controllers.map((controller, index) => ({
        name: nameOf(controller),
        nameSuffix: totals => totals[activeTimeOf(controller)],
        converter: () => data[controller.id],
        // The fifth shade can't be told from the first.
        color: Colors.SHADES_OF_YELLOW[index % 4],
        darkColor: index % 4 === 3 ? 'rgb(255,238,170)' : undefined,
        stack: 0,
        // What is on at the same time would lie on one line.
        lift: index * Math.min(4, MOST_LIFT / controllers.length),
      })),
    yAxes: [{ unit: chartType === 'line' ? YAxisType.RELAY : YAxisType.TIME, yAxisId: ChartAxis.LEFT }],
    tooltip: { formatNumber: '1.0-0' },
  };
}
