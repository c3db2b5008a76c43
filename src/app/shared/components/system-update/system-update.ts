/*
 * Ties an ExecuteSystemUpdate to the visits of a page and shows what it knows. One effect stops
 * the instance when another takes its place or the page effect is cleaned up; a second one calls
 * follow() whenever the page is shown and connected. follow() passes each reported state on to the
 * parent and may install at once. The template's values are computed through executeUpdate(), so
 * they move over to a new instance by themselves.
 */
import { Component, computed, ErrorHandler, inject, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { TranslatePipe } from '@ngx-translate/core';
import arrowDownCircleOutline from 'ionicons-svg/arrow-down-circle-outline.svg' with { loader: 'text' };
import arrowUpCircleOutline from 'ionicons-svg/arrow-up-circle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { PercentageBarComponent } from '@shared/components/percentage-bar/percentage-bar';
import type { Edge } from '@shared/edge/edge';
import { isUnanswered, NOT_SENT } from '@shared/jsonrpc/base';
import type { SystemUpdateState } from '@shared/jsonrpc/host';
import { ExecuteSystemUpdate } from './execute-system-update';
import { beat } from '@shared/open-site/beat';
import { isPageShown, pageEffect } from '@shared/open-site/own-edge';
import { getSiteName } from '@shared/components/footer/display-values';
import { presentAlert } from '@shared/service/present-alert';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';

/** Tells whether a site has the newest software, and installs it. It asks the site for as long as its page is in view. */
@Component({
  selector: 'ax-system-update',
  imports: [Icon, IonButton, IonProgressBar, PercentageBarComponent, TranslatePipe],
  templateUrl: './system-update.html',
  styleUrl: './system-update.css',
})
export class AxSystemUpdateComponent {
  readonly edge = input.required<Edge>();
  /** Installs an update without asking. */
  readonly executeUpdateInstantly = input(false);
  /** So long nothing is installed. */
  readonly isRestarting = input(false);
  readonly stateChanged = output<SystemUpdateState>();

  private readonly service = inject(Service);
  private readonly alerts = inject(AlertController);
  private readonly errorHandler = inject(ErrorHandler);

  protected readonly environment = environment;
  protected readonly NOT_SENT = NOT_SENT;
  /** By the time this is shown, there is a connection again. */
  protected readonly isUnanswered = isUnanswered;
  private readonly isShown = isPageShown();
  /** A new one for each visit of the page. */
  protected readonly executeUpdate = linkedSignal({
    // The array is a new one at each run and never equals the former, so a change of either value
    // makes a new instance. It has to be new, as one that was stopped never asks again.
    source: () => [this.edge(), this.isShown()] as const,
    computation: ([edge]) => new ExecuteSystemUpdate(edge, this.service.websocket),
  });
  protected readonly state = computed(() => this.executeUpdate().systemUpdateState());
  protected readonly isWaiting = computed(() => this.executeUpdate().isWaiting());
  protected readonly isConnected = computed(() => this.service.websocket.status === 'online');
  protected readonly failure = computed(() => this.executeUpdate().failure());
  protected readonly showLog = signal(false);

  constructor() {
    addIcons({ arrowDownCircleOutline, arrowUpCircleOutline });
    pageEffect(onCleanup => {
      // Held in a constant so that the cleanup stops this instance and not its successor.
      const executeUpdate = this.executeUpdate();
      onCleanup(() => executeUpdate.stop());
    });
    const beats = beat();
    pageEffect(() => {
      const executeUpdate = this.executeUpdate();
      // Called for the dependency alone; the result isn't used.
      beats();
      // Somebody else may have installed it.
      void this.edge().version;
      // A site that can't be updated isn't asked again by this instance. A new visit brings a new
      // instance, whose flag is false again.
      if (this.isShown() && this.isConnected() && !untracked(executeUpdate.canNotBeUpdated)) {
        // start() reads the state before its first await. If that were tracked, each answer would
        // start the asking anew.
        untracked(() => void this.follow(executeUpdate));
      }
    });
  }

  /**
   * Only opens the question. The update begins in the handler of the button.
   */
  confirmationAlert(): Promise<void> {
    const { translate } = this.service;
    return presentAlert(this.alerts, translate, {
      header: getSiteName(this.edge()),
      subHeader: translate.instant('SETTINGS.SYSTEM_UPDATE.SUB_HEADER'),
      message: translate.instant('SETTINGS.SYSTEM_UPDATE.WARNING', { system: environment.edgeShortName }),
      buttons: [{ text: translate.instant('SETTINGS.SYSTEM_UPDATE.UPDATE_EXECUTE'), handler: () => this.executeSystemUpdate() }],
    });
  }

  executeSystemUpdate(): void {
    // A request that fails is kept in failure() and shown from there. What reaches the catch is
    // the failure of the question that follows it, as from a site that can't be updated.
    this.executeUpdate()
      .executeSystemUpdate()
      .catch(failure => this.errorHandler.handleError(failure));
  }

  protected reasonOf(failure: unknown): string {
    return reasonOf(failure, this.service);
  }

  /** Each new connection begins with the question what the site does now. */
  protected async follow(executeUpdate: ExecuteSystemUpdate): Promise<void> {
    // Set before start(), so that the first answer is reported too.
    executeUpdate.systemUpdateStateChange = state => this.stateChanged.emit(state);
    // Waits for the first answer only; the asking may go on after it. An answer that comes after
    // stop() doesn't settle this promise, so nothing is installed for a page that was left.
    await executeUpdate.start().catch(failure => this.errorHandler.handleError(failure));
    // After a failed start this is still reached, but installs only if the state says that an
    // update is available.
    if (this.state().available && this.executeUpdateInstantly()) {
      this.executeSystemUpdate();
    }
  }
}
