/*
 * Shows the reason of a failed load with one button: a new attempt while the connection can still
 * come back, or a reload of the browser's page once it has ended for good.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Loading } from './loading';

/** Tells why something couldn't be fetched, and offers another try. */
@Component({
  selector: 'ax-loading-failure',
  imports: [TranslatePipe],
  template: `
    <p>
      {{ loading().failed | translate }}
      <small>{{ loading().failure() }}</small>
    </p>
    @if (loading().hasConnectionEnded()) {
      <button type="button" (click)="reloadPage()">{{ 'General.RELOAD_PAGE' | translate }}</button>
    } @else {
      <button type="button" (click)="loading().reload()">{{ 'General.TRY_AGAIN' | translate }}</button>
    }
  `,
  styles: `
    :host(.banner) {
      grid-column: 1 / -1;
      margin: 0;
    }
    small {
      display: block;
      overflow-wrap: anywhere;
      font: var(--ax-type-small);
    }
  `,
  host: { class: 'banner', role: 'alert' },
})
export class LoadingFailure {
  /**
   * Unknown, as the value itself isn't used here; this suits a load of any type.
   */
  readonly loading = input.required<Loading<unknown>>();

  protected reloadPage(): void {
    // Trying again would be of no use here, since a Loading has its topic only while the websocket
    // is online.
    location.reload();
  }
}
