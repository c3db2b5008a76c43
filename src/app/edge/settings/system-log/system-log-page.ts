/*
 * Puts the system log of the user's site into the settings frame, and only while the page is
 * shown.
 */
import { ChangeDetectorRef, Component, inject } from '@angular/core';
import { SystemLogComponent } from '@shared/components/system-log/system-log';
import { isPageShown, ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';

@Component({
  selector: 'ax-system-log-page',
  imports: [SettingsPage, SystemLogComponent],
  template: `
    <ax-settings-page width="wide">
      <!-- Beneath another page, the log ends and forgets its lines. -->
      @if (isShown()) {
        <ax-system-log [edge]="edge" />
      }
    </ax-settings-page>
  `,
})
export class SystemLogPage {
  protected readonly edge = ownEdge();
  protected readonly isShown = isPageShown();
  /**
   * Needed to draw by hand once Ionic has stopped doing so for this page.
   */
  private readonly view = inject(ChangeDetectorRef);

  /** A page that is left is no longer drawn by itself. */
  ionViewWillLeave(): void {
    // Evaluates the template's condition again, so that a log that is no longer to be shown is
    // really removed.
    this.view.detectChanges();
  }
}
