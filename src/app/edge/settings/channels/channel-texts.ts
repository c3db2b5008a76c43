/*
 * Puts a channel's record and its value into words. Numbers pass through propertyText like any
 * other value, without a locale, and meaningsOf supplies the names for switches, states and
 * enumerations.
 */
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { propertyText } from '../property-text';

export function metaText({ type, accessMode, text }: ChannelRecord): string {
  return `Type: ${type.toLowerCase()} / Access-Mode: ${accessMode}${text ? ` / Text: ${text}` : ''}`;
}

/** The value as the site sends it, its unit, and what it stands for. */
export function valueText(record: ChannelRecord, value: unknown): string {
  // Compared strictly: for a switch, 0 gives " (Off)" while false gives nothing.
  const meanings = meaningsOf(record).flatMap(([name, meant]) => (meant === value ? [` (${name})`] : []));
  return `${propertyText(value)}\u00a0${record.unit ?? ''}`.trim() + meanings.join('');
}

function meaningsOf({ category, type, options }: ChannelRecord): [string, number][] {
  const isSwitch = category === 'ARDENIX_TYPE' && type === 'BOOLEAN';
  const meanings = { ENUM: options, STATE: { 'State is SET': 1, 'State is not set': 0 } }[category];
  return Object.entries((isSwitch ? { On: 1, Off: 0 } : meanings) ?? {});
}
