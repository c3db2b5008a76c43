import { computed, effect, inject, Injectable, signal, type Type } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { RouteService } from '@shared/service/route.service';
import { Service } from '@shared/service/service';
import { fromCurrentEdge } from '@shared/edge/from-current-edge';
import type { NavigationTree } from '@shared/edge/navigation-tree';

/** Knows which of the pages at and below a site's live screen is shown, and leads to those above and below it. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly service = inject(Service);
  private readonly navigation = inject(NavController);
  private readonly currentUrl = toSignal(inject(RouteService).currentUrl);
  private readonly config = fromCurrentEdge(edge => edge.config);

  readonly currentNode = computed(() => {
    const path = this.currentUrl()?.split('?')[0] ?? '';
    const site = this.addressOfSite();
    return path.startsWith(site) ? this.config()?.navigation.find(path.slice(site.length)) : undefined;
  });
  readonly parents = computed(() => this.currentNode()?.getParents() ?? []);
  readonly children = computed(() => this.currentNode()?.children ?? []);
  readonly isAllowed = computed(() => this.parents().length + this.children().length > 0);

  /** The sheet that offers these pages. Most sites have none: its code comes with the first that has. */
  readonly sheet = signal<Type<unknown> | null>(null);

  constructor() {
    effect(() => {
      if (this.isAllowed()) {
        void import('./navigation').then(({ NavigationComponent }) => this.sheet.set(NavigationComponent));
      }
    });
  }

  navigateTo(node: NavigationTree): void {
    const url = this.addressOfSite() + node.getPath();
    void (this.parents().includes(node) ? this.navigation.navigateBack(url) : this.navigation.navigateForward(url));
  }

  private addressOfSite(): string {
    return `/device/${this.service.currentEdge()?.id}/`;
  }
}
