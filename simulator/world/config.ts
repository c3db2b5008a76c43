/*
 * Answers questions about an Edge's configuration by going from a component to its factory and on
 * to the natures listed there. The factories must therefore be filled in before natures are asked
 * for: until addMissingFactories has run, a component of a new factory implements nothing. The
 * version decides whether unused factories are added too.
 */
import type { JsonObject } from '../json.ts';
import type { Device } from '../physics/site.ts';
import { describeFactory, FACTORIES, type FactoryRecord } from './catalogue.ts';
import { NATURE } from './natures.ts';

export interface ComponentRecord {
  factoryId: string;
  alias: string;
  properties: JsonObject;
  channels?: JsonObject;
}

/** An Edge's configuration, in the form in which it is delivered. */
export interface EdgeConfig {
  components: Record<string, ComponentRecord>;
  factories: Record<string, FactoryRecord>;
}

const REDUCED_SINCE = [2024, 6, 1];

/** Newer Edges deliver the factories in use only, and no channels: these they tell on request. */
export function isReduced(version = '0.0.0'): boolean {
  const parts = version.split('-')[0].split('.').map(Number);
  // The first part that differs decides, and missing parts count as 0: 2025.4.1 differs by 1 in
  // the year and is newer, 2024.5.9 by -1 in the second part and is older.
  const difference = REDUCED_SINCE.map((part, index) => (parts[index] ?? 0) - part).find(part => part !== 0);
  // With equal numbers a suffix makes the version older: 2024.6.1 is reduced, 2024.6.1-rc is not.
  return difference === undefined ? !version.includes('-') : difference > 0;
}

export function addMissingFactories(config: EdgeConfig, version: string | undefined): void {
  const used = new Set(Object.values(config.components).map(({ factoryId }) => factoryId));
  for (const id of Object.keys(FACTORIES)) {
    // Only adds: descriptions already present are kept, and those no longer in use are not
    // removed.
    if (!config.factories[id] && (used.has(id) || !isReduced(version))) {
      config.factories[id] = describeFactory(id);
    }
  }
}

export function naturesOf({ components, factories }: EdgeConfig, id: string): string[] {
  return factories[components[id]?.factoryId]?.natureIds ?? [];
}

export function isEnabled({ components }: EdgeConfig, id: string): boolean {
  // Only an explicit false disables; a missing property, or even an unknown id, counts as enabled.
  return components[id]?.properties['enabled'] !== false;
}

export function implementing(config: EdgeConfig, nature: string): string[] {
  return Object.keys(config.components).filter(id => isEnabled(config, id) && naturesOf(config, id).includes(nature));
}

export function gridMetersOf(config: EdgeConfig): string[] {
  return Object.keys(config.components).filter(id => {
    const { factoryId, properties } = config.components[id];
    return isEnabled(config, id) && isMeter(config, id) && (properties['type'] === 'GRID' || /Grid-?Meter/.test(factoryId));
  });
}

/** What a component is for the site's flows; null for everything without power of its own. */
export function deviceKindOf(config: EdgeConfig, id: string): Device['kind'] | null {
  const natures = naturesOf(config, id);
  const { factoryId, properties } = config.components[id];
  // Asked first, because a cluster that also implements the nature of its members would otherwise
  // become a device beside them.
  if (natures.includes(NATURE.stationCluster) || natures.includes(NATURE.storageCluster)) {
    return null;
  }
  // The order is a ranking: a component with several of these natures gets the kind of the first
  // row that fits.
  const kind = (
    [
      [NATURE.storage, 'storage'],
      [NATURE.string, 'string'],
      [NATURE.station, 'station'],
      [NATURE.pvInverter, 'panels'],
    ] as const
  ).find(([nature]) => natures.includes(nature))?.[1];
  if (kind || !isMeter(config, id)) {
    return kind ?? null;
  }
  if (properties['type'] === 'PRODUCTION' || /PvMeter|ProductionMeter/.test(factoryId)) {
    return 'panels';
  }
  // What is left are meters; a grid meter ends here with null.
  return properties['type'] === 'CONSUMPTION_METERED' || factoryId === 'Controller.IO.Heating.Room' ? 'consumer' : null;
}

function isMeter(config: EdgeConfig, id: string): boolean {
  const natures = naturesOf(config, id);
  return natures.includes(NATURE.meter) || natures.includes(NATURE.olderMeter);
}
