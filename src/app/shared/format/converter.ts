/*
 * From a channel's value to the text of a line. "-" stands for a value that is missing or of the wrong kind, an empty text for one that
 * is not to be shown. Used as `Converter.POWER_IN_WATT`.
 */
import { gravorState } from '@shared/edge/gravor';
import { GridMode, gridState } from '@shared/edge/grid-state';
import type { ChannelValue, ChannelValues, ValueToText } from '@shared/type/channel-value';
import {
  BackupEnable,
  BatteryInverterState,
  BatteryMode,
  BatteryStateMachine,
  DredCmd,
  EnabledDisabledState,
  EssStateMachine,
  GoodWe,
  SafetyCountryCode,
} from '@shared/type/enums';
import { toGridMeterCategoryLabelString } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import { formatSecondsToDuration } from '@shared/utils/time-utils';
import * as Formatter from './formatter';

/**
 * The guard behind most converters here: toText runs only for a real number, so callers may
 * calculate without checks of their own. Zero passes; null, NaN and numeric text such as "1000"
 * give "-".
 */
export function IF_NUMBER(value: ChannelValue, toText: (value: number) => string): string {
  return typeof value === 'number' && !isNaN(value) ? toText(value) : '-';
}

/**
 * An empty text is still a string and reaches toText.
 */
export function IF_STRING(value: ChannelValue, toText: (value: string) => string): string {
  return typeof value === 'string' ? toText(value) : '-';
}

/**
 * A text goes to toText as it is, without being parsed. Everything else must pass IF_NUMBER, which
 * turns true or null into "-".
 */
export function IF_NUMBER_OR_STRING(value: ChannelValue, toText: (value: number | string) => string): string {
  return typeof value === 'string' ? toText(value) : IF_NUMBER(value, toText);
}

/**
 * Only null and undefined become empty. With || instead of ??, a 0 would vanish too.
 */
export const TO_STRING: ValueToText = value => String(value ?? '');

/** Shows the name of the line alone. */
export const HIDE_VALUE: ValueToText = () => '';

// Power

export const POWER_IN_WATT: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_WATT);

/**
 * Divides before rounding to two decimals: 1234.5 W is 1.2345 kW and shows as "1,23 kW" in German.
 */
export const POWER_IN_KILO_WATT: ValueToText = value => IF_NUMBER(value, power => Formatter.FORMAT_KILO_WATT(power / 1000));

/**
 * Drops the direction: 1500 and -1500 both show as 1500 W.
 */
export const POSITIVE_POWER: ValueToText = value => IF_NUMBER(value, power => Formatter.FORMAT_WATT(Math.abs(power)));

/**
 * The clamp sits inside the guard, so a missing value remains "-" and doesn't turn into "0 W".
 */
export const ONLY_POSITIVE_POWER_AND_NEGATIVE_AS_ZERO: ValueToText = value =>
  IF_NUMBER(value, power => Formatter.FORMAT_WATT(Math.max(power, 0)));

/** The grid's power is positive while the site buys. */
export const GRID_BUY_POWER_OR_ZERO: ValueToText = ONLY_POSITIVE_POWER_AND_NEGATIVE_AS_ZERO;

/**
 * Turns the sign before clamping: -1500 shows as 1500 W sold, and 1500, which is bought, as 0 W.
 */
export const GRID_SELL_POWER_OR_ZERO: ValueToText = value => IF_NUMBER(value, power => Formatter.FORMAT_WATT(Math.max(-power, 0)));

// Energy, voltage, current and the rest

export const WATT_HOURS_IN_KILO_WATT_HOURS: ValueToText = value =>
  IF_NUMBER(value, energy => Formatter.FORMAT_KILO_WATT_HOURS(energy / 1000));

/** From kilowatt hours. */
export const TO_KILO_WATT_HOURS: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_KILO_WATT_HOURS);

/**
 * Expects 0 to 100, as nothing is scaled: a share given as 0.5 would show as "1 %".
 */
export const STATE_IN_PERCENT: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_PERCENT);

export const TEMPERATURE_IN_DEGREES: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_CELSIUS);

export const VOLTAGE_TO_VOLT: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_VOLT);

/**
 * 230400 mV is 230.4 V and shows as "230 V".
 */
export const VOLTAGE_IN_MILLIVOLT_TO_VOLT: ValueToText = value => IF_NUMBER(value, voltage => Formatter.FORMAT_VOLT(voltage / 1000));

export const CURRENT_TO_AMPERE: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_AMPERE);

export const CURRENT_IN_MILLIAMPERE_TO_AMPERE: ValueToText = value => IF_NUMBER(value, current => Formatter.FORMAT_AMPERE(current / 1000));

/**
 * For lines where the direction doesn't matter: -1234 mA shows as 1.2 A, while the converter above
 * keeps the minus.
 */
export const CURRENT_IN_MILLIAMPERE_TO_ABSOLUTE_AMPERE: ValueToText = value =>
  IF_NUMBER(value, current => Formatter.FORMAT_AMPERE(Math.abs(current) / 1000));

/**
 * The value must already be in millibar, because the number is not converted: 1500 shows as 1500.0
 * mbar.
 */
export const CONVERT_TO_BAR: ValueToText = value => IF_NUMBER(value, Formatter.FORMAT_BAR);

/**
 * The locale is fixed when the converter is made, whereas the number formats ask Language at each
 * call. After a change of language a new converter is needed.
 */
export const FORMAT_SECONDS_TO_DURATION =
  (locale: string): ValueToText =>
  value =>
    IF_NUMBER(value, seconds => formatSecondsToDuration(seconds, locale) ?? '-');

/** The grid operator's receiver closes one of four relays. Each allows a share of the feed-in. */
export const CONVERT_TO_EXTERNAL_RECEIVER_LIMITATION: ValueToText = value => {
  // The keys are powers of two, one for each relay. A number in between, such as 3, has no entry
  // and ends as "-".
  const limits: Record<number, string> = { 1: '0 %', 2: '30 %', 4: '60 %', 8: '100 %' };
  return IF_NUMBER(value, relay => limits[relay] ?? '-');
};

// Names of states

/** The member's name, or nothing for a number that has none. */
function nameOf(value: ChannelValue, members: Readonly<Record<number, string>>): string {
  // A numeric enum also maps its numbers back to names, which is what this lookup relies on. A
  // value that is no number gives "-", an unknown number an empty text.
  return IF_NUMBER(value, number => members[number] ?? '');
}

/**
 * Lower case is applied last and leaves "-" and the empty text unchanged. For the battery below,
 * 10 becomes "go_running" and 21, which has no name, becomes empty.
 */
export const CONVERT_TO_ESS_STATE: ValueToText = value => nameOf(value, EssStateMachine).toLowerCase();
export const CONVERT_TO_BATTERY_STATE: ValueToText = value => nameOf(value, BatteryStateMachine).toLowerCase();
export const CONVERT_TO_BATTERY_INVERTER_STATE: ValueToText = value => nameOf(value, BatteryInverterState).toLowerCase();
export const CONVERT_TO_BATTERY_MODE: ValueToText = value => nameOf(value, BatteryMode).toLowerCase();
export const CONVERT_TO_GRID_MODE: ValueToText = value => nameOf(value, GridMode).toLowerCase();
export const CONVERT_TO_SAFETY_COUNTRY_CODE: ValueToText = value => nameOf(value, SafetyCountryCode).toLowerCase();
export const CONVERT_TO_BACKUP_ENABLE: ValueToText = value => nameOf(value, BackupEnable).toLowerCase();
export const CONVERT_TO_DRED_CMD: ValueToText = value => nameOf(value, DredCmd).toLowerCase();
export const CONVERT_TO_GOODWE_TYPE: ValueToText = value => nameOf(value, GoodWe).toLowerCase();
/** In capitals, unlike the others. */
export const CONVERT_TO_ENABLED_DISABLED_STATE: ValueToText = value => nameOf(value, EnabledDisabledState);
/**
 * The same function under a second name, so a change to one changes both.
 */
export const CONVERT_TO_HEATING_STATE = CONVERT_TO_ENABLED_DISABLED_STATE;

// Translated states

/** Everything but 1 and true is off, a missing value too. */
export const ON_OFF =
  (translate: Translate): ValueToText =>
  value =>
    translate.instant(Number(value) === 1 ? 'General.on' : 'General.off');

/** Shorter than elsewhere. */
const HEAT_PUMP_TEXTS: Record<number, string> = {
  [-1]: 'Edge.Index.Widgets.HeatPump.undefined',
  0: 'Edge.Index.Widgets.HeatPump.lock',
  1: 'Edge.Index.Widgets.HeatPump.normalOperationShort',
  2: 'Edge.Index.Widgets.HeatPump.switchOnRecShort',
  3: 'Edge.Index.Widgets.HeatPump.switchOnComShort',
};

/**
 * Missing and unknown values are hidden here rather than shown as "-". The type check matters
 * because the text '1' would otherwise find the entry of the number 1.
 */
export const HEAT_PUMP_STATES =
  (translate: Translate): ValueToText =>
  value =>
    typeof value === 'number' && HEAT_PUMP_TEXTS[value] ? translate.instant(HEAT_PUMP_TEXTS[value]) : '';

/**
 * Has no guard of its own: gravorState also takes a missing value and answers with a state whose
 * text is a translation key.
 */
export const CONVERT_GRAVOR_STATE =
  (translate: Translate): ValueToText =>
  value =>
    translate.instant(gravorState(value).text);

/**
 * A category without a label gives an empty text; only a value that is no string gives "-".
 */
export const CONVERT_TO_GRID_METER_CATEGORY =
  (translate: Translate): ValueToText =>
  value =>
    IF_STRING(value, category => toGridMeterCategoryLabelString(category, translate) ?? '');

// From several channels

export { CALCULATE_CONSUMPTION_OTHER_POWER } from '@shared/edge/consumers';

/**
 * Needs the values of several channels at once, keyed by address such as "_sum/GridMode", so it
 * doesn't fit ValueToText. gridState ranks the conditions: a site that is off grid says so even
 * while a restriction is active.
 */
export function GRID_STATE_TO_MESSAGE(translate: Translate, values: ChannelValues): string {
  return translate.instant(gridState(values).text);
}
