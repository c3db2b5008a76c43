import { computed, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, type Observable } from 'rxjs';
import { NOT_SENT } from '@shared/jsonrpc/base';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';

/**
 * What a page must fetch before it can show anything; make it a field of the page. It is fetched once there is a connection, and after
 * a failure again when the connection or the site comes back. What has arrived stays: it may be a filled-in form.
 */
export class Loading<T> {
  private readonly state = signal<{ value?: T; failure?: unknown; isRunning?: boolean }>({ isRunning: true });
  readonly value = computed(() => this.state().value);
  /** There won't be another one until the user loads the page of the browser anew. */
  readonly hasConnectionEnded = computed(() => this.service.websocket.status === 'failed');
  /** Why the last attempt has brought nothing, or none is made. */
  readonly failure = computed(() => {
    const { value, failure = value === undefined && this.hasConnectionEnded() ? NOT_SENT : undefined } = this.state();
    return failure === undefined ? undefined : reasonOf(failure, this.service);
  });
  readonly isRunning = computed(() => !!this.state().isRunning);
  readonly failed: string;

  private readonly service = inject(Service);
  private attempts = 0;

  /**
   * `isRenewed`: for lists, which are fetched anew whenever the user or the connection comes back.
   * `news`: for what is also told unasked.
   * `failed`: the words, or their key, that stand before the reason.
   */
  constructor(
    private readonly load: () => Promise<T>,
    {
      isRenewed = false,
      news = EMPTY,
      failed = 'General.LOADING_FAILED',
    }: { isRenewed?: boolean; news?: Observable<T>; failed?: string } = {},
  ) {
    this.failed = failed;
    const [edge, isShown] = [ownEdge(), isPageShown()];
    const isConnected = computed(() => this.service.websocket.status === 'online');
    // Some start without their configuration, and tell it later.
    const isThere = computed(() => edge.isOnline && !edge.isConfigMissing);
    news.pipe(takeUntilDestroyed()).subscribe(value => this.state.update(({ isRunning }) => ({ value, isRunning })));
    edge.possibleRestarts.pipe(takeUntilDestroyed()).subscribe(() => {
      if (isConnected() && isShown() && this.isRunning() && this.value() === undefined) {
        void this.reload();
      }
    });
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
    this.state.set({ value: this.value(), isRunning: true });
    const outcome = await this.load().then(
      value => ({ value }),
      (failure: unknown) => ({ value: this.value(), failure }),
    );
    if (attempt === this.attempts) {
      this.state.set(outcome);
    }
  }
}
