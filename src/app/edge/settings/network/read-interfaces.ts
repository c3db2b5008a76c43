import { inject } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import { GetNetworkConfigRequest, HOST } from '@shared/jsonrpc/host';
import { ownEdge } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { Role } from '@shared/type/role';
import { Loading } from '../loading';
import type { GivenInterface } from './interface-model';

/** The one that leads to the customer's network. The others are for administrators. */
export const ETH_0 = 'eth0';

/** Reads the interfaces that the user may set, and makes of each what the page shows. */
export function readInterfaces<T>(toCard: (name: string, given: GivenInterface) => T, failed: string): Loading<T[]> {
  const [edge, websocket] = [ownEdge(), inject(Websocket)];
  const read = async () =>
    Object.entries(await askForInterfaces(edge, websocket))
      .filter(([name]) => name === ETH_0 || edge.roleIsAtLeast(Role.ADMIN))
      .map(([name, given]) => toCard(name, given));
  return new Loading(read, { failed });
}

export async function askForInterfaces(edge: Edge, websocket: Websocket): Promise<Record<string, GivenInterface>> {
  return (await edge.askComponent(websocket, HOST, new GetNetworkConfigRequest())).interfaces;
}
