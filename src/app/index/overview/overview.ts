import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import searchOutline from 'ionicons-svg/search-outline.svg' with { loader: 'text' };
import { debounceTime, Subject } from 'rxjs';
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
import { beat } from '@shared/open-site/beat';
import { Pagination } from '@shared/open-site/pagination';
import { Service } from '@shared/service/service';
import { UserService } from '@shared/service/user.service';
import { Role } from '@shared/type/role';
import { formatDate, stringToDate } from '@shared/utils/date-utils';
import { FilterComponent } from '../filter/filter';
import { SumStateComponent } from '../sum-state/sum-state';
import { AddEdge } from './add-edge';
import { EdgePages } from './edge-pages';
import { ReachedDirective } from './reached.directive';
import { addIcons, Icon } from '@shared/components/icon/icon';

// An Edge that serves the client itself is the only site there is.
const IS_EDGE = environment.backend === 'Ardenix Edge';

// So long the typing has to pause before the Backend is asked.
const SEARCH_DELAY_MS = 1000;

/** The sites that the user may see. Whoever has a single one is led on to it. */
@Component({
  selector: 'ax-overview',
  imports: [AddEdge, FilterComponent, IonContent, Icon, ReachedDirective, RouterLink, SumStateComponent, TranslatePipe],
  templateUrl: './overview.html',
  styleUrl: './overview.css',
})
export class OverViewComponent {
  private readonly service = inject(Service);
  private readonly pagination = inject(Pagination);
  private readonly router = inject(Router);
  private readonly user = inject(UserService).currentUser;

  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly typed = new Subject<string>();
  protected readonly pages = new EdgePages(request => this.service.getEdges(request));
  protected readonly isAtLeastInstaller = computed(() => this.user()?.isAtLeast(Role.INSTALLER) ?? false);

  private readonly isShown = signal(false);
  /** Every site of the user. Unknown while the list is incomplete or holds the result of a search. */
  private readonly allEdges = computed(() => (this.pages.isComplete() && !this.pages.isSearch() ? this.pages.edges() : null));
  protected readonly noEdges = computed(() => this.allEdges()?.length === 0 && !IS_EDGE);
  private readonly onlyEdge = computed(() => {
    const edges = this.allEdges();
    return edges?.length === 1 && (IS_EDGE || !this.isAtLeastInstaller()) ? edges[0] : null;
  });
  /** Nobody needs to see a list that is left again at once. */
  protected readonly isList = computed(
    () =>
      !IS_EDGE && (this.isAtLeastInstaller() || this.user()?.hasMultipleEdges || this.pages.isSearch() || this.pages.edges().length > 1),
  );

  constructor() {
    addIcons({ alertOutline, searchOutline });
    this.typed.pipe(debounceTime(SEARCH_DELAY_MS), takeUntilDestroyed()).subscribe(text => this.pages.search(text));
    inject(DestroyRef).onDestroy(() => this.pages.stop());
    const beats = beat();
    effect(() => {
      beats();
      untracked(() => void this.pages.refresh());
    });
    effect(() => {
      const edge = this.onlyEdge();
      if (edge && this.isShown()) {
        // In place of the list: the way back must not end here, where it would lead on again.
        void untracked(() => this.router.navigate(['/device', edge.id], { replaceUrl: true }));
      }
    });
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
  }

  ionViewWillLeave(): void {
    this.isShown.set(false);
    this.pages.stop();
  }

  /** The site is opened while its page is still being loaded. A click for a new tab leaves this one as it is. */
  protected open(edge: Edge, { ctrlKey, metaKey, shiftKey }: MouseEvent): void {
    if (!ctrlKey && !metaKey && !shiftKey) {
      void this.pagination.getAndSubscribeEdge(edge);
    }
  }

  protected lastMessage(edge: Edge): string {
    const date = stringToDate(edge.lastmessage);
    return date ? formatDate(date, 'dd.MM.yyyy HH:mm') : '';
  }
}
