/*
 * Shows a card for each analysis that the permissions allow on the open site. The widgets bring
 * their texts and their link with them, which is why the template prints them without translating.
 * If none is allowed, the introduction stands alone.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ownEdge } from '@shared/open-site/own-edge';
import { EdgePermission } from '@shared/type/permissions';
import { SettingsPage } from '../settings-page';

/** Offers the analyses for which a site has run long enough. */
@Component({
  selector: 'ax-movara',
  imports: [RouterLink, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page width="normal" worksOffline>
      <div class="start">
        <div class="introduction">
          <h2>{{ 'SETTINGS.MOVARA.SEE_CHANGES_TEXT' | translate }}<br />{{ 'SETTINGS.MOVARA.SEE_CHANGES_SUB_TEXT' | translate }}</h2>
          <hr class="rule" />
          <p>{{ 'SETTINGS.MOVARA.SEE_CHANGES_SLOGAN' | translate }}</p>
        </div>
        @for (widget of allowedWidgets; track widget) {
          <section class="card">
            <img src="assets/img/movara-battery-extension.svg" width="480" height="240" alt="" />
            <div class="card-body">
              <h2>{{ widget.slogan }}</h2>
              <p>{{ widget.description }}</p>
              <a class="action" [routerLink]="widget.link">{{ widget.buttonText }}</a>
            </div>
          </section>
        }
      </div>
    </ax-settings-page>
  `,
  styleUrl: './movara.css',
})
export class MovaraComponent {
  /**
   * Worked out once, while the component is being built: inject works only in such a context and
   * would throw if called later, for instance from a click handler. The list isn't made again
   * while the page stands, not even for another language.
   */
  protected readonly allowedWidgets = EdgePermission.getAllowedMovaraWidgets(ownEdge(), inject(TranslateService));
}
