import { computed, inject, signal, untracked } from '@angular/core';
import { messageOf } from '@shared/jsonrpc/base';
import { Websocket } from '@shared/connection/websocket';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';

/**
 * What a page must fetch before it can show anything; make it a field of the page. It is fetched once there is a connection, and after
 * a failure again when the connection or the site comes back. What has arrived stays: it may be a filled-in form.
 */
export class Loading<T> {
  private readonly state = signal<{ value?: T; failure?: string; isRunning?: boolean }>({ isRunning: true });
  readonly value = computed(() => this.state().value);
  /** The words of the last attempt's failure. */
  readonly failure = computed(() => this.state().failure);
  readonly isRunning = computed(() => !!this.state().isRunning);

  private attempts = 0;

  /** `isRenewed`: for lists, which are fetched anew whenever the user or the connection comes back. */
  constructor(
    private readonly load: () => Promise<T>,
    { isRenewed = false } = {},
  ) {
    const [edge, websocket, isShown] = [ownEdge(), inject(Websocket), isPageShown()];
    const isConnected = computed(() => websocket.status === 'online');
    // Some start without their configuration, and tell it later.
    const isThere = computed(() => edge.isOnline && !edge.isConfigMissing);
    let wasThere = isThere();
    let couldAsk = false;
    pageEffect(() => {
      const canAsk = isConnected() && isShown();
      const hasReturned = isThere() && !wasThere;
      if (canAsk && (!couldAsk || hasReturned) && (isRenewed || untracked(this.value) === undefined)) {
        void untracked(() => this.reload());
      }
      [couldAsk, wasThere] = [canAsk, isThere()];
    });
  }

  /** The former value stays until the new one is there. Of several attempts the last one counts. */
  async reload(): Promise<void> {
    const attempt = ++this.attempts;
    const former = this.value();
    this.state.set({ value: former, isRunning: true });
    const outcome = await this.load().then(
      value => ({ value }),
      (failure: unknown) => ({ value: former, failure: messageOf(failure) }),
    );
    if (attempt === this.attempts) {
      this.state.set(outcome);
    }
  }
}
