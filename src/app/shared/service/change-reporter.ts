import { inject, Injectable } from '@angular/core';
import { ConnectionLostError, isUnanswered, isUndecided, JsonrpcResponseError, LoginEndedError } from '@shared/jsonrpc/base';
import { inTime } from '@shared/connection/in-time';
import { redactText } from '@shared/connection/redact';
import { reasonOf } from './reason-of';
import { Service, type ToastLevel } from './service';

/** For screens that name what was changed. */
export interface Wording {
  readonly accepted?: string;
  failed(reason: string): string;
}

// Time to read a sentence, and to reach a button.
const SENTENCE_MS = 5000;
const BUTTON_MS = 10_000;

/** Waits for what the user has asked for, and tells him how it went. A missing connection is told alike on all screens. */
@Injectable({ providedIn: 'root' })
export class ChangeReporter {
  private readonly service = inject(Service);

  /** True when the site accepted the change, false when it refused, null when it had no say or nobody knows: that is worth another try. */
  async report(change: Promise<unknown>, wording?: Wording): Promise<boolean | null> {
    try {
      await inTime(change);
    } catch (failure) {
      return this.tellFailedChange(failure, wording?.failed);
    }
    void this.service.toast(wording?.accepted ?? this.service.translate.instant('General.changeAccepted'), 'success');
    return true;
  }

  /** Gives what `report` gives. */
  tellFailedChange(failure: unknown, failed?: Wording['failed']): false | null {
    if (failure instanceof ConnectionLostError && !(failure instanceof LoginEndedError)) {
      this.tellOfConnection(this.service.translate.instant('General.CHANGE_UNCERTAIN'), 'warning');
      return null;
    }
    this.tellFailure(failure, failed ?? (reason => this.changeFailed(failure, reason)));
    return isUndecided(failure) ? null : false;
  }

  /**
   * For questions, which change nothing: one that was lost can be asked again, like one that never went out.
   * A refusal that has no words is only noted.
   */
  tellFailure(failure: unknown, failed?: Wording['failed']): void {
    if (failure instanceof LoginEndedError) {
      return;
    }
    this.service.handleError(failure);
    const reason = reasonOf(failure, this.service);
    if (isUnanswered(failure)) {
      this.tellOfConnection(reason, 'danger');
    } else if (failed) {
      void this.service.toast(failed(reason), 'danger');
    }
  }

  /** For what a page needs before it can show anything: it tells a failure in the place of its content, and with these words. */
  async worded<T>(answer: Promise<T>, failed: Wording['failed']): Promise<T> {
    try {
      return await answer;
    } catch (failure) {
      if (isUnanswered(failure)) {
        throw failure;
      }
      this.service.handleError(failure);
      throw new Error(redactText(failed(reasonOf(failure, this.service))), { cause: failure });
    }
  }

  private tellOfConnection(message: string, level: ToastLevel): void {
    const { translate, websocket } = this.service;
    if (websocket.status === 'failed') {
      const button = { text: translate.instant('General.RELOAD_PAGE'), handler: () => location.reload() };
      void this.service.toast(message, level, BUTTON_MS, [button]);
    } else {
      void this.service.toast(message, level, SENTENCE_MS);
    }
  }

  /** The client's own failures are not worded for the user. */
  private changeFailed(failure: unknown, reason: string): string {
    const words = this.service.translate.instant('General.changeFailed');
    return failure instanceof JsonrpcResponseError ? `${words}\n${reason}` : words;
  }
}
