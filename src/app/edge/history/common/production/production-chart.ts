/*
 * Builds the production chart for the overview and the details of a single producer or of the
 * whole site. In the overview the inputs are named after their power channels, so each producer's
 * series can be looked up by its own address. The result is either the whole production alone or
 * the total followed by the phases and every producer.
 */
import type { ChartDefinition, DisplayValue } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ENERGY_AXIS } from '@shared/components/chart/plot';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import type { Translate } from '@shared/type/translate';
import type { Details } from '../../details-page';
import { getPhaseInputs, getPhaseValues } from '../../phase-accurate';
import { getAllProducers, type Producer, toProducer } from './producers';

const POWER = '_sum/ProductionActivePower';
const ENERGY = '_sum/ProductionActiveEnergy';
const AC_POWER = '_sum/ProductionAcActivePower';
const DC_POWER = '_sum/ProductionDcActualPower';

const METER_COLORS = ['rgb(253,197,7)', 'rgb(202,158,6)', 'rgb(228,177,6)', 'rgb(177,138,5)', 'rgb(152,118,4)'];
const CHARGER_COLORS = ['rgb(0,223,0)', 'rgb(0,134,0)', 'rgb(0,201,0)', 'rgb(0,134,0)', 'rgb(0,156,0)'];

interface Shown {
  /** With all that it is made of. By itself there is the whole production and nothing else. */
  readonly showTotal: boolean;
  /**
   * Takes effect only together with showTotal.
   */
  readonly showPhases: boolean;
}

export function productionChart({ config, translate }: ChartContext, { showTotal, showPhases }: Shown): ChartDefinition {
  const producers = getAllProducers(config);
  // Disabled chargers count as well, since their past production is still part of the sum.
  const hasChargers = producers.some(({ isCharger }) => isCharger);
  const phases = showPhases ? { power: AC_POWER, dcPower: hasChargers ? DC_POWER : undefined } : undefined;
  const colorOf = (producer: Producer) => {
    // Meters and chargers are counted separately: after two meters, the first charger is at place
    // 0 and gets the first charger color. From the sixth of a kind on, the last color is repeated,
    // as min(5, 4) is 4. The search is by identity, so the producer has to come from this very
    // list.
    const place = producers.filter(({ isCharger }) => isCharger === producer.isCharger).indexOf(producer);
    const colors = producer.isCharger ? CHARGER_COLORS : METER_COLORS;
    return colors[Math.min(place, colors.length - 1)];
  };
  return {
    input: [
      { name: POWER, scale: 1000, powerChannel: POWER, energyChannel: ENERGY },
      ...(hasChargers ? [{ name: DC_POWER, scale: 1000, powerChannel: DC_POWER, energyChannel: '_sum/ProductionDcActiveEnergy' }] : []),
      ...getPhaseInputs(phases),
      ...producers.map(({ power, energy }) => ({ name: power, scale: 1000, powerChannel: power, energyChannel: energy })),
    ],
    output: data => {
      const total: DisplayValue = {
        name: translate.instant(showTotal ? 'General.TOTAL' : 'General.production'),
        nameSuffix: totals => totals[ENERGY],
        converter: () => data[POWER],
        color: Colors.BLUE,
        stack: 2,
        hiddenOnInit: true,
      };
      // An empty alias falls back to the id, so each series has a name.
      const parts = producers.map((producer): DisplayValue => ({
        name: producer.component.alias || producer.component.id,
        nameSuffix: totals => totals[producer.energy],
        converter: () => data[producer.power],
        color: colorOf(producer),
        stack: 1,
      }));
      return showTotal ? [total, ...getPhaseValues(phases, data), ...parts] : [total];
    },
    yAxes: [ENERGY_AXIS],
    tooltip: { formatNumber: '1.1-2' },
  };
}

export function getProductionDetails(config: EdgeConfig, component: EdgeComponent, translate: Translate): Details | null {
  // Handled first, because the sum is neither a meter nor a charger and would fail the producer
  // check below.
  if (component.id === '_sum') {
    const name = translate.instant('General.TOTAL');
    const has = (nature: string) => config.getComponentsImplementingNature(nature).length > 0;
    const withMeters = has(NATURES.AsymmetricMeter) ? { power: AC_POWER } : undefined;
    // A charger takes precedence, as its DC power has to be spread over the phases. Otherwise an
    // asymmetric meter is enough for the AC phases, and without either there are none.
    const phases = has(NATURES.EssDcCharger) ? { power: AC_POWER, dcPower: DC_POWER } : withMeters;
    return { name, chart: { name, color: Colors.BLUE, power: POWER, energy: ENERGY, phases }, hasCurrentAndVoltage: false };
  }
  // Null means no details: this applies to disabled producers and to components that do not
  // produce, such as a grid meter.
  if (!component.isEnabled || !config.isProducer(component)) {
    return null;
  }
  const { isCharger, power, energy } = toProducer(config, component);
  // A charger works on the DC side and has no phases; a meter's phases go by its own power
  // channel.
  const chart = { name: component.alias, color: 'rgb(0,152,204)', power, energy, phases: isCharger ? undefined : { power } };
  return { name: component.alias, chart, hasCurrentAndVoltage: true };
}
