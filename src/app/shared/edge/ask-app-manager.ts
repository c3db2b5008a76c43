import { inTime } from '@shared/connection/in-time';
import type { Websocket } from '@shared/connection/websocket';
import { APP_MANAGER, type AppInstance, GetAppInstances } from '@shared/jsonrpc/app-manager';
import { type JsonrpcRequest, LoginEndedError } from '@shared/jsonrpc/base';
import { pause } from '@shared/utils/pause';
import type { Edge } from './edge';

const LOOK_MS = 2000;

/** If the site goes away before it answers, this fails as if the connection had broken. */
export function askAppManager<R>(edge: Edge, websocket: Websocket, request: JsonrpcRequest<object, R>): Promise<R> {
  return inTime(edge.askComponent(websocket, APP_MANAGER, request));
}

/**
 * For a change whose answer was lost: the site goes on with it. Gives the app's instances once they show that it is done, or the site can't
 * be at it any more. Null if the site doesn't tell by then.
 */
export async function findOutEnd(
  edge: Edge,
  websocket: Websocket,
  { appId, latestEnd }: { appId: string; latestEnd: number },
  isDone: (instances: readonly AppInstance[]) => boolean,
): Promise<readonly AppInstance[] | null> {
  for (;;) {
    await pause(LOOK_MS);
    const instances = await askAppManager(edge, websocket, new GetAppInstances.Request({ appId })).then(
      answer => answer.instances,
      (failure: unknown) => {
        if (failure instanceof LoginEndedError) {
          throw failure;
        }
        return null;
      },
    );
    if ((instances && isDone(instances)) || Date.now() > latestEnd) {
      return instances;
    }
  }
}
