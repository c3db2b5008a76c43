/*
 * Turns a Brana's facts and answers into labelled rows, grouped as tables for the summary and as
 * items under categories for the protocol. Both use the same builders for the grid, the inputs and
 * the avu, but pass their own label keys and parameters for the inputs. A builder returns an empty
 * list where nothing applies, and the summary then drops that table. No state is kept here between
 * calls.
 */
import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import { GridMeterCategory, toGridMeterCategoryLabelString } from '@shared/type/meter';
import type { BranaAnswers, SummaryRow, SummaryTable } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import { yesOrNo } from '../../protocol';
import { FEED_IN_POWER_FACTOR_OPTIONS, labelOf } from '../../tables';
import { addCustomBatteryData, countryRow, type Line, limiterRow, reserveRows, toItems, toRows } from '../report';
import { type Brana, stringsOf } from './brana-facts';
import { feedInSettings } from './brana-fields';

// What the summary shows of a Brana before it is configured, and what the protocol records afterwards.

const FEED_IN = 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT';
const METER = 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER';
const PV = 'INSTALLATION.PROTOCOL_PV';
const SUMMARY = 'INSTALLATION.CONFIGURATION_SUMMARY';

/** The keys of the texts that name the facts of an input. */
type InputLabels = Record<'alias' | 'value' | 'orientation' | 'moduleType' | 'modulesPerString', string>;

const SUMMARY_LABELS: InputLabels = {
  alias: `${SUMMARY}.ALIAS_WITH_LABEL_BRANA_DC`,
  value: `${SUMMARY}.VALUE_WITH_LABEL_BRANA_DC`,
  orientation: `${SUMMARY}.ORIENTATION_WITH_LABEL_BRANA_DC`,
  moduleType: `${SUMMARY}.MODULE_TYPE_WITH_LABEL_BRANA_DC`,
  modulesPerString: `${SUMMARY}.NUMBER_OF_MODULES_WITH_LABEL_BRANA_DC`,
};

/**
 * These texts are given label, number and symbol, while those of the summary get mppt and symbol.
 * Each set of labels therefore belongs with its own paramsOf.
 */
const PROTOCOL_LABELS: InputLabels = {
  alias: 'INSTALLATION.ALIAS_WITH_LABEL',
  value: 'INSTALLATION.VALUE_WITH_LABEL',
  orientation: `${PV}.ORIENTATION_WITH_LABEL`,
  moduleType: `${PV}.MODULE_TYPE_WITH_LABEL`,
  modulesPerString: `${PV}.NUMBER_OF_MODULES_WITH_LABEL`,
};

/**
 * The tables appear in the order of this array. Filtering comes last, so that a Brana without used
 * inputs or without an included avu shows no empty heading.
 */
export function branaTables(brana: Brana): SummaryTable[] {
  return [
    { header: Category.BATTERY, rows: addCustomBatteryData(brana) },
    { header: Category.INVERTER, rows: inverterRows(brana) },
    { header: Category.PRODUCER, rows: inputRows(brana, SUMMARY_LABELS, mppt => ({ mppt, symbol: '' })) },
    { header: Category.GRID, rows: gridRows(brana) },
    { header: Category.AVU, rows: avuRows(brana) },
  ].filter(({ rows }) => rows.length > 0);
}

/**
 * Feed-in rows are recorded only under DYNAMIC_LIMITATION; with another type, toItems gets an
 * empty list.
 */
export function branaProtocolItems(brana: Brana): SetupProtocol['items'] {
  const inputs = inputRows(brana, PROTOCOL_LABELS, number => ({ label: 'MPPT', number, symbol: '[Wp]' }));
  return [
    ...toItems(Category.GRID, gridRows(brana)),
    ...toItems(Category.EMERGENCY_RESERVE, reserveRows(brana)),
    ...toItems(Category.DC_PV_INSTALLATION, inputs),
    ...toItems(
      Category.FEED_IN_MANAGEMENT,
      brana.answers.feedInLimitation.feedInType === FeedInType.DYNAMIC_LIMITATION ? feedInRows(brana) : [],
    ),
    ...toItems(Category.AVU, avuRows(brana)),
  ];
}

/** Tells also whether the meter comes with the system. */
export function meterLabel({ facts, translate }: Brana, meter: GridMeterCategory): string {
  // A Brana 15, whose default is INTEGRATED_METER, gets STANDARD for that one and OPTIONAL for
  // SMART_METER.
  const type = translate.instant(`${METER}.METER.TYPE.${meter === facts.defaultEnergyFlowMeter ? 'STANDARD' : 'OPTIONAL'}`);
  return toGridMeterCategoryLabelString(meter, translate, type)!;
}

/**
 * Shade management is listed whichever way the feed-in is limited, though under another key. The
 * maximum and the feed-in setting are listed only under DYNAMIC_LIMITATION.
 */
function inverterRows({ answers, translate }: Brana): SummaryRow[] {
  const { feedInType, maximumFeedInPower, feedInSetting, fixedPowerFactor, naProtection } = answers.feedInLimitation;
  const isShadeManagementOff = yesOrNo(answers.batteryInverter.shadowManagementDisabled, translate);
  const limitation: Line[] =
    feedInType === FeedInType.DYNAMIC_LIMITATION
      ? [
          [`${FEED_IN}.MAXIMUM_FEED_IN_VALUE`, maximumFeedInPower],
          [`${PV}.SHADE_MANAGEMENT_DEACTIVATE`, isShadeManagementOff],
          [`${FEED_IN}.FEED_IN_SETTING_DESCRIPTION`, labelOf(feedInSetting, feedInSettings(translate))],
        ]
      : [[`${FEED_IN}.SHADE_MANAGEMENT_DEACTIVATED`, isShadeManagementOff]];
  // The summary shows the text of the option, the protocol the stored value: 0.95 here,
  // LEADING_0_95 there.
  const powerFactor = labelOf(fixedPowerFactor, FEED_IN_POWER_FACTOR_OPTIONS());
  const rows = toRows(translate, ...limitation, powerFactorLine(answers, powerFactor), [
    `${FEED_IN}.NA_PROTECTION`,
    yesOrNo(naProtection, translate),
  ]);
  // countryRow gives a finished row and not a Line, so it is added after toRows has done its work.
  return [...rows, countryRow(answers, translate)];
}

/** The protocol names the settings as the inverter does. */
function feedInRows({ answers, translate }: Brana): SummaryRow[] {
  const { feedInSetting, fixedPowerFactor, naProtection } = answers.feedInLimitation;
  return toRows(translate, [`${FEED_IN}.CHOOSE`, feedInSetting], powerFactorLine(answers, fixedPowerFactor), [
    `${FEED_IN}.NA_PROTECTION`,
    yesOrNo(naProtection, translate),
  ]);
}

/**
 * Gives false unless the setting is FixedPowerFactor. Callers pass the result on unchecked, since
 * toRows leaves such lines out. A factor still stored from an earlier choice is therefore not
 * listed.
 */
function powerFactorLine({ feedInLimitation }: BranaAnswers, value: string | undefined): Line {
  return feedInLimitation.feedInSetting === FeedInSetting.FixedPowerFactor && [`${FEED_IN}.CONSTANT_VALUE`, value];
}

/** An input without a string has no rows, and the others keep their numbers. */
function inputRows(
  { answers, facts, translate }: Brana,
  labels: InputLabels,
  paramsOf: (input: number) => Record<string, unknown>,
): SummaryRow[] {
  return answers.pv.dc.flatMap((dc, index) => {
    const params = paramsOf(index + 1);
    const line = (fact: keyof InputLabels): Line => [labels[fact], dc[fact], params];
    // A fact that is empty or zero gets no row, whereas alias and value are handed to toRows as
    // they are.
    const optional = (['orientation', 'moduleType', 'modulesPerString'] as const).filter(fact => dc[fact]).map(line);
    // Applies only where two strings share an input. This line is numbered by strings and not by
    // input: the third input has 2 * 3 - 1 = 5 and 2 * 3 = 6. If portsConnected was left
    // unanswered, it reads as no.
    const ports: Line = facts.maxNumberOfMppt > 0 && [
      `${SUMMARY}.BOTH_SELECTED_LABEL`,
      yesOrNo(dc.portsConnected, translate),
      stringsOf(index + 1),
    ];
    return dc.isSelected ? toRows(translate, line('alias'), line('value'), ...optional, ports) : [];
  });
}

function gridRows(brana: Brana): SummaryRow[] {
  const { answers, translate } = brana;
  const { meter, value } = answers.energyFlowMeter;
  // The ratio belongs to the commercial meter alone; for another meter a value that is still
  // stored stays out.
  const ratio: Line = meter === GridMeterCategory.COMMERCIAL_METER && [`${METER}.CONVERTER_RATIO`, String(value)];
  return [...toRows(translate, [`${METER}.METER.LABEL`, meterLabel(brana, meter)], ratio), limiterRow(answers, translate)];
}

/**
 * No avu answer and a declined one are treated alike.
 */
function avuRows({ answers: { avu }, translate }: Brana): SummaryRow[] {
  return avu?.isIncluded ? toRows(translate, ['INSTALLATION.PROTOCOL_AVU_BOX.SERIAL_NUMBER', avu.serialNumber]) : [];
}
