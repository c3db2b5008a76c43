import type { JsonObject } from '../../json.ts';
import type { ComponentRecord } from '../config.ts';
import type { Edge } from '../edge.ts';

export const CATEGORIES = {
  INTEGRATED_SYSTEM: 'Speichersysteme',
  EVCS: 'E-Mobilität',
  HEAT: 'Wärme',
  LOAD_CONTROL: 'Lastensteuerung',
  TIME_OF_USE_TARIFF: 'Dynamische Stromtarife',
  METER: 'Zähler',
  ESS: 'Speichersteuerung',
  API: 'Schnittstellen',
};

/** One instance of an app, as it is about to be stored. */
export interface Setup {
  edge: Edge;
  alias: string;
  properties: JsonObject;
  /** "evcs" gives the id that this instance has had so far, else the first of evcs0, evcs1, ... that nobody has. */
  id(prefix: string): string;
}

/** Something that an app manager can install. */
export interface AppDefinition {
  name: string;
  shortName?: string;
  categories: (keyof typeof CATEGORIES)[];
  /** "SINGLE" by itself. Of the apps that are single in their category, a site has one at most. */
  cardinality?: 'SINGLE' | 'SINGLE_IN_CATEGORY' | 'MULTIPLE';
  /** A data URL. */
  image?: string;
  /** What the app's web page tells. Without it the app has none. */
  about?: string;
  /** The form, as it goes over the wire. An app with one refuses properties that none of its fields has. */
  fields?(edge: Edge): JsonObject[];
  /** Why the app doesn't fit this site, and why it can't be installed for now. Texts with markup. */
  misfits?(edge: Edge): string[];
  obstacles?(edge: Edge): string[];
  /** What an instance consists of, by id. A component that has one of these ids already is taken over. Throws a PeerError to refuse. */
  components(setup: Setup): Record<string, ComponentRecord>;
  warnings?(setup: Setup): string[];
}
