import { inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { type AddAppInstance, APP_MANAGER, GetAppInstances, type StoredInstance } from '@shared/jsonrpc/app-manager';
import { ConnectionLostError, LoginEndedError } from '@shared/jsonrpc/base';
import { Websocket } from '@shared/connection/websocket';
import { pause } from '@shared/utils/pause';
import { appInstanceChange } from './app-center';

const LOOK_MS = 2000;
/** By then a site has installed an app, or never will. */
const MAX_DURATION_MS = 2 * 60_000;

type Outcome = StoredInstance | 'found' | 'missing';

interface Installation {
  readonly edge: Edge;
  readonly appId: string;
  /** The connection broke before the answer. */
  readonly isUncertain: boolean;
}

/** What is being installed. It outlives the page: whoever opens that anew must not install the same a second time. */
@Injectable({ providedIn: 'root' })
export class Installations {
  /** Tells of each that is there now, whether its answer came or not. */
  readonly ended = new Subject<Pick<Installation, 'edge' | 'appId'>>();

  private readonly websocket = inject(Websocket);
  private readonly running = signal<readonly Installation[]>([]);

  find(edge: Edge, appId: string): Installation | undefined {
    return this.running().find(other => other.edge === edge && other.appId === appId);
  }

  /** If the answer is lost, `onLost` is told, and the end is found out: the instance is there, or the site can't be at it any more. */
  async install(edge: Edge, request: AddAppInstance.Request, onLost: (failure: unknown) => void): Promise<Outcome> {
    const { appId } = request.params;
    const keep = (isUncertain: boolean) => this.running.set([...this.others(edge, appId), { edge, appId, isUncertain }]);
    keep(false);
    try {
      const before = await this.countInstances(edge, appId);
      const latestEnd = Date.now() + MAX_DURATION_MS;
      const answer = edge.askComponent(this.websocket, APP_MANAGER, request);
      // A site that goes away in the midst of it never answers.
      const silence = pause(MAX_DURATION_MS).then(() => Promise.reject(new ConnectionLostError(request.id)));
      const outcome = await Promise.race([answer, silence]).catch(async (failure: unknown): Promise<Outcome> => {
        if (!(failure instanceof ConnectionLostError) || failure instanceof LoginEndedError) {
          throw failure;
        }
        keep(true);
        onLost(failure);
        return (await this.isFound(edge, appId, latestEnd, before)) ? 'found' : 'missing';
      });
      if (outcome !== 'missing') {
        appInstanceChange.next(edge);
        this.ended.next({ edge, appId });
      }
      return outcome;
    } finally {
      this.running.set(this.others(edge, appId));
    }
  }

  private others(edge: Edge, appId: string): Installation[] {
    return this.running().filter(other => other.edge !== edge || other.appId !== appId);
  }

  private async isFound(edge: Edge, appId: string, latestEnd: number, before?: number): Promise<boolean> {
    for (;;) {
      const count = await this.countInstances(edge, appId);
      if (count !== undefined && (count > (before ?? Infinity) || Date.now() > latestEnd)) {
        return count > (before ?? 0);
      }
      await pause(LOOK_MS);
    }
  }

  /** Undefined while the site can't be asked. */
  private async countInstances(edge: Edge, appId: string): Promise<number | undefined> {
    try {
      return (await edge.askComponent(this.websocket, APP_MANAGER, new GetAppInstances.Request({ appId }))).instances.length;
    } catch (failure) {
      if (failure instanceof LoginEndedError) {
        throw failure;
      }
      return undefined;
    }
  }
}
