/*
 * Describes in plain tuples what can be read from, written to and charted for a kind of battery,
 * and turns the read part into rows for display. The order of the fields in a tuple is its
 * contract, as everything here takes them by position. `getAllChannelAddresses` lists what has to
 * be followed, and `readRows` builds figures that look up the same `batteryId/channelName` keys in
 * the values.
 */
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { writeNumber } from '@shared/format/typed-number';
import type { ChannelValue, ChannelValues } from '@shared/type/channel-value';
import { meaningText } from '../../channel-texts';
import type { Row } from '../readings';

/** `dependent` stands in brackets behind the value: the cell that holds a minimum, the threshold at which a protection recovers. */
export type ReadChannelDescription = readonly [
  channelName: string,
  description: string,
  unit: string,
  dependent?: readonly [channelName: string, unit?: string],
];
/** `requiredInput` is a hint: what is entered isn't compared with it. */
export type ChannelDescription = readonly [
  channelName: string,
  register: string,
  description: string,
  requiredInput: string,
  unit?: string,
];
export type CellChartChannelDescription = readonly [channelName: string, label: string, color: string];

export interface CategorizedChannelDescription {
  readonly category: string;
  readonly channels: readonly ChannelDescription[];
}

/** What the service reads, writes and follows through the day on one kind of battery. */
export interface Dashboard {
  readonly write: readonly CategorizedChannelDescription[];
  readonly read: Readonly<Record<(typeof READ_CATEGORIES)[number]['id'], readonly ReadChannelDescription[]>>;
  readonly chart: readonly CellChartChannelDescription[];
}

/** A battery's channels by their ids. */
export type ChannelDefinitions = ReadonlyMap<string, ChannelRecord>;

/**
 * The ids are the keys that `Dashboard.read` must have, through `as const` and the type above: a
 * new category here makes each dashboard without it fail to compile. The order is that of the
 * categories on the screen's list.
 */
export const READ_CATEGORIES = [
  { id: 'system', key: 'Edge.Service.entireSystem' },
  { id: 'cellVoltages', key: 'Edge.Service.Cell.voltages' },
  { id: 'cellTemperatures', key: 'Edge.Service.Cell.temperatures' },
  { id: 'insulation', key: 'Edge.Service.Cell.insulation' },
] as const;

export const LOWEST = 'rgb(45, 171, 91)';
export const HIGHEST = 'rgb(45, 123, 171)';
export const RECOVER = 'rgb(217, 149, 4)';
export const PROTECTION = 'rgb(173, 24, 24)';

export const REDUCE_TASKS = '_PropertyReduceTasks';

/**
 * The dependent channels must be in the list too, or their brackets would show "-". A channel that
 * is both read and written comes twice, and those that only the chart uses are left out.
 */
export function getAllChannelAddresses({ read, write }: Dashboard, batteryId: string): string[] {
  const channelNames = [
    ...READ_CATEGORIES.flatMap(({ id }) => read[id]).flatMap(([name, , , dependent]) => (dependent ? [dependent[0], name] : [name])),
    ...write.flatMap(({ channels }) => channels.map(([name]) => name)),
    REDUCE_TASKS,
  ];
  return channelNames.map(name => `${batteryId}/${name}`);
}

/** Without rounding, and with a comma, as the service reads all numbers. */
export function withUnit(value: ChannelValue, unit = ''): string {
  const text = typeof value === 'number' ? writeNumber(value, { locale: 'de' }) : value;
  // Null and undefined give "-" without a unit, but 0 is a value and keeps it. The trim takes off
  // the blank that an empty unit leaves.
  return value == null ? '-' : `${text} ${unit}`.trim();
}

export function readRows(rows: readonly ReadChannelDescription[], batteryId: string, definitions: ChannelDefinitions): Row[] {
  return rows.flatMap(([channelName, description, unit, dependent]): Row[] => {
    const record = definitions.get(channelName);
    // Tells the service about the gap in place of a silent omission. It has to come before
    // `record.accessMode` is read below.
    if (!record) {
      return [{ name: `${channelName} nicht in ${batteryId} vorhanden`, figures: [] }];
    }
    const address = `${batteryId}/${channelName}`;
    // Empty without a main value, even if the dependent one is known. With the pair
    // `['Cluster1MinCellVoltageId', '- id']` and the value 7 the bracket reads "(7 - id)".
    const aside = (values: ChannelValues) => {
      const bracket = dependent ? `(${withUnit(values[`${batteryId}/${dependent[0]}`], dependent[1])})` : '';
      return values[address] == null ? '' : bracket + meaningText(record, values[address]);
    };
    const row: Row = {
      name: description,
      figures: [
        { channels: [address], text: values => withUnit(values[address], unit) },
        { channels: dependent ? [`${batteryId}/${dependent[0]}`] : [], text: aside, tone: () => 'aside' },
      ],
    };
    // A write-only channel has nothing to read, so its row is dropped; `flatMap` makes the empty
    // array vanish.
    return record.accessMode === 'WO' ? [] : [row];
  });
}
