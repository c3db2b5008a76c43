import {
  ApplicationRef,
  Component,
  computed,
  ElementRef,
  inject,
  inputBinding,
  outputBinding,
  signal,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Edge } from '@shared/edge/edge';
import { Logger } from '@shared/service/logger';
import { pageEffect } from '@shared/open-site/own-edge';
import { Pagination } from '@shared/open-site/pagination';
import { Service } from '@shared/service/service';
import { unfinishedInstallation } from '@shared/service/unfinished-installation';
import { Websocket } from '@shared/connection/websocket';
import type { AbstractIbn } from './abstract-ibn';
import { pause } from '@shared/utils/pause';
import { View } from './enums';
import { GeneralIbn } from './general-ibn';
import { IbnUtils } from './ibn-utils';
import { progressOf, resume } from './resume';
import type { Draft } from './steps/step';
import { STEPS } from './steps/steps';
import { store } from './store';
import { WaysBack } from './ways-back';

const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 30_000;

/** Walks the list of steps that the current model holds, one at a time, and goes on at the same place after any interruption. */
@Component({
  selector: 'installation',
  imports: [IonButton, IonContent, IonProgressBar, TranslatePipe],
  templateUrl: './installation.html',
  styleUrl: './installation.css',
  // A tablet may end a page that is out of sight without telling it again.
  host: { '(window:pagehide)': 'keepTyping()', '(document:visibilitychange)': 'keepTyping()' },
})
export class InstallationComponent {
  private readonly service = inject(Service);
  private readonly websocket = inject(Websocket);
  private readonly pagination = inject(Pagination);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  private readonly application = inject(ApplicationRef);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly waysBack = new WaysBack(() => this.pressBack());
  private readonly outlet = viewChild.required('outlet', { read: ViewContainerRef });
  private readonly content = viewChild.required(IonContent);

  private ibn: AbstractIbn = new GeneralIbn(this.translate);
  private edge: Edge | null = null;
  private draft: Draft = {};
  private readonly isShown = signal(false);
  private readonly isOnline = computed(() => this.websocket.status === 'online');
  private readonly isReconnecting = computed(() => ['connecting', 'authenticating'].includes(this.websocket.status));
  private readonly isAtWork = computed(() => this.isShown() && (this.isOnline() || (this.isReconnecting() && this.isBeingAnswered())));
  private readonly beginnings = signal(0);

  protected readonly displayedView = signal<View | null>(null);
  /** The site that was begun is refused, and asked for again. */
  protected readonly refusedEdgeId = signal<string | null>(null);
  protected readonly progress = signal<ReturnType<typeof progressOf> | null>(null);

  constructor() {
    pageEffect(onCleanup => {
      this.beginnings();
      if (this.isAtWork()) {
        const visit = new AbortController();
        void untracked(() => this.start(visit.signal));
        onCleanup(() => {
          visit.abort();
          this.keepTyping();
          this.removeStep();
          this.waysBack.keep(0);
        });
      }
    });
  }

  ionViewDidEnter(): void {
    this.isShown.set(true);
  }

  ionViewDidLeave(): void {
    this.isShown.set(false);
  }

  /** The steps write into the model as the installer types. */
  protected keepTyping(): void {
    if (this.displayedView() !== null && !(this.ibn instanceof GeneralIbn)) {
      IbnUtils.addIbnToSessionStorage(this.ibn);
      store.write('draft', JSON.stringify({ typed: this.draft.typed }));
    }
  }

  /** The way out where the site never comes, or its protocol is refused for good. */
  protected beginAnew(): void {
    this.removeStep();
    unfinishedInstallation.discardAnswers();
    this.draft = {};
    this.beginnings.update(count => count + 1);
  }

  /** Whoever is typing, or has a question open, hardly notices a short break. The next step comes with the next connection. */
  private isBeingAnswered(): boolean {
    return this.displayedView() !== null && document.activeElement?.closest('installation input, ion-alert') != null;
  }

  /** A first visit, a return, a reload and a new connection all begin with what is stored. */
  private async start(visit: AbortSignal): Promise<void> {
    const { ibn, edgeId, index } = resume(this.translate);
    store.write('user', this.service.metadata.value!.user.id);
    const edge = edgeId ? await this.fetchEdge(edgeId, visit) : null;
    if (visit.aborted) {
      return;
    }
    this.refusedEdgeId.set(null);
    this.ibn = ibn;
    this.edge = edge;
    this.draft = { ...this.draft, ...store.readRecord<Draft>('draft') };
    if (edge) {
      void this.pagination.getAndSubscribeEdge(edge);
    } else {
      this.service.openSite.leave();
    }
    this.displayViewAtIndex(edge ? index : 0);
  }

  /** Without its site no step could go on. The answers wait for it, until the visit ends. */
  private async fetchEdge(edgeId: string, visit: AbortSignal): Promise<Edge | null> {
    for (let pauseMs = FIRST_PAUSE_MS; !visit.aborted; pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS)) {
      try {
        return await this.service.getEdge(edgeId);
      } catch (failure) {
        this.service.handleError(failure);
      }
      if (!visit.aborted) {
        this.refusedEdgeId.set(edgeId);
        await pause(pauseMs);
      }
    }
    return null;
  }

  /** Nothing that was answered for one site holds for another. */
  private takeClaimedEdge(edge: Edge): void {
    if (edge !== this.edge) {
      this.ibn = new GeneralIbn(this.translate);
      store.remove('ibn');
      store.remove('draft');
      store.remove('configuring');
    }
    this.edge = edge;
    void this.pagination.getAndSubscribeEdge(edge);
  }

  private displayNextView(ibn: AbstractIbn | void): void {
    this.draft = {};
    if (ibn) {
      this.ibn = ibn;
    }
    this.keepTyping();
    this.displayViewAtIndex(this.getViewIndex() + 1);
  }

  /** The step before this one, or an earlier one. */
  private displayPreviousView(view: View | void): void {
    this.draft = {};
    this.keepTyping();
    const index = this.getViewIndex();
    this.displayViewAtIndex(view === undefined ? index - 1 : this.ibn.views.indexOf(view));
  }

  /** The browser's way back does what the step's own button does. A step that is busy has none, and stays. */
  private pressBack(): void {
    // Of two quick presses, the second comes before the button is drawn.
    this.application.tick();
    this.element.querySelector<HTMLElement>('.ways > .back')?.click();
    this.waysBack.keep(this.getViewIndex());
  }

  /** The place of the step on screen, in the list as it is for this site. */
  private getViewIndex(): number {
    this.ibn.removeOrAddView(this.edge);
    return this.ibn.views.indexOf(this.displayedView()!);
  }

  private displayViewAtIndex(index: number): void {
    this.ibn.removeOrAddView(this.edge);
    const { views } = this.ibn;
    this.logger.debug(`View: ${View[views[index]] ?? 'none'} Edge: ${this.edge?.id ?? 'none'}`);
    if (index === views.length) {
      this.finish();
    } else if (index in views) {
      store.write('viewIndex', String(index));
      this.waysBack.keep(index);
      this.progress.set(progressOf(index, this.ibn));
      this.showStep(views[index]);
    } else {
      console.warn('The given view index is out of bounds.');
    }
  }

  private showStep(view: View): void {
    const { ibn, edge, draft } = this;
    this.removeStep();
    this.displayedView.set(view);
    this.outlet().createComponent(STEPS[view], {
      bindings: [
        inputBinding('ibn', () => ibn),
        inputBinding('edge', () => edge),
        inputBinding('draft', () => draft),
        outputBinding<View | void>('previousViewEvent', view => this.displayPreviousView(view)),
        outputBinding<AbstractIbn | void>('nextViewEvent', next => this.displayNextView(next)),
        ...(view === View.PreInstallation ? [outputBinding<Edge>('edgeChange', claimed => this.takeClaimedEdge(claimed))] : []),
        ...(view === View.Completion ? [outputBinding('answersDiscarded', () => this.beginAnew())] : []),
      ],
    });
    void this.content().scrollToTop();
  }

  private removeStep(): void {
    this.outlet().clear();
    this.displayedView.set(null);
  }

  private finish(): void {
    this.removeStep();
    this.waysBack.keep(0);
    sessionStorage.clear();
    void this.router.navigate(['device', this.edge!.id], { replaceUrl: true });
  }
}
