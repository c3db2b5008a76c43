/*
 * Defines the chart that sets production, consumption, grid and storage against each other. The
 * site's widget classes decide which inputs are requested, and the chart type decides whether they
 * are read as power for lines or as energy for bars. The output function then finds each series in
 * the data by its input's name, while the totals beside the names go by energy channel. Lines
 * split signed power into two directions; bars already have one counter for each direction and are
 * arranged in stacks that add up to production and to consumption.
 */
import type { ChartDefinition, ChartInput } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import { type ChartType, ENERGY_AXIS, RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import type { WidgetClassName } from '@shared/edge/widgets';
import { ChartAxis } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import { subtractSafely } from '@shared/utils/arithmetic';
import { ValueConverter } from '@shared/utils/history-utils';

/**
 * The first turns negative values into 0 and keeps the rest. The second does the opposite and
 * flips the sign: -0.5 becomes 0.5, and 0.2 becomes 0. Together they split one signed series into
 * two that are not negative.
 */
const { NEGATIVE_AS_ZERO, POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE } = ValueConverter;

/**
 * These addresses are used twice, as the energy channel of an input and as the key into the
 * totals, so both places have to use the same constant.
 */
const CONSUMED = '_sum/ConsumptionActiveEnergy';
const BOUGHT = '_sum/GridBuyActiveEnergy';
const SOLD = '_sum/GridSellActiveEnergy';
const CHARGED = '_sum/EssDcChargeEnergy';
const DISCHARGED = '_sum/EssDcDischargeEnergy';
const PRODUCED = '_sum/ProductionActiveEnergy';

/** Among bars, the first stack tells where the production went, the second where the consumption came from. */
const STACK_NAMES: Record<string, string | undefined> = { 1: 'General.production', 2: 'General.consumption' };

/** Only what the site has is asked for. */
function getInputs(classes: readonly WidgetClassName[], isLine: boolean): ChartInput[] {
  // One matching class is enough to request the whole group; without a match it adds nothing, and
  // the output finds no data under those names.
  const when = (wanted: WidgetClassName[], ...inputs: ChartInput[]) => (wanted.some(name => classes.includes(name)) ? inputs : []);
  // As a line, sold and bought come from the same signed power channel, where selling is negative.
  // As bars, each has its own energy counter, and this converter would turn a positive counter
  // into 0.
  const toSold = isLine ? POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE : undefined;
  return [
    ...when(['Energymonitor', 'Consumption'], {
      name: 'Consumption',
      scale: 1000,
      powerChannel: '_sum/ConsumptionActivePower',
      energyChannel: CONSUMED,
    }),
    ...when(
      ['Common_Autarchy', 'Grid'],
      {
        name: 'GridBuy',
        scale: 1000,
        powerChannel: '_sum/GridActivePower',
        energyChannel: BOUGHT,
        converter: isLine ? NEGATIVE_AS_ZERO : undefined,
      },
      { name: 'GridSell', scale: 1000, powerChannel: '_sum/GridActivePower', energyChannel: SOLD, converter: toSold },
    ),
    ...when(
      ['Storage'],
      { name: 'EssSoc', scale: 1, powerChannel: '_sum/EssSoc' },
      { name: 'EssCharge', scale: 1000, powerChannel: '_sum/EssActivePower', energyChannel: CHARGED },
      { name: 'EssDischarge', scale: 1000, powerChannel: '_sum/EssActivePower', energyChannel: DISCHARGED },
    ),
    ...when(
      ['Common_Selfconsumption', 'Common_Production'],
      { name: 'ProductionActivePower', scale: 1000, powerChannel: '_sum/ProductionActivePower', energyChannel: PRODUCED },
      { name: 'ProductionDcActual', scale: 1000, powerChannel: '_sum/ProductionDcActualPower', energyChannel: PRODUCED },
    ),
  ];
}

/**
 * Series that belong to only one chart type leave a false in the output array in place of an entry
 * for the other type.
 */
export function getEnergyChartData(classes: readonly WidgetClassName[], chartType: ChartType, translate: Translate): ChartDefinition {
  const isLine = chartType === 'line';
  // Lines get an explicit order, while most bars are left without one; production and direct
  // consumption carry a fixed order in both cases.
  const lineOrder = (order: number) => (isLine ? order : undefined);
  return {
    input: getInputs(classes, isLine),
    // The optional chaining here and in the converters covers inputs that getInputs left out for
    // this site.
    output: data => {
      // What the solar panels on the DC side deliver passes through the storage's inverter, but not through its battery.
      const battery = data['EssCharge']?.map((power, index) => subtractSafely(power, data['ProductionDcActual']?.[index]));
      return [
        {
          name: translate.instant('General.production'),
          // Totals are keyed by energy channel, not by the input name that is used for the data.
          nameSuffix: totals => totals[PRODUCED],
          converter: () => data['ProductionActivePower'],
          color: Colors.BLUE,
          stack: 0,
          // The storage may have charged from the grid, too.
          isSumOf: '1',
          order: 1,
          hiddenOnInit: !isLine,
        },
        !isLine && {
          name: translate.instant('General.directConsumption'),
          // What was produced and neither sold nor charged was used on the spot: 10 produced, 4
          // sold and 3 charged leave 3.
          nameSuffix: totals => subtractSafely(totals[PRODUCED], totals[SOLD], totals[CHARGED]),
          // The bar stands in both stacks. With 10 produced, 4 sold and 3 charged, the first stack
          // is 3 + 3 + 4 = 10; with 2 discharged and 1 bought, the second is 3 + 2 + 1 = 6. If the
          // storage charged from the grid, the difference can drop below zero, as in 1 - 0 - 2,
          // and is then cut to 0.
          converter: () =>
            data['ProductionActivePower']?.map((produced, index) =>
              NEGATIVE_AS_ZERO(subtractSafely(produced, data['GridSell']?.[index], data['EssCharge']?.[index])),
            ),
          color: Colors.ORANGE,
          stack: [1, 2],
          order: 2,
        },
        {
          name: translate.instant('General.CHARGE'),
          nameSuffix: totals => totals[CHARGED],
          // As a line, the charging is the negative part of the battery's power. With 2 at the
          // inverter and 3 from the DC side, the battery is at -1, so it charges with 1 and
          // discharges with 0.
          converter: () => (isLine ? battery?.map(POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE) : data['EssCharge']),
          color: Colors.GREEN,
          stack: 1,
          order: lineOrder(6),
        },
        {
          name: translate.instant('General.DISCHARGE'),
          nameSuffix: totals => totals[DISCHARGED],
          // The positive part of the same battery series, so at one step at most one of charging
          // and discharging is above 0.
          converter: () => (isLine ? battery?.map(NEGATIVE_AS_ZERO) : data['EssDischarge']),
          color: Colors.RED,
          stack: 2,
          order: lineOrder(5),
        },
        {
          name: translate.instant('General.gridSellAdvanced'),
          nameSuffix: totals => totals[SOLD],
          converter: () => data['GridSell'],
          color: Colors.PURPLE,
          stack: 1,
          order: lineOrder(4),
        },
        {
          name: translate.instant('General.gridBuyAdvanced'),
          nameSuffix: totals => totals[BOUGHT],
          converter: () => data['GridBuy'],
          color: Colors.BLUE_GREY,
          stack: 2,
          order: lineOrder(2),
        },
        {
          name: translate.instant('General.consumption'),
          nameSuffix: totals => totals[CONSUMED],
          converter: () => data['Consumption'],
          color: Colors.YELLOW,
          stack: 3,
          order: lineOrder(0),
          hiddenOnInit: !isLine,
        },
        isLine && {
          name: translate.instant('General.soc'),
          // This input has no energy channel, hence no total beside the name and no bars. It is
          // drawn against the right axis, which yAxes adds for lines only; the two conditions
          // belong together.
          converter: () => data['EssSoc'],
          ...Colors.STATE_OF_CHARGE,
          borderDash: [10, 10],
          yAxisId: ChartAxis.RIGHT,
          stack: 1,
        },
      ];
    },
    yAxes: isLine ? [ENERGY_AXIS, RIGHT_PERCENT_AXIS] : [ENERGY_AXIS],
    tooltip: {
      formatNumber: '1.0-2',
      // Without a producer, the first stack holds what the storage has charged from the grid.
      afterTitle: stack =>
        !isLine && STACK_NAMES[stack] && (stack !== '1' || classes.includes('Common_Production'))
          ? translate.instant(STACK_NAMES[stack])
          : undefined,
    },
    normalizeOutputData: true,
  };
}
