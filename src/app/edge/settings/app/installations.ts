import { inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { type AddAppInstance, GetAppInstances, type StoredInstance } from '@shared/jsonrpc/app-manager';
import { ConnectionLostError, LoginEndedError, NOT_SENT } from '@shared/jsonrpc/base';
import { LONGEST_ANSWER_MS } from '@shared/connection/in-time';
import { Websocket } from '@shared/connection/websocket';
import { askAppManager, findOutEnd } from '@shared/edge/ask-app-manager';

type Outcome = StoredInstance | 'found' | 'missing';

interface Installation {
  readonly edge: Edge;
  readonly appId: string;
  /** The connection broke before the answer. */
  readonly isUncertain: boolean;
}

/** By what the end of an installation is known when its answer is lost. */
interface Search {
  /** How many instances there were. Unknown if the site didn't say. */
  readonly before?: number;
  readonly latestEnd: number;
}

/** Survives a reload of the window, and the end of a login: the site goes on with it. */
const keyOf = (edge: Edge, appId: string) => `INSTALLING_${edge.id}_${appId}`;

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
    this.keep(edge, appId, false);
    try {
      const search: Search = { before: await this.countInstances(edge, appId), latestEnd: Date.now() + LONGEST_ANSWER_MS };
      sessionStorage.setItem(keyOf(edge, appId), JSON.stringify(search));
      const outcome = await askAppManager(edge, this.websocket, request).catch(async (failure: unknown): Promise<Outcome> => {
        if (failure instanceof LoginEndedError) {
          throw failure;
        }
        if (!(failure instanceof ConnectionLostError)) {
          sessionStorage.removeItem(keyOf(edge, appId));
          throw failure;
        }
        this.keep(edge, appId, true);
        onLost(failure);
        return this.findOut(edge, appId, search);
      });
      this.tellEnd(edge, appId, outcome);
      return outcome;
    } finally {
      this.drop(edge, appId);
    }
  }

  /** Finds out the end of one that a reload or the end of a login has cut off. */
  async resume(edge: Edge, appId: string): Promise<void> {
    const stored = sessionStorage.getItem(keyOf(edge, appId));
    if (!stored || this.find(edge, appId)) {
      return;
    }
    this.keep(edge, appId, true);
    try {
      this.tellEnd(edge, appId, await this.findOut(edge, appId, JSON.parse(stored) as Search));
    } finally {
      this.drop(edge, appId);
    }
  }

  private keep(edge: Edge, appId: string, isUncertain: boolean): void {
    this.running.set([...this.others(edge, appId), { edge, appId, isUncertain }]);
  }

  private drop(edge: Edge, appId: string): void {
    this.running.set(this.others(edge, appId));
  }

  private tellEnd(edge: Edge, appId: string, outcome: Outcome): void {
    sessionStorage.removeItem(keyOf(edge, appId));
    if (outcome !== 'missing') {
      this.ended.next({ edge, appId });
    }
  }

  private others(edge: Edge, appId: string): Installation[] {
    return this.running().filter(other => other.edge !== edge || other.appId !== appId);
  }

  /** Until the site tells, nobody may install the same a second time. */
  private async findOut(edge: Edge, appId: string, { before, latestEnd }: Search): Promise<Outcome> {
    const isDone = ({ length }: readonly unknown[]) => length > (before ?? Infinity);
    let instances;
    do {
      instances = await findOutEnd(edge, this.websocket, { appId, latestEnd }, isDone);
    } while (!instances);
    return instances.length > (before ?? 0) ? 'found' : 'missing';
  }

  /** Undefined if the site doesn't tell. */
  private async countInstances(edge: Edge, appId: string): Promise<number | undefined> {
    try {
      return (await askAppManager(edge, this.websocket, new GetAppInstances.Request({ appId }))).instances.length;
    } catch (failure) {
      if (failure instanceof ConnectionLostError) {
        // What was to be installed is still here.
        throw failure instanceof LoginEndedError ? failure : NOT_SENT;
      }
      return undefined;
    }
  }
}
