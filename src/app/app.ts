import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, inject, Injector, signal, viewChild } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { ConnectionCard } from '@shared/components/connection-card/connection-card';
import { FooterComponent } from '@shared/components/footer/footer';
import { SystemOutageComponent } from '@shared/components/footer/system-outage';
import { HeaderComponent } from '@shared/components/header/header';
import { SideMenu } from '@shared/components/menu/side-menu';
import { NavigationService } from '@shared/components/navigation/navigation.service';
import { DebugLog } from '@shared/components/system-log/debug-log';
import { PageOutlet } from './page-outlet';
import type { PhoneBridge } from './phone-bridge';
import { pageOf } from '@shared/connection/first-questions';
import { Service } from '@shared/service/service';
import { Language } from '@shared/type/language';

// Up to this width the client shows its layout for phones.
const SMARTPHONE_WIDTH = 576;

/** The frame around every screen. */
@Component({
  selector: 'app-root',
  imports: [ConnectionCard, FooterComponent, HeaderComponent, IonApp, NgComponentOutlet, PageOutlet, SystemOutageComponent, TranslatePipe],
  templateUrl: './app.html',
  styleUrl: './app.css',
  host: { '(window:resize)': 'measureWindow()', '(document:keydown)': 'reachPage($event)' },
})
export class AppComponent {
  protected readonly sideMenu = inject(SideMenu);
  protected readonly navigation = inject(NavigationService);
  protected readonly debugLog = inject(DebugLog);
  private readonly connectionCard = viewChild(ConnectionCard);
  private readonly service = inject(Service);
  private readonly injector = inject(Injector);
  private readonly shownPages = signal(0);
  /** Some pages are built only once the user's role on their site is known. The live screen has a ring of its own. */
  protected readonly isFirstPageAwaited = computed(
    () =>
      this.shownPages() === 0 &&
      ['authenticating', 'online'].includes(this.service.websocket.status) &&
      pageOf(location.pathname) !== 'live' &&
      !this.connectionCard()?.isShown(),
  );

  constructor() {
    this.service.setLang(Language.atStart());
    environment.debugMode = localStorage.getItem('DEBUGMODE') === 'true';
    document.title = environment.edgeShortName;
    this.measureWindow();
    this.service.notificationEvent.subscribe(({ message }) => {
      void this.service.presentToast({ message, position: 'top', duration: 2000, buttons: [{ text: 'Ok', role: 'cancel' }] });
    });
    this.removeRingWhenReplaced();
    if (globalThis.phoneBridge) {
      void this.startInPhone(globalThis.phoneBridge);
    }
  }

  protected measureWindow(): void {
    this.service.deviceHeight.set(innerHeight);
    this.service.deviceWidth.set(innerWidth);
    const isSmartphone = innerWidth <= SMARTPHONE_WIDTH;
    if (isSmartphone !== this.service.isSmartphoneResolution()) {
      this.service.isSmartphoneResolution.set(isSmartphone);
      this.service.isSmartphoneResolutionSubject.next(isSmartphone);
    }
  }

  /** So a screen reader tells the new page, and the keyboard goes on from its top. */
  protected focusHeading(page: HTMLElement): void {
    const heading = document.querySelector<HTMLElement>('ion-app > ax-header h1') ?? page.querySelector('h1');
    const isFocusTaken = page.contains(document.activeElement) || document.querySelector('ion-modal.show-modal, dialog[open]');
    if (heading && this.shownPages() > 0 && !isFocusTaken) {
      heading.tabIndex = -1;
      heading.focus({ preventScroll: true });
    }
    this.shownPages.update(count => count + 1);
  }

  /** Pages and popups scroll below their heads. The keys for that would reach them only once something in them has the focus, or was clicked. */
  protected reachPage({ key, target }: KeyboardEvent): void {
    // A press beside the buttons leaves only the selection there.
    const from = target === document.body ? getSelection()?.anchorNode?.parentElement : (target as Element);
    // The space bar presses the buttons there, and the choice of a period has keys of its own.
    const isInHead = key !== ' ' && from?.closest('ax-header, .head, .popup-head') && !from.closest('dialog');
    if ((!from || isInHead || from.matches('h1, ion-modal')) && /^(Page|Home|End|Arrow(Up|Down)| )/.test(key)) {
      const page = [...document.querySelectorAll('ion-content')].filter(page => page.getClientRects().length > 0).at(-1);
      const scroller = page?.shadowRoot?.querySelector<HTMLElement>('.inner-scroll');
      if (document.querySelector('ion-modal')) {
        from?.closest('ion-modal')?.querySelector<HTMLElement>('.popup-body')?.focus({ preventScroll: true });
      } else if (scroller) {
        scroller.tabIndex = -1;
        scroller.style.outline = 'none';
        scroller.focus({ preventScroll: true });
      }
    }
  }

  /** The ring that `index.html` has painted stays until the live screen shows its own, or something else needs the place. */
  private removeRingWhenReplaced(): void {
    const waiting = effect(() => {
      const pages = this.shownPages();
      const isReplaced = pages > 1 || (pages > 0 && (this.service.currentEdge() || pageOf(location.pathname) !== 'live'));
      // Else it stands on the login form for a moment.
      const isRefused = this.service.websocket.status === 'waiting for credentials';
      if (isReplaced || isRefused || this.connectionCard()?.isShown()) {
        document.getElementById('ring')?.remove();
        waiting.destroy();
      }
    });
  }

  private async startInPhone(bridge: PhoneBridge): Promise<void> {
    bridge.hideSplashScreen();
    const { PlatFormService } = await import('./platform.service');
    this.injector.get(PlatFormService).listen();
  }
}
