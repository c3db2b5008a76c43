import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Event, NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import arrowBackOutline from 'ionicons-svg/arrow-back-outline.svg' with { loader: 'text' };
import bugOutline from 'ionicons-svg/bug-outline.svg' with { loader: 'text' };
import checkmarkCircleOutline from 'ionicons-svg/checkmark-circle-outline.svg' with { loader: 'text' };
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import menuOutline from 'ionicons-svg/menu-outline.svg' with { loader: 'text' };
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { fromCurrentEdge } from '@shared/edge/from-current-edge';
import { isOutdated } from '@shared/open-site/outdated';
import { openSiteName } from '@shared/components/footer/open-site-name';
import { SideMenu } from '@shared/components/menu/side-menu';
import { popup } from '@shared/components/modal/popup';
import { PickDateComponent } from '@shared/components/pickdate/pickdate';
import { STATES } from '@shared/components/status-single/states';
import { DebugLog } from '@shared/components/system-log/debug-log';
import { type HeaderRules, headerRules, type PageKind } from './header-rules';
import { addIcons, Icon } from '@shared/components/icon/icon';

const SWITCH: { page: PageKind; name: string }[] = [
  { page: 'IndexLive', name: 'General.LIVE' },
  { page: 'IndexHistory', name: 'General.HISTORY' },
];

const [OK, INFO, WARNING, FAULT] = STATES;

/** The top of every page: the way back or the side menu, the title, Live or History, and how the open site is. */
@Component({
  selector: 'ax-header',
  imports: [PickDateComponent, Icon, TranslatePipe],
  templateUrl: './header.html',
  styleUrl: './header.css',
})
export class HeaderComponent {
  /** For pages that bring a header because the client's own stays away from them. */
  readonly alwaysShown = input(false, { transform: booleanAttribute });

  protected readonly switch = SWITCH;
  protected readonly service = inject(Service);
  protected readonly sideMenu = inject(SideMenu);
  protected readonly debugLog = inject(DebugLog);
  private readonly navigation = inject(NavController);

  /** None until the first page is there: so long, the frame stands as `index.html` has painted it. */
  protected readonly rules = signal<HeaderRules | null>(null);
  private readonly isOfSite = signal(false);
  /** Chosen with the switch, while the page is still on its way. */
  private readonly chosenPage = signal<PageKind | null>(null);
  protected readonly currentPage = computed(() => this.chosenPage() ?? this.rules()?.currentPage);
  protected readonly isSwitchShown = computed(() => this.service.currentEdge() && SWITCH.some(({ page }) => page === this.currentPage()));

  private readonly currentData = fromCurrentEdge(edge => edge.currentData);
  private readonly areValuesOld = isOutdated(() => this.service.currentEdge()?.valuesAt() ?? null);
  protected readonly state = computed(() => {
    const edge = this.service.currentEdge();
    const state = this.currentData()?.summary.system.state;
    // The last state of a site that is gone says nothing about it now.
    if (!edge?.isOnline || this.areValuesOld() || state == null || this.currentPage() === 'Other') {
      return null;
    }
    // A mere hint is for administrators. The popup shows it to everybody.
    const info = edge.roleIsAtLeast(Role.ADMIN) ? INFO : OK;
    return [OK, info, WARNING, FAULT][state] ?? { icon: '', look: '', text: '' };
  });
  private readonly openSite = openSiteName();
  protected readonly siteName = computed(() => (this.isOfSite() ? this.openSite() : null));
  protected readonly presentSingleStatusModal = popup(() => import('@shared/components/status-single/status-single'));

  constructor() {
    addIcons({ alertOutline, arrowBackOutline, bugOutline, checkmarkCircleOutline, informationOutline, menuOutline });
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe(event => this.follow(event));
  }

  protected goBack(url: string): void {
    void this.navigation.navigateBack(url, { replaceUrl: true });
  }

  protected segmentChanged(page: PageKind): void {
    this.chosenPage.set(page);
    const isLive = page === 'IndexLive';
    const url = `/device/${this.service.currentEdge()?.id}/${isLive ? 'live' : 'history'}`;
    void this.navigation.navigateForward(url, { animated: false, replaceUrl: isLive });
  }

  private follow(event: Event): void {
    if (event instanceof NavigationEnd) {
      // The keyboard of a phone may have pushed the whole window up.
      scrollTo(0, 0);
      this.updateUrl(event.urlAfterRedirects);
    }
    if (event instanceof NavigationEnd || event instanceof NavigationCancel || event instanceof NavigationError) {
      this.chosenPage.set(null);
    }
  }

  private updateUrl(url: string): void {
    const isStillStarting = !this.rules() && url === '/index';
    if (!isStillStarting) {
      this.rules.set(headerRules(url, this.service.currentEdge()?.id));
      this.isOfSite.set(/^\/(device|overview\/installation)\b/.test(url));
    }
  }
}
