import { inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { GetEdgeConfigRequest } from '@shared/jsonrpc/edge';
import { Websocket } from '@shared/service/websocket';
import { Loading } from './loading';
import { ownEdge } from '@shared/service/own-edge';

/** The configuration as it is each time the page comes into view. Under the user's hands it doesn't change. */
export function loadConfig(): Loading<EdgeConfig> {
  const [edge, websocket] = [ownEdge(), inject(Websocket)];
  return new Loading(() => configOf(edge, websocket), { isRenewed: true });
}

/** Fails with the site's reason where `getFirstValidConfig` would wait for ever. */
export async function configOf(edge: Edge, websocket: Websocket): Promise<EdgeConfig> {
  const config = edge.config.value ?? (await firstValueFrom(edge.getConfig(websocket).pipe(filter(Boolean))));
  if (!config.isValid()) {
    edge.handleEdgeConfigNotification({ params: (await edge.sendRequest(websocket, new GetEdgeConfigRequest())).result });
  }
  return edge.getFirstValidConfig(websocket);
}

/** For ids out of an address, which may be an old bookmark. */
export function componentOf(config: EdgeConfig, componentId: string): EdgeComponent {
  const component = config.getComponent(componentId);
  if (!component) {
    throw new Error(`[ComponentId] ${componentId} doesn't exist on this edge`);
  }
  return component;
}
