import { signal } from '@angular/core';
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
import { isSiteAway, isUnanswered, messageOf } from '@shared/jsonrpc/base';
import { ExecuteSystemUpdateRequest, GetSystemUpdateStateRequest, HOST, type SystemUpdateState } from '@shared/jsonrpc/host';
import type { Websocket } from '@shared/connection/websocket';

const POLL_MS = 15_000;
/** What is shown until the site tells how far it is. */
const BEGIN: SystemUpdateState = { running: { percentCompleted: 0, logs: [] } };
const NOT_UPDATABLE = 'ExecuteSystemCommandRequest is not implemented for Windows';

/** Asks a site about its software, starts an update, and follows it through the restart at its end. */
export class ExecuteSystemUpdate {
  readonly systemUpdateState = signal<SystemUpdateState>({ unknown: {} });
  readonly canNotBeUpdated = signal(false);
  /** The site didn't answer in the middle of an update. */
  readonly isEdgeRestarting = signal(false);
  /** It searches, or an update is under way. */
  readonly isWaiting = signal(true);
  /** What the start of the last update failed with. */
  readonly failure = signal<unknown>(null);
  /** Why the site hasn't told its state, the last time it was asked. */
  readonly refusal = signal<unknown>(null);
  /** Hears of every state that the site reports. */
  systemUpdateStateChange: (state: SystemUpdateState) => void = () => undefined;

  private timer: ReturnType<typeof setInterval> | undefined;
  private isStopped = false;
  /** Until the second look, a site may not know yet that it is to install anything. */
  private isStarting = false;

  constructor(
    private readonly edge: Edge,
    private readonly websocket: Websocket,
  ) {}

  /**
   * Asks until the site answers, and goes on only while an update runs. Fails if the site can't be updated. What is known stays until then.
   */
  async start(): Promise<SystemUpdateState> {
    const { available, updated } = this.systemUpdateState();
    this.isWaiting.set(!available && !updated);
    this.refusal.set(null);
    const state = await this.update();
    if (!state.running && !this.isStarting) {
      this.finish();
    } else if (state.running?.percentCompleted === 100) {
      this.stopRefreshSystemUpdateState();
    }
    return state;
  }

  /** Progress and end come through the callback. Where nobody knows whether the site has heard of it, it is asked what it does. */
  async executeSystemUpdate(): Promise<void> {
    this.systemUpdateState.set(BEGIN);
    this.isWaiting.set(true);
    this.failure.set(null);
    const end = this.edge.askComponent(this.websocket, HOST, new ExecuteSystemUpdateRequest({ isDebug: environment.debugMode }));
    this.isStarting = true;
    void this.update();
    try {
      const state = await end;
      this.isStarting = false;
      this.setSystemUpdateState(state);
    } catch (failure) {
      this.isStarting = false;
      if (isSiteAway(failure) && this.systemUpdateState() !== BEGIN) {
        this.isEdgeRestarting.set(true);
      } else if (!this.isStopped) {
        this.failure.set(failure);
        this.systemUpdateState.set({ unknown: {} });
        await this.start();
      }
    }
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
        this.timer = setInterval(() => {
          this.isStarting = false;
          void tick();
        }, POLL_MS);
        void tick();
      }
    });
  }

  /** Null where it is worth asking again. */
  private async refreshSystemUpdateState(): Promise<SystemUpdateState | null> {
    try {
      const state = await this.edge.askComponent(this.websocket, HOST, new GetSystemUpdateStateRequest());
      this.refusal.set(null);
      this.setSystemUpdateState(state);
      return state;
    } catch (failure) {
      if (this.systemUpdateState().running) {
        // A line that is broken on this side of the Backend says nothing, nor does one that may have broken before the site heard of it.
        const isKnown = !isUnanswered(failure) || (isSiteAway(failure) && this.systemUpdateState() !== BEGIN);
        this.isEdgeRestarting.update(isRestarting => isRestarting || isKnown);
      } else if (messageOf(failure).includes(NOT_UPDATABLE)) {
        this.canNotBeUpdated.set(true);
        this.finish();
        throw failure;
      } else if (!isUnanswered(failure)) {
        this.refusal.set(failure);
      }
      return null;
    }
  }

  private setSystemUpdateState(state: SystemUpdateState): void {
    if (this.isStopped) {
      return;
    }
    if (state.running) {
      this.failure.set(null);
    }
    const isBehind = this.isStarting && !!state.available;
    if (!isBehind) {
      this.systemUpdateState.set(state);
    }
    this.systemUpdateStateChange(state);
    if (state.updated || (state.available && !isBehind)) {
      this.finish();
    }
  }

  private finish(): void {
    this.isWaiting.set(false);
    this.stopRefreshSystemUpdateState();
  }

  private stopRefreshSystemUpdateState(): void {
    clearInterval(this.timer);
  }
}
