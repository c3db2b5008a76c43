/*
 * Shows a button that unfolds the ways to install a site: one link for a new site, or two if an
 * earlier installation wasn't finished. The isOpen signal drives all of it: the button toggles it,
 * Escape and leaving the page reset it, and unfinishedSite looks for an earlier installation only
 * while it is true. Both links lead to the same route; they differ in whether the earlier answers
 * are discarded.
 */
import { Component, computed, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import addOutline from 'ionicons-svg/add-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { getSiteName } from '@shared/components/footer/display-values';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { whileShown } from '@shared/open-site/own-edge';
import { unfinishedInstallation } from '@shared/service/unfinished-installation';

/** Leads installers to the commissioning of a further site, or back to one that isn't finished. */
@Component({
  selector: 'ax-add-edge',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    @let text = 'Index.ADD_EDGE' | translate: names;
    <button type="button" class="fab" [attr.aria-label]="text" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
      <ax-icon name="add-outline" aria-hidden="true" />
    </button>
    @if (isOpen()) {
      <div class="ways">
        @if (unfinishedSite(); as site) {
          <a class="card" routerLink="/overview/installation">{{ 'Index.GO_ON_WITH_SITE' | translate: { site } }}</a>
          <a class="card" routerLink="/overview/installation" (click)="beginAnew()">{{ 'INSTALLATION.BEGIN_ANEW' | translate }}</a>
        } @else {
          <a class="card" routerLink="/overview/installation">{{ text }}</a>
        }
      </div>
    }
  `,
  styleUrl: './add-edge.css',
  host: { '(keydown.escape)': 'isOpen.set(false)' },
})
export class AddEdge {
  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly isOpen = signal(false);
  /**
   * Since isOpen is a dependency, each opening asks readSite() afresh and finds what has been
   * remembered by then.
   */
  protected readonly unfinishedSite = computed(() => {
    const site = this.isOpen() ? unfinishedInstallation.readSite() : null;
    // Null stays null, without a call of getSiteName(), and makes the template fall back to the
    // single link for a new site.
    return site && getSiteName(site);
  });

  constructor() {
    addIcons({ addOutline });
    // Not with the tap: a second one would open the site beneath.
    whileShown(() => () => this.isOpen.set(false));
  }

  /**
   * Only drops the answers; the way to the installation page is the business of the router link on
   * the same element.
   */
  protected beginAnew(): void {
    unfinishedInstallation.discardAnswers();
  }
}
