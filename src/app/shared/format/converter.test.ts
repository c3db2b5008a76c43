/*
 * Runs the converters, two formatters and the filters on single values and compares the exact text
 * or decision. Nothing sets a language here, so the expected numbers have the comma and point of a
 * client without a stored one. The tables dwell on the edges: missing values, numbers sent as
 * text, and states without a name.
 */
import { expect, test } from 'vitest';
import type { ChannelValue } from '@shared/type/channel-value';
import * as Converter from './converter';
import * as Filter from './filter';
import * as Formatter from './formatter';
import { SUFFIX_FOR_GRID_SELL_OR_GRID_BUY } from './name';

const translate = {
  // Answers with the last part of the key, so "General.on" becomes "on" and a wrong key shows up
  // in the result. A parameter "type" follows in brackets, as in "WITH_CT (STANDARD)".
  instant: (key: string, params?: Record<string, unknown>) => key.split('.').at(-1)! + (params ? ` (${params['type']})` : ''),
};

/**
 * These converters need a translation first. Each call returns the function from value to text
 * that the table below then uses like the plain ones.
 */
const onOff = Converter.ON_OFF(translate);
const gravor = Converter.CONVERT_GRAVOR_STATE(translate);
const gridMeter = Converter.CONVERT_TO_GRID_METER_CATEGORY(translate);
const heatPump = Converter.HEAT_PUMP_STATES(translate);
const phase = SUFFIX_FOR_GRID_SELL_OR_GRID_BUY(translate, 'Phase L1');

// Text is not parsed as a number: '1000' gives "-". Halves round away from zero, so 0.5 W becomes
// "1 W" and 1500 Wh, being 1.5 kWh, becomes "2 kWh". The category 'toString' guards against
// finding a property that every object inherits. The %# in the title numbers the rows, since names
// repeat.
test.each<[string, (value: ChannelValue) => string, ChannelValue, string]>([
  ['TO_STRING', Converter.TO_STRING, 0, '0'],
  ['TO_STRING', Converter.TO_STRING, null, ''],
  ['POWER_IN_WATT', Converter.POWER_IN_WATT, '1000', '-'],
  ['POWER_IN_WATT', Converter.POWER_IN_WATT, 0.5, '1 W'],
  ['WATT_HOURS_IN_KILO_WATT_HOURS', Converter.WATT_HOURS_IN_KILO_WATT_HOURS, 1500, '2 kWh'],
  ['IF_NUMBER_OR_STRING', value => Converter.IF_NUMBER_OR_STRING(value, String), 'on', 'on'],
  ['IF_NUMBER_OR_STRING', value => Converter.IF_NUMBER_OR_STRING(value, String), true, '-'],
  ['VOLTAGE_IN_MILLIVOLT_TO_VOLT', Converter.VOLTAGE_IN_MILLIVOLT_TO_VOLT, 230_400, '230 V'],
  ['CURRENT_IN_MILLIAMPERE_TO_AMPERE', Converter.CURRENT_IN_MILLIAMPERE_TO_AMPERE, -1234, '-1,2 A'],
  ['CURRENT_IN_MILLIAMPERE_TO_ABSOLUTE_AMPERE', Converter.CURRENT_IN_MILLIAMPERE_TO_ABSOLUTE_AMPERE, -1234, '1,2 A'],
  ['EXTERNAL_RECEIVER', Converter.CONVERT_TO_EXTERNAL_RECEIVER_LIMITATION, 8, '100 %'],
  ['EXTERNAL_RECEIVER', Converter.CONVERT_TO_EXTERNAL_RECEIVER_LIMITATION, 3, '-'],
  ['BATTERY_STATE', Converter.CONVERT_TO_BATTERY_STATE, 10, 'go_running'],
  ['BATTERY_STATE', Converter.CONVERT_TO_BATTERY_STATE, 21, ''],
  ['ENABLED_DISABLED_STATE', Converter.CONVERT_TO_ENABLED_DISABLED_STATE, 1, 'ENABLED'],
  ['ENABLED_DISABLED_STATE', Converter.CONVERT_TO_ENABLED_DISABLED_STATE, null, '-'],
  ['ON_OFF', onOff, '1', 'on'],
  ['ON_OFF', onOff, null, 'off'],
  ['HEAT_PUMP', heatPump, 1, 'normalOperationShort'],
  ['HEAT_PUMP', heatPump, '1', ''],
  ['HEAT_PUMP', heatPump, null, ''],
  ['GRAVOR', gravor, 11, 'RUNNING'],
  ['GRAVOR', gravor, null, 'UNDEFINED'],
  ['GRID_METER', gridMeter, 'SMART_METER', 'WITH_CT (STANDARD)'],
  ['GRID_METER', gridMeter, 'toString', ''],
  ['GRID_METER', gridMeter, 5, '-'],
  ['name of a phase', phase, -200, 'Phase L1 gridSellAdvanced'],
  ['name of a phase', phase, 0, 'Phase L1 gridBuyAdvanced'],
  ['name of a phase', phase, null, 'Phase L1'],
])('%s %#', (_, convert, value, text) => {
  expect(convert(value)).toBe(text);
});

// 3000 - 1000 - 500 leaves 1500. A missing station or meter counts as zero, but without a total
// there is no result at all.
test.each([
  { total: 3000, station: 1000, meter: 500, other: 1500 },
  { total: 3000, station: null, meter: null, other: 3000 },
  { total: null, station: 1000, meter: 500, other: null }, // the station's own power is nobody's rest
])('of $total W, $station and $meter W known, $other W are left', ({ total, station, meter, other }) => {
  // The keys are component id and channel id. The station is read from ChargePower and the meter
  // from ActivePower.
  const values = { '_sum/ConsumptionActivePower': total, 'evcs0/ChargePower': station, 'meter3/ActivePower': meter };
  expect(Converter.CALCULATE_CONSUMPTION_OTHER_POWER([{ id: 'evcs0' }], [{ id: 'meter3' }], values)).toBe(other);
});

// The first row sets both conditions: being off grid outranks a restriction. With both values
// missing, the message is that there is no limitation.
test.each([
  { gridMode: 2, restriction: 1, text: 'OFF_GRID' },
  { gridMode: 1, restriction: 1, text: 'RESTRICTION' },
  { gridMode: null, restriction: null, text: 'NO_EXTERNAL_LIMITATION' },
])('$text', ({ gridMode, restriction, text }) => {
  const values = { '_sum/GridMode': gridMode, 'ctrlEssLimiter14a0/RestrictionMode': restriction };
  expect(Converter.GRID_STATE_TO_MESSAGE(translate, values)).toBe(text);
});

// The negative price shows that the cut goes towards zero: -3.7 becomes -3, where rounding down
// would give -4.
test('prices are cut to whole cents', () => {
  expect([Formatter.FORMAT_CURRENCY_PER_KWH(28.9), Formatter.FORMAT_CURRENCY_PER_KWH(-3.7, 'SEK')]).toEqual(['28 Cent/kWh', '-3 Öre/kWh']);
});

// Number(null) is 0, so without its own check an absent value would appear on the axis as a zero.
test('an absent value of an axis stays absent', () => {
  expect([Formatter.formatSafely('1500', '1.0-0'), Formatter.formatSafely(null, '1.0-0')]).toEqual(['1.500', null]);
});

// The columns stand for null, 0, 2, '2' and -1. The grid mode is compared strictly, so the text
// '2' is not off grid. A missing value counts as 0 for HIDE_NEGATIVE_VALUES and stays visible.
test.each([
  { name: 'NO_FILTER', shows: [true, true, true, true, true] },
  { name: 'GRID_MODE_IS_OFF_GRID', shows: [false, false, true, false, false] },
  { name: 'NOT_NULL_OR_UNDEFINED', shows: [false, true, true, true, true] },
  { name: 'HIDE_NEGATIVE_VALUES', shows: [true, true, true, true, false] },
] as const)('$name', ({ name, shows }) => {
  expect([null, 0, 2, '2', -1].map(value => Filter[name](value))).toEqual(shows);
});
