/*
 * Brings together what the chosen system wants configured and what the site already holds, so that
 * one configurator carries both the objects to write and the leftovers to clear.
 */
import type { Edge } from '@shared/edge/edge';
import type { Service } from '@shared/service/service';
import type { ComponentConfigurator } from '../../configuration/component-configurator';
import { findLeftovers } from '../../configuration/held-system';
import { store } from '../../store';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { possibleComponents, type SiteState } from './site-systems';

/** What a run will write onto the site, and what has to go. */
export async function listComponents(ibn: StorageSystemIbn, held: SiteState, edge: Edge, service: Service): Promise<ComponentConfigurator> {
  const configurator = await ibn.getComponentConfigurator(edge, held.config, service.websocket, service);
  const wanted = configurator.getConfigurationObjectsToBeConfigured();
  // The wanted objects are an input to the search for leftovers, so they are collected before any
  // leftover is added.
  configurator.addLeftovers(findLeftovers(held, wanted, possibleComponents(ibn.translate), store.readWritten(edge.id)));
  return configurator;
}
