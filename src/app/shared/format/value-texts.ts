/*
 * Texts of the cards. They look like those of `Converter`, yet differ: these follow a change of language at once, keep one decimal of a
 * kilowatt, and show negative power as 0, because a card says by its words where the energy flows.
 */
import type { TranslateService } from '@ngx-translate/core';
import { modeState } from '@shared/edge/modes';
import type { ChannelValue, ValueToText } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import type { ShownState } from '@shared/type/state';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { type Digits, formatNumber } from './format-number';
import { formatDate } from '@shared/utils/date-utils';
import { tariffState } from '@shared/utils/time-of-use-tariff-utils';

export function CONVERT_TO_WATT(power: ChannelValue): string {
  return power == null ? '-' : format(Number(power) >= 0 ? Number(power) : 0, '1.0-0', 'W');
}

export function CONVERT_WATT_TO_KILOWATT(power: ChannelValue): string {
  return power == null ? '-' : format(Number(power) >= 0 ? Number(power) / 1000 : 0, '1.0-1', 'kW');
}

export function CONVERT_TO_WATTHOURS(energy: ChannelValue): string {
  return scaled(energy, 1, 'Wh');
}

export function CONVERT_TO_KILO_WATTHOURS(energy: ChannelValue): string {
  return scaled(energy, 1000, 'kWh');
}

export function CONVERT_DEZIDEGREE_CELSIUS_TO_DEGREE_CELSIUS(temperature: ChannelValue): string {
  return scaled(temperature, 10, '°C');
}

/** As it is: neither rounded nor grouped. */
export function CONVERT_TO_PERCENT(value: ChannelValue): string {
  return value == null ? '-' : `${value} %`;
}

/** From the price of a megawatt hour to hundredths for a kilowatt hour. */
export function CONVERT_PRICE_TO_CENT_PER_KWH(decimals: number, label: string): ValueToText {
  return price => (price == null ? `- ${label}` : format(Number(price) / 10, `1.0-${decimals}`, label));
}

function scaled(value: ChannelValue, divisor: number, unit: string): string {
  return value == null || isNaN(Number(value)) ? '-' : format(Number(value) / divisor, '1.0-1', unit);
}

function format(value: number, digits: Digits, unit: string): string {
  return `${formatNumber(value, digits, Language.numberLocale())} ${unit}`;
}

/** Seconds since midnight, as hours and minutes: so the fields for times show them, too. */
export function CONVERT_SECONDS_TO_DATE_FORMAT(seconds: ChannelValue): string {
  return seconds == null ? '-' : formatDate(timeOfDay(Number(seconds)), 'HH:mm');
}

/** Minutes since midnight, likewise, in the digits of the browser's country. */
export function CONVERT_MINUTE_TO_TIME_OF_DAY(translate: Pick<TranslateService, 'getBrowserCultureLang'>): ValueToText {
  const culture = translate.getBrowserCultureLang();
  const format = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;
  return minutes => (minutes == null ? '-' : timeOfDay(Number(minutes) * 60).toLocaleTimeString(culture, format));
}

/** On a day without a change of clocks, which would swallow an hour. */
function timeOfDay(seconds: number): Date {
  return new Date(2000, 0, 1, 0, 0, seconds);
}

export function CONVERT_TIME_OF_USE_TARIFF_STATE(translate: Translate): ValueToText {
  return state => textOf(translate, tariffState(state == null ? null : Number(state)));
}

export function CONVERT_MANUAL_ON_OFF(translate: Translate): ValueToText {
  return mode => textOf(translate, mode === 'MANUAL_ON' || mode === 'MANUAL_OFF' ? modeState(mode) : undefined);
}

export function CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC(translate: Translate): ValueToText {
  return mode => textOf(translate, mode === 'MANUAL' || mode === 'OFF' || mode === 'AUTOMATIC' ? modeState(mode) : undefined);
}

function textOf(translate: Translate, state: ShownState | undefined): string {
  return state ? translate.instant(state.text) : '-';
}

/** Splits the signed power of a storage, positive while it discharges, into a word and an amount. */
export function convertChargeDischargePower(translate: Translate, power: Value): { name: string; value: Value } {
  return power != null && power < 0
    ? { name: translate.instant('General.CHARGE'), value: -power }
    : { name: translate.instant('General.DISCHARGE'), value: power };
}
