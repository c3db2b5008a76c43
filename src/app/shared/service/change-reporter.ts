import { inject, Injectable } from '@angular/core';
import { ConnectionLostError, messageOf } from '../jsonrpc/base';
import { Service } from './service';

/** Waits for a change and tells the user how it went. */
@Injectable({ providedIn: 'root' })
export class ChangeReporter {
  private readonly service = inject(Service);

  /** True when the site accepted the change. */
  async report(change: Promise<unknown>): Promise<boolean> {
    const { translate } = this.service;
    try {
      await change;
    } catch (failure) {
      if (failure instanceof ConnectionLostError) {
        // The peer may have carried it out or not: claim neither.
        void this.service.toast(translate.instant('General.CHANGE_UNCERTAIN'), 'warning');
      } else {
        void this.service.toast(`${translate.instant('General.changeFailed')}\n${messageOf(failure)}`, 'danger');
      }
      return false;
    }
    void this.service.toast(translate.instant('General.changeAccepted'), 'success');
    return true;
  }
}
