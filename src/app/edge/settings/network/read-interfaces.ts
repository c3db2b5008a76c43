import { inject } from '@angular/core';
import { messageOf } from '@shared/jsonrpc/base';
import { GetNetworkConfigRequest, HOST } from '@shared/jsonrpc/host';
import { ownEdge } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { Loading } from '../loading';
import type { GivenInterface } from './interface-model';

/** The one that leads to the customer's network. The others are for administrators. */
export const ETH_0 = 'eth0';

/** Reads the interfaces that the user may set, and makes of each what the page shows. A failure's words follow the given text. */
export function readInterfaces<T>(toCard: (name: string, given: GivenInterface) => T, failureText: () => string): Loading<T[]> {
  const [edge, service] = [ownEdge(), inject(Service)];
  return new Loading(async () => {
    try {
      const { interfaces } = await edge.askComponent(service.websocket, HOST, new GetNetworkConfigRequest());
      return Object.entries(interfaces)
        .filter(([name]) => name === ETH_0 || edge.roleIsAtLeast(Role.ADMIN))
        .map(([name, given]) => toCard(name, given));
    } catch (failure) {
      void service.toast(failureText() + messageOf(failure), 'danger');
      throw failure;
    }
  });
}
