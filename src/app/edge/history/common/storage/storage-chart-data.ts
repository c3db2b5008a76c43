/* A storage's power is positive while it discharges. */
import type { LineChart, SeriesByAddress } from '@shared/components/chart/legacy-history-chart';
import { type Dataset, ENERGY_AXIS, PERCENT_AXIS } from '@shared/components/chart/plot';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import { THREE_PHASE } from '@shared/edge/phase';
import { batteryChannel, EMERGENCY_CAPACITY_RESERVE, getControllers } from '@shared/edge/storage-systems';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { subtractSafely } from '@shared/utils/arithmetic';
import { CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS } from '@shared/utils/history-utils';

/**
 * Each chart function takes this and returns the channels to query, together with a function that
 * later turns the answer into datasets.
 */
export interface StorageChartContext {
  readonly config: EdgeConfig;
  readonly translate: Translate;
  /**
   * Asks for a line per phase beside the power of the storage systems. The charts of the state of
   * charge and of a charger don't read it.
   */
  readonly showPhases: boolean;
  /** Of the charts about one storage system or one charger. */
  readonly componentId: string;
}

type Series = readonly Value[];

const POWER = '_sum/EssActivePower';
const DC_POWER = '_sum/ProductionDcActualPower';
const SOC = '_sum/EssSoc';
/**
 * phasesOf is declared further down and can be called here only because function declarations are
 * hoisted; as a const arrow function it would throw when the module loads.
 */
const SUM_CHANNELS = [POWER, DC_POWER, ...phasesOf(POWER)];

const SUM_COLOR = 'rgb(0,223,0)';
/**
 * Matched by index to THREE_PHASE, so order and number have to agree.
 */
const PHASE_LOOKS = [
  { color: 'rgb(255,127,80)' },
  { color: 'rgb(0,0,255)', darkColor: 'rgb(110,130,255)', opacity: 0.1 },
  { color: 'rgb(128,128,0)', opacity: 0.1 },
];

/** In kW. Below it the tooltip's figure is 0, which is neither charging nor discharging. */
const IDLE = 0.005;

const POWER_CHART = { yAxes: [ENERGY_AXIS], tooltip: { formatNumber: '1.0-2' } } as const;
const SUM_CHART = { ...POWER_CHART, yAxes: [{ ...ENERGY_AXIS, scale: { min: 'auto' } }] } as const;

/** Also the disabled ones: they have a past. */
export function getEssComponents(config: EdgeConfig): EdgeComponent[] {
  // Drops every factory whose id contains Ess.Cluster, while socChart below compares the whole id.
  return config.getComponentsImplementingNature(NATURES.SymmetricEss).filter(({ factoryId }) => !factoryId.includes('Ess.Cluster'));
}

export function getChargerComponents(config: EdgeConfig): EdgeComponent[] {
  return config.getComponentsImplementingNature(NATURES.EssDcCharger);
}

export function socChart({ config, translate }: StorageChartContext): LineChart {
  const all = config.getComponentsImplementingNature(NATURES.SymmetricEss);
  // With a single system the sum already tells its state, so it gets no line. Clusters count here:
  // one system and its cluster make two, and then the system has a line beside the sum.
  const systems = all.length > 1 ? all.filter(({ factoryId }) => factoryId !== 'Ess.Cluster') : [];
  const reserves = getControllers(config, EMERGENCY_CAPACITY_RESERVE);
  return {
    channels: [SOC, ...reserves.map(({ id }) => `${id}/ActualReserveSoc`), ...systems.map(({ id }) => `${id}/Soc`)],
    // The sum is called the total only if the answer holds other channels beside it. A reserve
    // goes by its alias only if there are several, since one alone needs no telling apart.
    datasets: data => [
      ...percents(data[SOC], { name: translate.instant(Object.keys(data).length > 1 ? 'General.TOTAL' : 'General.soc'), color: SUM_COLOR }),
      ...reserves.flatMap(({ id, alias }) =>
        percents(data[`${id}/ActualReserveSoc`], {
          name: reserves.length > 1 ? alias : translate.instant('Edge.Index.EmergencyReserve.EMERGENCY_RESERVE'),
          color: 'rgb(1,1,1)',
          darkColor: 'rgb(160,160,160)',
          borderDash: [3, 3],
          hideShadow: true,
        }),
      ),
      ...systems.flatMap(({ id, alias }) => percents(data[`${id}/Soc`], { name: alias, color: 'rgb(128,128,128)' })),
    ],
    yAxes: [PERCENT_AXIS],
    tooltip: { formatNumber: '1.0-0' },
  };
}

/** The sum, each storage system and each charger in one chart. */
export function totalChart(context: StorageChartContext): LineChart {
  const { config, translate } = context;
  const systems = getEssComponents(config);
  const hasChargers = getChargerComponents(config).length > 0;
  // With exactly one storage system the chargers get no lines; with several, or none, they do.
  const chargers = systems.length === 1 ? [] : getChargerComponents(config);

  const datasets = (data: SeriesByAddress): Dataset[] => {
    // Without chargers an empty list stands in for the DC power, so that the check below lets the
    // chart through. With chargers, a missing DC channel means no lines at all.
    const [power, dcPower] = [data[POWER], hasChargers ? data[DC_POWER] : []];
    if (!power || !dcPower) {
      return [];
    }
    // The inverters' power contains what the chargers produce: 2000 W less 3000 W of production is
    // -1000 W, so the batteries are charging. Where the production of a step is null, the
    // inverters' figure stays.
    const battery = power.map((value, index) => subtractSafely(value, dcPower[index]));
    // The chargers' sign is turned, 1500 W to -1.5 kW; `value &&` passes null and 0 through
    // unchanged, so neither a gap becomes a number nor 0 becomes -0.
    return [
      ...kilowatts(battery, { name: translate.instant('General.TOTAL'), color: SUM_COLOR }),
      ...phases(context, data, POWER),
      ...systems.flatMap(({ id, alias }) => [
        ...kilowatts(data[`${id}/ActivePower`], { name: alias, color: 'rgb(45,143,171)' }),
        ...phases(context, data, `${id}/ActivePower`, ` (${alias}) `),
      ]),
      // What a charger produces charges the battery.
      ...chargers.flatMap(({ id, alias }) =>
        kilowatts(
          data[`${id}/ActualPower`]?.map(value => value && -value),
          { name: alias, color: 'rgb(255,215,0)' },
        ),
      ),
    ];
  };
  return {
    ...SUM_CHART,
    channels: [...SUM_CHANNELS, ...systems.flatMap(({ id }) => channelsOf(config, id)), ...chargers.map(({ id }) => `${id}/ActualPower`)],
    datasets: data => datasets(data).map(dataset => withDirection(dataset, translate)),
  };
}

/** What all batteries do together. */
export function singleChart(context: StorageChartContext): LineChart {
  const { config, translate } = context;
  const hasChargers = getChargerComponents(config).length > 0;
  const name = translate.instant('General.chargeDischarge');
  return {
    ...SUM_CHART,
    channels: SUM_CHANNELS,
    datasets: data => {
      // Needs every sum channel, the phases and the DC power too, even when the phases are hidden
      // or the site has no charger.
      if (SUM_CHANNELS.some(channel => !data[channel])) {
        return [];
      }
      // Takes the production off the sum and off each phase. A step with unknown production
      // becomes a gap, whereas totalChart keeps the inverters' figure there.
      const battery = hasChargers ? withoutSolar(data, POWER, data[DC_POWER]) : data;
      // The tooltip of the sum is the direction alone, or the name when idle; a phase keeps its
      // name and adds the direction.
      return [
        ...kilowatts(battery[POWER], { name, color: SUM_COLOR, tooltipName: power => directionOf(power, translate) ?? name }),
        ...phases(context, battery, POWER).map(dataset => withDirection(dataset, translate)),
      ];
    },
  };
}

export function essChart(context: StorageChartContext): LineChart {
  const { config, translate, componentId } = context;
  const power = `${componentId}/ActivePower`;
  const isHybrid = config.hasComponentNature(NATURES.HybridEss, componentId);
  const batteryPower = batteryChannel({ id: componentId, isHybrid });
  return {
    ...POWER_CHART,
    channels: [...channelsOf(config, componentId), batteryPower],
    datasets: data => {
      // No channel is asked for the solar power: it is what the inverter delivers beyond its
      // battery. With 500 W at the inverter and -1000 W at the battery it is 1500 W. If either is
      // unknown, so is the solar power.
      const solar = data[power]?.map((value, index) => {
        const battery = data[batteryPower]?.[index];
        return value == null || battery == null ? null : value - battery;
      });
      // Taking the solar power off again gives the battery's power for the whole, and spreads it
      // over the phases, which have no battery channel here. A system that isn't hybrid keeps its
      // data as measured.
      const battery = isHybrid ? withoutSolar(data, power, solar) : data;
      return [
        ...kilowatts(battery[power], { name: translate.instant('General.chargeDischarge'), color: SUM_COLOR }),
        ...phases(context, battery, power),
      ];
    },
  };
}

export function chargerChart({ translate, componentId }: StorageChartContext): LineChart {
  const power = `${componentId}/ActualPower`;
  return {
    ...POWER_CHART,
    channels: [power],
    // Stays positive, though totalChart turns a charger's sign: here no battery's line stands
    // beside it.
    datasets: data => kilowatts(data[power], { name: translate.instant('General.CHARGE'), color: SUM_COLOR }),
  };
}

function phasesOf(channel: string): string[] {
  return THREE_PHASE.map(phase => channel + phase);
}

function channelsOf(config: EdgeConfig, essId: string): string[] {
  const power = `${essId}/ActivePower`;
  // Only an asymmetric system is asked for its phases, whether or not they are shown. For another
  // one the series are missing, and phases() then draws none.
  return config.hasComponentNature(NATURES.AsymmetricEss, essId) ? [power, ...phasesOf(power)] : [power];
}

/** The solar power that only passes through is spread evenly over the phases. Where it is unknown, so is what the batteries did. */
function withoutSolar(data: SeriesByAddress, power: string, solar: Series = []): SeriesByAddress {
  // An index that the solar series lacks counts as unknown, so with the default empty list every
  // step becomes a gap instead of passing for the battery's power.
  const less = (channel: string, parts: number) =>
    data[channel]?.map((value, index) => (solar[index] == null ? null : subtractSafely(value, solar[index] / parts)));
  // The result holds only the power and its phases. A channel without data stays in it as
  // undefined, which kilowatts and phases take as missing.
  return Object.fromEntries([[power, less(power, 1)], ...phasesOf(power).map(channel => [channel, less(channel, 3)])]);
}

/** All three, or none. */
function phases({ showPhases, translate }: StorageChartContext, data: SeriesByAddress, channel: string, prefix = ''): Dataset[] {
  if (!showPhases || phasesOf(channel).some(phase => !data[phase])) {
    return [];
  }
  return THREE_PHASE.flatMap((phase, index) =>
    kilowatts(data[channel + phase], { name: `${prefix}${translate.instant('General.phase')} ${phase}`, ...PHASE_LOOKS[index] }),
  );
}

function kilowatts(watts: Series | undefined, look: Omit<Dataset, 'data'>): Dataset[] {
  // No series gives an empty list, so callers can spread the result without a check.
  return watts ? [{ ...look, data: CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(watts) }] : [];
}

function percents(series: Series | undefined, look: Omit<Dataset, 'data'>): Dataset[] {
  // What is out of range becomes a gap and isn't clamped: 101 turns into null, while 0 and 100
  // stay.
  return series ? [{ ...look, data: series.map(value => (value != null && value >= 0 && value <= 100 ? value : null)) }] : [];
}

function directionOf(power: number, translate: Translate): string | null {
  // Exactly 0.005 still counts as idle; 0.006 is discharging and -1.5 charging.
  return Math.abs(power) > IDLE ? translate.instant(power < 0 ? 'General.CHARGE' : 'General.DISCHARGE') : null;
}

/** "Phase L1 Charge" */
function withDirection(dataset: Dataset, translate: Translate): Dataset {
  // filter drops the null of an idle step, so the name then stands without a trailing space.
  return { ...dataset, tooltipName: power => [dataset.name, directionOf(power, translate)].filter(Boolean).join(' ') };
}
