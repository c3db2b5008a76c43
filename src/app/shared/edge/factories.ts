/* Questions to the factories of a site, by their ids: those of its configuration, or all that it could set up. */
import { sanitize } from '@shared/utils/array-utils';
import type { EdgeFactory, FactoryProperty } from './edge-config';

type Factories = Readonly<Record<string, EdgeFactory>>;

/** Those of the one nature, without those that are of the other one too. */
export function getFactoriesByNature(factories: Factories, natureId: string, excludedNatureId?: string): EdgeFactory[] {
  return Object.values(factories).filter(
    ({ natureIds }) => natureIds.includes(natureId) && !(excludedNatureId && natureIds.includes(excludedNatureId)),
  );
}

/** In the order of the ids. */
export function getFactoriesByIds(factories: Factories, ids: readonly string[]): EdgeFactory[] {
  return sanitize(ids.map(id => factories[id]));
}

/** For one pattern after the other, so that a factory may come twice. */
export function getFactoriesByIdsPattern(factories: Factories, patterns: readonly RegExp[]): EdgeFactory[] {
  return patterns.flatMap(pattern => Object.values(factories).filter(({ id }) => id.search(pattern) >= 0));
}

export function getPropertyForId({ properties }: EdgeFactory, propertyId: string): FactoryProperty | null {
  return properties.find(({ id }) => id === propertyId) ?? null;
}
