/* What an assistant shows, as data: cards of groups of rows of figures. `ReadingsList` draws them. */
import * as Converter from '@shared/format/converter';
import { type Digits, formatNumber } from '@shared/format/format-number';
import { type ChannelValues, numberIn, type ValueToText } from '@shared/type/channel-value';
import type { Value } from '@shared/type/value';
import { subtractSafely } from '@shared/utils/arithmetic';

export type Tone = 'good' | 'care' | 'stop' | 'aside';

export interface Figure {
  /** Stands before it, in rows of many. */
  readonly name?: string;
  /** The addresses that its text is made of. */
  readonly channels: readonly string[];
  readonly text: (values: ChannelValues) => string;
  readonly tone?: (values: ChannelValues) => Tone;
}

export interface Row {
  readonly name: string;
  /** In small type behind the name. */
  readonly note?: string;
  readonly figures: readonly Figure[];
  readonly isShown?: (values: ChannelValues) => boolean;
}

export interface Group {
  /** The component that it is about. */
  readonly heading?: { readonly alias: string; readonly id: string };
  readonly rows: readonly Row[];
}

export interface Card {
  readonly title: string;
  readonly groups: readonly Group[];
}

/** As the site sends it. */
export const RAW: ValueToText = value => String(value ?? '-');

/** The service reads cell voltages and meters in German, whatever the language. */
export function inGerman(digits: Digits, unit: string, divisor = 1): ValueToText {
  return value => Converter.IF_NUMBER(value, number => `${formatNumber(number / divisor, digits, 'de')} ${unit}`);
}

export const MILLIVOLT = inGerman('1.0-0', 'mV');

export function figure(address: string, converter = RAW, name?: string): Figure {
  return { name, channels: [address], text: values => converter(values[address]) };
}

export function line(name: string, address: string, converter = RAW): Row {
  return { name, figures: [figure(address, converter)] };
}

export function allowedPowers(charge: string, discharge: string): Row {
  const channels = [charge, discharge];
  return {
    name: 'Leistungsfreigaben (Beladen / Entladen) in [W]',
    figures: [{ channels, text: values => channels.map(address => RAW(values[address])).join(' | ') }],
  };
}

/** From a battery's lowest cell to its highest. */
export function spread(batteryId: string, of: 'Voltage' | 'Temperature', converter: ValueToText, toneOf?: (spread: Value) => Tone): Figure {
  const channels = [`${batteryId}/MaxCell${of}`, `${batteryId}/MinCell${of}`];
  const valueOf = (values: ChannelValues) => subtractSafely(...channels.map(address => numberIn(values, address)));
  return { channels, text: values => converter(valueOf(values)), tone: toneOf && (values => toneOf(valueOf(values))) };
}

export function cellVoltageCard(batteryId: string, toneOf?: (spread: Value) => Tone): Card {
  return card('Zellspannungen', [
    line('Minimale Zellspannung', `${batteryId}/MinCellVoltage`, MILLIVOLT),
    line('Maximale Zellspannung', `${batteryId}/MaxCellVoltage`, MILLIVOLT),
    { name: 'Maximale Zellspannungsdifferenz', figures: [spread(batteryId, 'Voltage', MILLIVOLT, toneOf)] },
  ]);
}

/** A rule parts each list of rows from the next. */
export function card(title: string, ...groups: (readonly Row[])[]): Card {
  return { title, groups: groups.map(rows => ({ rows })) };
}

export function channelsOf(cards: readonly Card[]): string[] {
  const figures = cards.flatMap(({ groups }) => groups.flatMap(({ rows }) => rows.flatMap(row => row.figures)));
  return figures.flatMap(({ channels }) => channels);
}
