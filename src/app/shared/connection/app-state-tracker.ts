import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { asapScheduler, observeOn } from 'rxjs';
import { environment } from '@environments/environment';
import { ASSISTANT, isInAssistant } from '@shared/service/assistant';
import { States } from './states';
import { Websocket } from './websocket';

export type LoadingState = 'loading' | 'failed' | 'authenticated';

/** Turns the states of the connection into the one word that the loading screen needs, and notices when connecting takes too long. */
@Injectable({ providedIn: 'root' })
export class AppStateTracker {
  static readonly LOG_PREFIX = 'AppState';
  private static readonly TIME_TILL_TIMEOUT = 10;

  readonly loadingState = signal<LoadingState>('loading');

  private readonly websocket = inject(Websocket);
  private readonly router = inject(Router);
  /** Since when the connection has been trying without success. */
  private lastTimeStamp: Date | null = null;
  private wasInAssistant = false;

  constructor() {
    if (!localStorage.getItem(AppStateTracker.LOG_PREFIX)) {
      console.info(`${AppStateTracker.LOG_PREFIX} Log deactivated`);
    }
    // After the connection has done its step, not in the middle of it.
    this.websocket.state.pipe(observeOn(asapScheduler)).subscribe(state => this.startStateHandler(state));
  }

  startStateHandler(state: States): void {
    if (environment.debugMode && localStorage.getItem(AppStateTracker.LOG_PREFIX)) {
      console.info(`${AppStateTracker.LOG_PREFIX} [${States[state]}]`);
    }
    switch (state) {
      case States.WEBSOCKET_CONNECTING:
        this.lastTimeStamp = this.handleWebSocketConnecting(this.lastTimeStamp);
        break;
      case States.WEBSOCKET_CONNECTION_CLOSED:
        break;
      case States.AUTHENTICATED:
        this.loadingState.set('authenticated');
        break;
      case States.NOT_AUTHENTICATED:
        this.wasInAssistant = false;
        this.lastTimeStamp = null;
        break;
      default:
        this.lastTimeStamp = null;
    }
  }

  /** Leads on from the loading screen: to the sites, or back to the commissioning that a lost connection has interrupted. */
  navigateAfterAuthentication(): void {
    const way = this.wasInAssistant ? ASSISTANT : '/overview';
    this.wasInAssistant = false;
    // In place of that screen, which would only lead on again when somebody comes back to it.
    void this.router.navigate([way], { replaceUrl: true });
  }

  /** There is no timer: every failed attempt comes by here. */
  handleWebSocketConnecting(since: Date | null): Date | null {
    const now = new Date();
    if (!since) {
      return now;
    }
    const seconds = Math.floor((now.getTime() - since.getTime()) / 1000);
    if (seconds <= AppStateTracker.TIME_TILL_TIMEOUT) {
      return since;
    }
    console.warn(`Websocket connection couldnt be established in ${AppStateTracker.TIME_TILL_TIMEOUT}s`);
    this.loadingState.set('failed');
    if (this.router.url !== '/index') {
      this.wasInAssistant = isInAssistant();
    }
    // The assistant gets its place in the history back, not a second one.
    void this.router.navigate(['index'], { replaceUrl: isInAssistant() });
    return null;
  }
}
