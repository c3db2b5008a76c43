import { computed, type ErrorHandler, inject, Injectable, signal } from '@angular/core';
import type { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { AdvertWidgets } from '@shared/edge/widgets';
import type { EdgeRecord, GetEdgesRequest } from '@shared/jsonrpc/backend';
import { LoginEndedError } from '@shared/jsonrpc/base';
import type { QueryHistoricTimeseriesEnergyResponse } from '@shared/jsonrpc/history';
import type { UserRecord } from '@shared/jsonrpc/login';
import type { ChannelAddress } from '@shared/type/channel-address';
import { Language } from '@shared/type/language';
import { HistoryPeriod, PeriodString } from '@shared/type/period';
import { EnergyQueries } from '@shared/open-site/energy-queries';
import { KnownSites } from '@shared/open-site/known-sites';
import { OpenSite } from '@shared/open-site/open-site';
import { redact } from '@shared/connection/redact';
import { States } from '@shared/connection/states';
import type { Websocket } from '@shared/connection/websocket';
import { closeAllOverlays } from './overlays';
import { type Message, type ToastButton, type ToastLevel, Toasts } from './toasts';
import { unfinishedInstallation } from './unfinished-installation';

export interface PageTitleKey {
  readonly languageKey: string;
  readonly interpolateParams?: Record<string, unknown>;
}

/** Something that the whole client should tell, whatever it shows at the moment. */
export interface Notification {
  readonly type: string;
  readonly message: string;
}

/** What a spinner lays over the place that it covers. */
type Backdrop = 'dark' | 'transparent';

export type { ToastLevel };

// Which lines of the charts are hidden.
const LEGEND_PREFIX = 'LABEL_';

/** What the whole client knows: the user, the sites, the open site, the period; and the small things that every screen needs. */
@Injectable({ providedIn: 'root' })
export class Service implements ErrorHandler {
  /** Set by the connection itself, right after this service. */
  websocket!: Websocket;

  readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavController);

  private readonly sites = new KnownSites(() => this.websocket);
  readonly metadata = this.sites.metadata;
  readonly openSite = new OpenSite(this);
  readonly currentEdge = this.openSite.edge;

  readonly historyPeriod = new BehaviorSubject(new HistoryPeriod());
  readonly periodString = signal(PeriodString.DAY);

  /** Whatever lives longer than a page and keeps something of the user forgets it then. */
  readonly loginEnded = new Subject<void>();

  /** A literal title, or the key of one, which follows the language. */
  readonly pageTitle = signal<string | PageTitleKey>(environment.uiTitle);
  private readonly translatedPageTitle = this.translate.translate(
    () => (this.pageTitle() as PageTitleKey).languageKey ?? 'Menu.index',
    () => (this.pageTitle() as PageTitleKey).interpolateParams,
  );
  readonly currentPageTitle = computed(() => {
    const title = this.pageTitle();
    return typeof title === 'string' ? title : String(this.translatedPageTitle());
  });
  readonly deviceHeight = signal(0);
  readonly deviceWidth = signal(0);
  readonly isSmartphoneResolution = signal(false);
  /** Announces each change of it. */
  readonly isSmartphoneResolutionSubject = new Subject<boolean>();
  readonly spinners = signal<ReadonlyMap<string, Backdrop>>(new Map());
  readonly notificationEvent = new Subject<Notification>();

  private currentActivatedRoute: ActivatedRoute | null = null;
  private readonly toasts = new Toasts();
  private readonly energyQueries = new EnergyQueries(() => this.websocket);

  constructor() {
    this.translate.addLangs(Language.ALL.map(language => language.key));
    this.translate.onLangChange.subscribe(({ lang }) => this.setLang(Language.getByKey(lang)));
  }

  setLang(language: Language | undefined): void {
    const key = (language ?? Language.DEFAULT).key;
    const page = document.documentElement;
    // The translation service announces even a language that is current already. But another one may still be on its way.
    if (this.translate.getCurrentLang() !== key || page.lang !== key) {
      page.lang = key;
      this.translate.use(key);
    }
  }

  /** The documentation is written in German alone. */
  getDocsLang(): string {
    return 'de';
  }

  handleError(error: unknown): void {
    if (!(error instanceof LoginEndedError)) {
      console.error(redact(error));
    }
  }

  getCurrentEdge(edgeId?: string): Promise<Edge> {
    return this.openSite.whenOpen(edgeId);
  }

  updateCurrentEdge(edgeId: string): Promise<Edge> {
    return this.openSite.open(edgeId);
  }

  async getConfig(): Promise<EdgeConfig> {
    return (await this.getCurrentEdge()).getFirstValidConfig(this.websocket);
  }

  onLogin(user: UserRecord): void {
    unfinishedInstallation.onLogin(user.id);
    const language = Language.getByKey(localStorage.getItem('DEMO_LANGUAGE') ?? user.language?.toLowerCase());
    language?.store();
    this.setLang(language);
    this.sites.onLogin(user);
    this.openSite.onLogin();
  }

  /** Leaves nothing of the user. Completes on the login page. */
  async onLogout(): Promise<void> {
    const hadUser = this.metadata.value !== null;
    this.openSite.forget();
    this.sites.forget();
    this.loginEnded.next();
    this.websocket.state.next(States.NOT_AUTHENTICATED);
    // Otherwise they belong to the login page, as the registration does.
    if (hadUser) {
      closeAllOverlays();
      this.spinners.set(new Map());
    }
    // Destroys all kept pages. A stranger's first page is replaced: the way back to it would only lead here again.
    await this.navigation.navigateRoot('/login', { animated: false, replaceUrl: !hadUser });
    this.periodString.set(PeriodString.DAY);
    this.historyPeriod.next(new HistoryPeriod());
    Object.keys(sessionStorage)
      .filter(key => key.startsWith(LEGEND_PREFIX))
      .forEach(key => sessionStorage.removeItem(key));
    unfinishedInstallation.onLoginEnded();
  }

  /** The energy of a period, of the open site if none is named. Calls made at nearly the same time travel together. */
  async queryEnergy(from: Date, to: Date, channels: ChannelAddress[], edge?: Edge): Promise<QueryHistoricTimeseriesEnergyResponse> {
    return this.energyQueries.query(edge ?? (await this.getCurrentEdge()), from, to, channels);
  }

  getEdges(request: GetEdgesRequest): Promise<(Edge | null)[]> {
    return this.sites.getPage(request);
  }

  getEdge(edgeId: string): Promise<Edge> {
    return this.sites.get(edgeId);
  }

  keepEdges(records: readonly EdgeRecord[]): Edge[] {
    return this.sites.keep(records);
  }

  /** Names the page once for each route, and gives the open site. Without a title the page is called like the client. */
  setCurrentComponent(title: string | PageTitleKey, route: ActivatedRoute): Promise<Edge> {
    if (route !== this.currentActivatedRoute) {
      this.currentActivatedRoute = route;
      this.pageTitle.set(typeof title === 'string' && !title.trim() ? environment.uiTitle : title);
    }
    return this.getCurrentEdge();
  }

  startSpinner(name: string, backdrop: Backdrop = 'dark'): void {
    this.spinners.update(spinners => new Map(spinners).set(name, backdrop));
  }

  startSpinnerTransparentBackground(name: string): void {
    this.startSpinner(name, 'transparent');
  }

  stopSpinner(name: string): void {
    this.spinners.update(spinners => new Map([...spinners].filter(([shown]) => shown !== name)));
  }

  toast(message: string, level: ToastLevel, duration = 2000, buttons: ToastButton[] = []): Promise<void> {
    return this.presentToast({ message, color: level, duration, buttons, cssClass: 'container' });
  }

  /** Tells by a text or its key why an entry isn't taken. Nobody waits: the next tap may come while the message is still sliding in. */
  refuse(reason: string): void {
    void this.toast(this.translate.instant(reason), 'danger');
  }

  presentToast(message: Message): Promise<void> {
    return this.toasts.show(message);
  }

  notify(notification: Notification): void {
    this.notificationEvent.next(notification);
  }

  /** Whether a partner of the maker looks after the site. */
  isPartnerAllowed(edge: Edge | null | undefined): boolean {
    return !!edge && settings.partnerEdges.includes(edge.id);
  }

  /** Only the maker's own edition announces anything. */
  showAdvertWidgets({ list }: AdvertWidgets): boolean {
    return environment.theme === 'TIRVANE' && list.length > 0;
  }
}
