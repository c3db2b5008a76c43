import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import alertCircleOutline from 'ionicons-svg/alert-circle-outline.svg' with { loader: 'text' };
import { settings } from '@environments/settings';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import type { JsonrpcResponseError } from '@shared/jsonrpc/base';

/** The Backend has no code for this refusal, only the sentence. */
const TOO_LONG = 'Die Anzeige und der Export von Daten über einen längeren Zeitraum ist derzeit leider nicht möglich';

/** Tells why a history query has brought nothing. The peer's own words are never shown. */
@Component({
  selector: 'ax-history-data-error',
  imports: [Icon, MarkedText, TranslatePipe],
  template: `
    @if (response()?.error?.message; as message) {
      <div class="banner" role="alert">
        <ax-icon name="alert-circle-outline" aria-hidden="true" />
        @if (message === TOO_LONG) {
          <ax-marked-text key="Edge.Index.Energymonitor.ERROR_TOO_LONG" [params]="links" />
        } @else {
          <span>{{ 'Edge.Index.Energymonitor.ERROR_TEMPORARY' | translate }}</span>
          @if (retry(); as retry) {
            <button type="button" (click)="retry()">{{ 'General.TRY_AGAIN' | translate }}</button>
          }
        }
      </div>
    }
  `,
  styles: `
    .banner {
      --ax-link: var(--ax-ink);
    }
    .banner ::ng-deep a:not([href='']) {
      text-decoration: underline;
    }
  `,
})
export class HistoryDataErrorComponent {
  readonly response = input<JsonrpcResponseError | null>();
  /** What is too long stays so: there, another try is of no use. */
  readonly retry = input<() => void>();

  protected readonly TOO_LONG = TOO_LONG;
  protected readonly links = { localHistoryUrl: settings.localHistoryUrl };

  constructor() {
    addIcons({ alertCircleOutline });
  }
}
