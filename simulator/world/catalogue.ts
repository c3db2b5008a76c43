import { CODE, PeerError } from '../errors.ts';
import type { JsonObject } from '../json.ts';
import { BATTERIES } from './factories/batteries.ts';
import { DEVICES } from './factories/devices.ts';
import { type Factory, text, yesOrNo } from './factories/factory.ts';
import { INFRASTRUCTURE } from './factories/infrastructure.ts';
import { LOAD_CONTROLLERS } from './factories/load-controllers.ts';
import { STORAGE_CONTROLLERS } from './factories/storage-controllers.ts';
import { STORAGE_SYSTEMS } from './factories/storage-systems.ts';

/** Every kind of component that the simulated Edges know. A new one is a row in one of these tables. */
export const FACTORIES: Record<string, Factory> = {
  ...DEVICES,
  ...BATTERIES,
  ...STORAGE_SYSTEMS,
  ...STORAGE_CONTROLLERS,
  ...LOAD_CONTROLLERS,
  ...INFRASTRUCTURE,
};

/** A factory as an Edge describes it. */
export interface FactoryRecord {
  name: string;
  description: string;
  natureIds: string[];
  properties: JsonObject[];
}

export function describeFactory(id: string): FactoryRecord {
  if (!Object.hasOwn(FACTORIES, id)) {
    throw new PeerError(CODE.refused, `Factory [${id}] does not exist`);
  }
  const { name, natures, properties = [] } = FACTORIES[id];
  const common = [text('id', 'Komponenten-ID', proposedId(id)), text('alias', 'Name', ''), yesOrNo('enabled', 'Aktiv', true)];
  return {
    name,
    description: id,
    natureIds: natures,
    properties: structuredClone([...common, ...properties]) as unknown as JsonObject[],
  };
}

/** "Controller.Debug.Log" gives ctrlDebugLog0, "Meter.KDK.2PUCT" gives meter0. */
function proposedId(factoryId: string): string {
  const [group, ...rest] = factoryId.split('.');
  return group === 'Controller' ? `ctrl${rest.join('').replaceAll('-', '')}0` : `${group.toLowerCase()}0`;
}
