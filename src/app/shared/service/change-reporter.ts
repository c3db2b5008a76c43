import { inject, Injectable } from '@angular/core';
import { ConnectionLostError, JsonrpcResponseError, LoginEndedError, messageOf } from '@shared/jsonrpc/base';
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

  /** True when the site accepted the change, false when it refused, null when the connection broke and nobody knows. */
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
      // Only the peer's own words mean something to the user.
      const reason = failure instanceof JsonrpcResponseError ? `\n${messageOf(failure)}` : '';
      void this.service.toast(wording?.failed(messageOf(failure)) ?? translate.instant('General.changeFailed') + reason, 'danger');
      return false;
    }
    void this.service.toast(wording?.accepted ?? translate.instant('General.changeAccepted'), 'success');
    return true;
  }
}
