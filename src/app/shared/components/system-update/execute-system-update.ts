import { signal } from '@angular/core';
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
import { messageOf } from '@shared/jsonrpc/base';
import { ExecuteSystemUpdateRequest, GetSystemUpdateStateRequest, HOST, type SystemUpdateState } from '@shared/jsonrpc/host';
import type { Websocket } from '@shared/connection/websocket';

const POLL_MS = 15_000;
const NOT_UPDATABLE = 'ExecuteSystemCommandRequest is not implemented for Windows';

/** Asks a site about its software, starts an update, and follows it through the restart at its end. */
export class ExecuteSystemUpdate {
  readonly systemUpdateState = signal<SystemUpdateState>({ unknown: {} });
  readonly canNotBeUpdated = signal(false);
  /** The site didn't answer in the middle of an update. */
  readonly isEdgeRestarting = signal(false);
  /** Hears of every state that the site reports. */
  systemUpdateStateChange: (state: SystemUpdateState) => void = () => undefined;

  private timer: ReturnType<typeof setInterval> | undefined;
  private isStopped = false;

  constructor(
    private readonly edge: Edge,
    private readonly websocket: Websocket,
  ) {}

  /** Asks until the site answers, and goes on only while an update runs. Fails if the site can't be updated. */
  async start(): Promise<SystemUpdateState> {
    const state = await this.update();
    if (!state.running || state.running.percentCompleted === 100) {
      this.stopRefreshSystemUpdateState();
    }
    return state;
  }

  /** Progress and end come through the callback. Fails if the site refuses; it is asked on even then. */
  async executeSystemUpdate(): Promise<void> {
    this.systemUpdateState.set({ running: { percentCompleted: 0, logs: [] } });
    const end = this.edge.askComponent(this.websocket, HOST, new ExecuteSystemUpdateRequest({ isDebug: environment.debugMode }));
    await Promise.all([end.then(state => this.setSystemUpdateState(state)), this.update()]);
  }

  /** For good: nothing is asked or reported any more. */
  stop(): void {
    this.isStopped = true;
    this.stopRefreshSystemUpdateState();
  }

  /** Asks at once and then in intervals. Gives the first answer. */
  private update(): Promise<SystemUpdateState> {
    this.stopRefreshSystemUpdateState();
    return new Promise((resolve, reject) => {
      const tick = async () => {
        const state = this.edge.isOnline && (await this.refreshSystemUpdateState().catch(reject));
        if (state && !this.isStopped) {
          resolve(state);
        }
      };
      if (!this.isStopped) {
        this.timer = setInterval(tick, POLL_MS);
        void tick();
      }
    });
  }

  /** Null where it is worth asking again. */
  private async refreshSystemUpdateState(): Promise<SystemUpdateState | null> {
    try {
      const state = await this.edge.askComponent(this.websocket, HOST, new GetSystemUpdateStateRequest());
      this.setSystemUpdateState(state);
      return state;
    } catch (failure) {
      if (this.systemUpdateState().running) {
        this.isEdgeRestarting.set(true);
      } else if (messageOf(failure).includes(NOT_UPDATABLE)) {
        this.canNotBeUpdated.set(true);
        this.stopRefreshSystemUpdateState();
        throw failure;
      }
      return null;
    }
  }

  private setSystemUpdateState(state: SystemUpdateState): void {
    if (this.isStopped) {
      return;
    }
    this.systemUpdateState.set(state);
    this.systemUpdateStateChange(state);
    if (state.updated) {
      this.stopRefreshSystemUpdateState();
    }
  }

  private stopRefreshSystemUpdateState(): void {
    clearInterval(this.timer);
  }
}
