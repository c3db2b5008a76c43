import { inject } from '@angular/core';
import { filter, firstValueFrom, mergeMap, race, throwError } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { Websocket } from '@shared/connection/websocket';
import { Loading } from './loading';
import { ownEdge } from '@shared/open-site/own-edge';

/** For what shows the configuration: it follows what changes meanwhile, by the user or by others. */
export function followConfig(): Loading<EdgeConfig> {
  const [edge, websocket] = [ownEdge(), inject(Websocket)];
  const news = edge.config.pipe(filter((config): config is EdgeConfig => !!config && edge.hasPresentConfig()));
  return new Loading(() => configOf(edge, websocket), { isRenewed: true, news });
}

/** Fails with the site's reason where `getFirstValidConfig` would wait for ever. */
export function configOf(edge: Edge, websocket: Websocket): Promise<EdgeConfig> {
  const failures = edge.configFailures.pipe(mergeMap(reason => throwError(() => reason)));
  return firstValueFrom(race(edge.getFirstValidConfig(websocket), failures));
}

/** For ids out of an address, which may be an old bookmark. */
export function componentOf(config: EdgeConfig, componentId: string): EdgeComponent {
  const component = config.getComponent(componentId);
  if (!component) {
    throw new Error(`[ComponentId] ${componentId} doesn't exist on this edge`);
  }
  return component;
}
