import { inject, Injectable } from '@angular/core';
import { ConnectionLostError, isEdgeNotConnected, JsonrpcResponseError, LoginEndedError, messageOf } from '@shared/jsonrpc/base';
import { Service } from './service';

/** For screens that name what was changed. */
export interface Wording {
  readonly accepted?: string;
  failed(reason: string): string;
}

/** Waits for a change and tells the user how it went. */
@Injectable({ providedIn: 'root' })
export class ChangeReporter {
  private readonly service = inject(Service);

  /** True when the site accepted the change, false when it refused, null when it had no say or nobody knows: that is worth another try. */
  async report(change: Promise<unknown>, wording?: Wording): Promise<boolean | null> {
    const { translate } = this.service;
    try {
      await change;
    } catch (failure) {
      if (failure instanceof LoginEndedError) {
        return null;
      }
      if (failure instanceof ConnectionLostError) {
        void this.service.toast(translate.instant('General.CHANGE_UNCERTAIN'), 'warning', 5000);
        return null;
      }
      const isAnswer = failure instanceof JsonrpcResponseError;
      const isUnsent = !isAnswer && this.service.websocket.status !== 'online';
      // The client's own failures are not worded for the user.
      const reason = isAnswer ? `\n${messageOf(failure)}` : isUnsent ? `\n${translate.instant('General.CHANGE_NOT_SENT')}` : '';
      void this.service.toast(wording?.failed(messageOf(failure)) ?? translate.instant('General.changeFailed') + reason, 'danger');
      return isUnsent || isEdgeNotConnected(failure) ? null : false;
    }
    void this.service.toast(wording?.accepted ?? translate.instant('General.changeAccepted'), 'success');
    return true;
  }
}
