/*
 * Shows the entries of the changelog, at first only the ten newest. `entries` is computed from
 * `showAll` and the user's metadata, so the list is put together again when either changes. Each
 * change goes through `toLine`, which leaves out what the user's role does not reach.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import calendarOutline from 'ionicons-svg/calendar-outline.svg' with { loader: 'text' };
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { FormattedText } from '@shared/components/marked-text/formatted-text';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import type { Change } from './building-blocks';
import { changelogs } from './changelogs';
import { addIcons } from '@shared/components/icon/icon';

/** What changed with each release. It is written in German. */
@Component({
  selector: 'ax-changelog',
  imports: [FlatWidgetComponent, FormattedText, IonButton, TranslatePipe],
  templateUrl: './changelog.html',
  styleUrl: './changelog.css',
})
export class ChangelogComponent {
  protected readonly changelogs = changelogs;
  protected readonly slice = 10;
  protected readonly showAll = signal(false);
  /**
   * Undefined until the first value arrives, hence the `?.` in `toLine`.
   */
  private readonly metadata = toSignal(inject(Service).metadata);

  /**
   * An end of `undefined` makes `slice` go to the last entry. An entry without a version is headed
   * by its title alone, as `filter(Boolean)` drops the missing part before the join.
   */
  protected readonly entries = computed(() =>
    this.changelogs.slice(0, this.showAll() ? undefined : this.slice).map(({ title, version, changes }) => ({
      heading: [title, version && `Version ${version}`].filter(Boolean).join(' '),
      changes: changes.map(change => this.toLine(change)).filter(line => line !== null),
    })),
  );

  constructor() {
    addIcons({ calendarOutline });
  }

  private toLine(change: Change): { text: string; limit?: string } | null {
    if (typeof change === 'string') {
      return { text: change };
    }
    const isVisible = Role.isAtLeast(this.metadata()?.user.globalRole, change.roleIsAtLeast);
    return isVisible ? { text: change.change, limit: this.numberToRole(change.roleIsAtLeast) } : null;
  }

  private numberToRole(role: Role): string {
    // Finds the name by its value: `Role.ADMIN` gives 'ADMIN' and so 'admin'.
    return Role[role].toLowerCase();
  }
}
