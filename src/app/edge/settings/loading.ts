import { computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, type Observable } from 'rxjs';
import { NOT_SENT } from '@shared/jsonrpc/base';
import { Question } from '@shared/open-site/question';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';

/** What a page must fetch before it can show anything; make it a field of the page. What has arrived stays: it may be a filled-in form. */
export class Loading<T> extends Question<T> {
  private readonly service = inject(Service);
  /** There won't be another one until the user loads the page of the browser anew. */
  readonly hasConnectionEnded = computed(() => this.service.websocket.status === 'failed');
  /** Why the last attempt has brought nothing, or none is made. */
  readonly failure = computed(() => {
    const failure = this.lastFailure() ?? (this.value() === undefined && this.hasConnectionEnded() ? NOT_SENT : undefined);
    return failure === undefined ? undefined : reasonOf(failure, this.service);
  });
  readonly failed: string;

  /**
   * `isRenewed`: for lists, which are fetched anew with each beat.
   * `news`: for what is also told unasked.
   * `failed`: the words, or their key, that stand before the reason.
   */
  constructor(
    load: () => Promise<T>,
    {
      isRenewed = false,
      news = EMPTY,
      failed = 'General.LOADING_FAILED',
    }: { isRenewed?: boolean; news?: Observable<T>; failed?: string } = {},
  ) {
    const { websocket } = inject(Service);
    super(load, { topic: () => websocket.status === 'online' || undefined, isCurrent: () => !isRenewed });
    this.failed = failed;
    news.pipe(takeUntilDestroyed()).subscribe(value => this.take(value));
  }
}
