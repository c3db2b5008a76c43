/*
 * Draws the side menu in a modal dialog that follows one shared flag, `isOpen` of `SideMenu`.
 * Whoever opens the menu sets the flag, and an effect then shows the dialog and registers a layer
 * with `LayeredHistory`. A click, the end of that layer or the start of a navigation only resets
 * the flag, and the same effect shuts the dialog.
 */
import { Component, effect, type ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router, RouterLink, RouterLinkActive } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import listOutline from 'ionicons-svg/list-outline.svg' with { loader: 'text' };
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import settingsOutline from 'ionicons-svg/settings-outline.svg' with { loader: 'text' };
import { filter } from 'rxjs';
import { LayeredHistory } from '@shared/service/layered-history';
import { Service } from '@shared/service/service';
import { UserPermission } from '@shared/type/permissions';
import { SideMenu } from './side-menu';
import { addIcons, Icon } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-menu',
  imports: [Icon, RouterLink, RouterLinkActive, TranslatePipe],
  templateUrl: './menu.html',
  styleUrl: './menu.css',
  // Whatever is tapped, an entry or the page behind: the menu has done its work.
  host: { '(click)': 'close()' },
})
export class MenuComponent {
  protected readonly service = inject(Service);
  protected readonly metadata = toSignal(this.service.metadata);
  protected readonly sideMenu = inject(SideMenu);
  /**
   * Handed over without its class: called from the template, its `this` would be the menu.
   */
  protected readonly isUserAllowedToSeeOverview = UserPermission.isUserAllowedToSeeOverview;
  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');

  constructor() {
    addIcons({ listOutline, personOutline, settingsOutline });
    const history = inject(LayeredHistory);
    // An effect, because the required `dialog` can't be read before the view exists.
    effect(onCleanup => {
      const dialog = this.dialog().nativeElement;
      if (this.sideMenu.isOpen()) {
        dialog.showModal();
        // What `open` returns runs before the effect's next pass and on destruction, so the layer
        // doesn't outlast the open menu.
        onCleanup(history.open(() => this.close()));
      } else {
        dialog.close();
      }
    });
    // Also when somebody else leads the user away, a logout for example.
    inject(Router)
      .events.pipe(
        filter(event => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.close());
  }

  /**
   * May be called repeatedly: setting false again wakes nobody.
   */
  protected close(): void {
    this.sideMenu.isOpen.set(false);
  }
}
