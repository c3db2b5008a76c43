/*
 * Puts a channel's record and its value into words. valueText writes the value with its unit and
 * appends meaningText, which looks the value up among the names that meaningsOf finds for the
 * channel. writeWording makes the two messages for the outcome of a write.
 */
import type { ChannelRecord } from '@shared/jsonrpc/component';
import type { Wording } from '@shared/service/change-reporter';
import { writeNumber } from '@shared/format/typed-number';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import { propertyText } from './property-text';

export function metaText({ type, accessMode, text }: ChannelRecord): string {
  return `Type: ${type.toLowerCase()} / Access-Mode: ${accessMode}${text ? ` / Text: ${text}` : ''}`;
}

/** The value with all its decimals, its unit, and what it stands for. */
export function valueText(record: ChannelRecord, value: unknown): string {
  const text = typeof value === 'number' ? writeNumber(value, { locale: Language.numberLocale() }) : propertyText(value);
  // trim also removes the no-break space, so a missing unit or an empty value leaves no gap: null
  // with unit W reads "W". The meaning is added afterwards, as its leading blank has to stay.
  return `${text}\u00a0${record.unit ?? ''}`.trim() + meaningText(record, value);
}

/** What a value stands for, in brackets after a blank. Nothing for a plain number. */
export function meaningText(record: ChannelRecord, value: unknown): string {
  // Compared strictly: on a STATE channel 1 gives " (State is SET)" and true gives nothing. If two
  // names share the number, both appear.
  return meaningsOf(record)
    .flatMap(([name, meant]) => (meant === value ? [` (${name})`] : []))
    .join('');
}

export function writeWording(address: ChannelAddress, value: ChannelValue): Wording {
  const change = `${address} to [${value}]`;
  return { accepted: `Successfully set ${change}`, failed: () => `Error setting ${change}` };
}

function meaningsOf({ category, type, options }: ChannelRecord): [string, number][] {
  const isSwitch = category === 'ARDENIX_TYPE' && type === 'BOOLEAN';
  // Another category, or an ENUM without options, finds nothing here and ends as an empty list.
  const meanings = { ENUM: options, STATE: { 'State is SET': 1, 'State is not set': 0 } }[category];
  return Object.entries((isSwitch ? { On: 1, Off: 0 } : meanings) ?? {});
}
