import type { JsonObject, Value } from '../json.ts';
import type { Phases } from '../physics/phases.ts';
import type { Device, Flows } from '../physics/site.ts';

/** One moment of one site, as a component sees it. */
export interface Situation {
  id: string;
  properties: JsonObject;
  flows: Flows;
  devices: Device[];
  componentIds: string[];
  /** Ids of the enabled grid meters. */
  gridMeters: string[];
  /** Another channel of the same site, "componentId/channelId". */
  read(address: string): Value;
  /** Ids of the enabled components that implement a nature. */
  implementing(nature: string): string[];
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
  read(situation: Situation): Value;
  /** For counters: how fast they grow, per hour. Their history is summed up from it. */
  rate?(situation: Situation): number;
}

export type Channels = Record<string, Channel>;
type Read = Channel['read'];

export function measured(unit: string, text: string, read: Read, type: Channel['type'] = 'INTEGER'): Channel {
  return { type, accessMode: 'RO', unit, category: 'ARDENIX_TYPE', text, read };
}

export function flag(text: string, read: Read): Channel {
  return { type: 'BOOLEAN', accessMode: 'RO', unit: '', category: 'ARDENIX_TYPE', text, read };
}

export function choice(text: string, options: Record<string, number>, read: Read): Channel {
  return { type: 'INTEGER', accessMode: 'RO', unit: '', category: 'ENUM', text, options, read };
}

export function warning(level: NonNullable<Channel['level']>, text: string): Channel {
  return { type: 'BOOLEAN', accessMode: 'RO', unit: '', category: 'STATE', text, level, read: () => 0 };
}

/** Something that only ever grows, such as energy. Live it counts from the beginning of the year. */
export function counter(unit: string, text: string, rate: NonNullable<Channel['rate']>): Channel {
  return { type: 'LONG', accessMode: 'RO', unit, category: 'ARDENIX_TYPE', text, read: () => null, rate };
}

/** A channel for each phase: NameL1, NameL2, NameL3. */
export function perPhase(name: string, unit: string, text: string, read: (situation: Situation) => Phases): Channels {
  return Object.fromEntries(
    [0, 1, 2].map(phase => [`${name}L${phase + 1}`, measured(unit, `${text} L${phase + 1}`, situation => read(situation)[phase])]),
  );
}
