import type { JsonObject, Value } from '../json.ts';
import type { Phases } from '../physics/phases.ts';
import type { Device, Flows } from '../physics/site.ts';

/** How the battery of a site is built. */
export interface Rack {
  towers: number;
  /** In each tower. */
  modules: number;
  /** The cell that is empty and full before the others. */
  weakCell?: { tower: number; module: number; cell: number };
}

/** One moment of one site, as a component sees it. */
export interface Situation {
  id: string;
  readonly now: number;
  properties: JsonObject;
  /** Since when the component has its present properties; 0 when nobody changed them. */
  changedAt: number;
  readonly flows: Flows;
  devices: Device[];
  rack: Rack;
  /** The Edge's version when the world began. */
  version: string;
  componentIds: string[];
  /** Another channel of the same site, "componentId/channelId". */
  read(address: string): Value;
  /** Whether a state channel is set in the site's plan. */
  isAlarm(address: string): boolean;
  /** Ids of the enabled components that implement a nature. */
  implementing(nature: string): string[];
  /** Ids of the enabled grid meters. */
  gridMeters: string[];
  /** Whether some controller has switched an output on. */
  isSwitchedOn(address: string): boolean;
}

/** A channel: how an Edge describes it, and how its value follows from the situation. */
export interface Channel {
  type: 'BOOLEAN' | 'INTEGER' | 'LONG' | 'FLOAT' | 'STRING';
  accessMode: 'RO' | 'RW' | 'WO';
  unit: string;
  category: 'ARDENIX_TYPE' | 'ENUM' | 'STATE';
  text: string;
  options?: Record<string, number>;
  level?: 'INFO' | 'WARNING' | 'FAULT';
  /** Why the device takes no value, although the channel can be written. */
  refusal?: string;
  read(situation: Situation): Value;
  /** For counters: how fast they grow, per hour. */
  rate?(situation: Situation): number;
}

export type Channels = Record<string, Channel>;
type Read = Channel['read'];

export function measured(unit: string, text: string, read: Read, type: Channel['type'] = 'INTEGER'): Channel {
  return { type, accessMode: 'RO', unit, category: 'ARDENIX_TYPE', text, read };
}

/** On or off, sent as 1 or 0. */
export function flag(text: string, read: (situation: Situation) => boolean): Channel {
  return { type: 'BOOLEAN', accessMode: 'RO', unit: '', category: 'ARDENIX_TYPE', text, read: situation => Number(read(situation)) };
}

export function choice(text: string, options: Record<string, number>, read: Read): Channel {
  return { type: 'INTEGER', accessMode: 'RO', unit: '', category: 'ENUM', text, options, read };
}

/** A message of the component's state, set or not. */
export function alarm(channelId: string, level: NonNullable<Channel['level']>, text: string): Channels {
  const read: Read = ({ id, isAlarm }) => Number(isAlarm(`${id}/${channelId}`));
  return { [channelId]: { type: 'BOOLEAN', accessMode: 'RO', unit: '', category: 'STATE', text, level, read } };
}

/** Something that only ever grows. Its history is summed up from the rate; the live channel stays without a value. */
export function counter(unit: string, text: string, rate: NonNullable<Channel['rate']>): Channel {
  return { type: 'LONG', accessMode: 'RO', unit, category: 'ARDENIX_TYPE', text, read: () => null, rate };
}

/** Counts the seconds in which something holds. */
export function stopwatch(text: string, holds: (situation: Situation) => boolean): Channel {
  return counter('s', text, situation => (holds(situation) ? 3600 : 0));
}

/** A channel for each phase: NameL1, NameL2, NameL3. */
export function perPhase(name: string, unit: string, text: string, read: (situation: Situation) => Phases): Channels {
  return Object.fromEntries(
    [0, 1, 2].map(phase => [`${name}L${phase + 1}`, measured(unit, `${text} L${phase + 1}`, situation => read(situation)[phase])]),
  );
}
