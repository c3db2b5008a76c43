import { Category, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import { GridMeterCategory, toGridMeterCategoryLabelString } from '@shared/type/meter';
import type { AbstractIbn } from '../../abstract-ibn';
import type { SummaryRow, SummaryTable } from '../../answers';
import { FeedInSetting, FeedInType } from '../../enums';
import { yesOrNo } from '../../protocol';
import { countryRow, type Line, limiterRow, toItems, toRows } from '../report';
import { stringsOf } from './brana-facts';

// What the summary shows of a Brana before it is configured, and what the protocol records afterwards.

const FEED_IN = 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT';
const METER = 'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER';
const PV = 'INSTALLATION.PROTOCOL_PV';
const RESERVE = 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE';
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

const PROTOCOL_LABELS: InputLabels = {
  alias: 'INSTALLATION.ALIAS_WITH_LABEL',
  value: 'INSTALLATION.VALUE_WITH_LABEL',
  orientation: `${PV}.ORIENTATION_WITH_LABEL`,
  moduleType: `${PV}.MODULE_TYPE_WITH_LABEL`,
  modulesPerString: `${PV}.NUMBER_OF_MODULES_WITH_LABEL`,
};

/** The tables after that of the battery. */
export function branaTables(ibn: AbstractIbn): SummaryTable[] {
  return [
    { header: Category.INVERTER, rows: inverterRows(ibn) },
    { header: Category.PRODUCER, rows: inputRows(ibn, SUMMARY_LABELS, mppt => ({ mppt, symbol: '' })) },
    { header: Category.GRID, rows: gridRows(ibn) },
    { header: Category.AVU, rows: avuRows(ibn) },
  ].filter(({ rows }) => rows.length > 0);
}

export function branaProtocolItems(ibn: AbstractIbn): SetupProtocol['items'] {
  const inputs = inputRows(ibn, PROTOCOL_LABELS, number => ({ label: 'MPPT', number, symbol: '[Wp]' }));
  return [
    ...toItems(Category.GRID, gridRows(ibn)),
    ...toItems(Category.EMERGENCY_RESERVE, reserveRows(ibn)),
    ...toItems(Category.DC_PV_INSTALLATION, inputs),
    ...toItems(Category.FEED_IN_MANAGEMENT, ibn.feedInLimitation.feedInType === FeedInType.DYNAMIC_LIMITATION ? feedInRows(ibn) : []),
    ...toItems(Category.AVU, avuRows(ibn)),
  ];
}

/** Tells also whether the meter comes with the system. */
export function meterLabel({ defaultEnergyFlowMeter, translate }: AbstractIbn, meter: GridMeterCategory): string {
  const type = translate.instant(`${METER}.METER.TYPE.${meter === defaultEnergyFlowMeter ? 'STANDARD' : 'OPTIONAL'}`);
  return toGridMeterCategoryLabelString(meter, translate, type)!;
}

function inverterRows(ibn: AbstractIbn): SummaryRow[] {
  const { feedInType, maximumFeedInPower, feedInSetting = FeedInSetting.Undefined, naProtection = false } = ibn.feedInLimitation;
  const isShadeManagementOff = yesOrNo(ibn.batteryInverter?.shadowManagementDisabled, ibn.translate);
  const limitation: Line[] =
    feedInType === FeedInType.DYNAMIC_LIMITATION
      ? [
          [`${FEED_IN}.MAXIMUM_FEED_IN_VALUE`, maximumFeedInPower],
          [`${PV}.SHADE_MANAGEMENT_DEACTIVATE`, isShadeManagementOff],
          ['Index.TYPE', feedInSetting],
        ]
      : [[`${FEED_IN}.SHADE_MANAGEMENT_DEACTIVATED`, isShadeManagementOff]];
  return [...toRows(ibn, ...limitation, powerFactorLine(ibn), [`${FEED_IN}.NA_PROTECTION`, naProtection]), countryRow(ibn)];
}

function feedInRows(ibn: AbstractIbn): SummaryRow[] {
  const { feedInSetting, naProtection } = ibn.feedInLimitation;
  return toRows(ibn, [`${FEED_IN}.CHOOSE`, feedInSetting], powerFactorLine(ibn), [
    `${FEED_IN}.NA_PROTECTION`,
    yesOrNo(naProtection, ibn.translate),
  ]);
}

function powerFactorLine({ feedInLimitation: { feedInSetting, fixedPowerFactor } }: AbstractIbn): Line {
  return feedInSetting === FeedInSetting.FixedPowerFactor && [`${FEED_IN}.CONSTANT_VALUE`, fixedPowerFactor];
}

/** An input without a string has no rows, and the others keep their numbers. */
function inputRows(ibn: AbstractIbn, labels: InputLabels, paramsOf: (input: number) => Record<string, unknown>): SummaryRow[] {
  return (ibn.pv?.dc ?? []).flatMap((dc, index) => {
    const params = paramsOf(index + 1);
    const line = (fact: keyof InputLabels): Line => [labels[fact], dc[fact], params];
    const optional = (['orientation', 'moduleType', 'modulesPerString'] as const).filter(fact => dc[fact]).map(line);
    const ports: Line = ibn.maxNumberOfMppt > 0 && [
      `${SUMMARY}.BOTH_SELECTED_LABEL`,
      yesOrNo(dc.portsConnected, ibn.translate),
      stringsOf(index + 1),
    ];
    return dc.isSelected ? toRows(ibn, line('alias'), line('value'), ...optional, ports) : [];
  });
}

function gridRows(ibn: AbstractIbn): SummaryRow[] {
  const { meter = ibn.defaultEnergyFlowMeter!, value } = ibn.energyFlowMeter ?? {};
  const ratio: Line = meter === GridMeterCategory.COMMERCIAL_METER && [`${METER}.CONVERTER_RATIO`, String(value)];
  return [...toRows(ibn, [`${METER}.METER.LABEL`, meterLabel(ibn, meter)], ratio), limiterRow(ibn)];
}

function reserveRows(ibn: AbstractIbn): SummaryRow[] {
  const { isEnabled = false, isReserveSocEnabled = false, value } = ibn.emergencyReserve ?? {};
  return toRows(
    ibn,
    [`${RESERVE}.EMERGENCY_RESERVE_LABEL`, yesOrNo(isEnabled, ibn.translate), { symbol: '?' }],
    isEnabled && isReserveSocEnabled && [`${RESERVE}.EMERGENCY_RESERVE`, value, { symbol: '[%]' }],
  );
}

function avuRows(ibn: AbstractIbn): SummaryRow[] {
  return ibn.avu?.isIncluded ? toRows(ibn, ['INSTALLATION.PROTOCOL_AVU_BOX.SERIAL_NUMBER', ibn.avu.serialNumber]) : [];
}
