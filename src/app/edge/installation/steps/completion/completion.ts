/*
 * Closes the installation assistant for one site. On init it first asks whether the site still has
 * configuration due, and submits the protocol when it has not. The id that comes back is kept on
 * the ibn, where the later download reads it. The outcome lands in the submission signal, which
 * decides whether the view waits and whether Next finishes the assistant or leaves it with the
 * answers kept.
 */
import { Component, computed, DestroyRef, inject, type OnInit, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import checkmarkDoneOutline from 'ionicons-svg/checkmark-done-outline.svg' with { loader: 'text' };
import downloadOutline from 'ionicons-svg/download-outline.svg' with { loader: 'text' };
import { getSiteName } from '@shared/components/footer/display-values';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { inTime } from '@shared/connection/in-time';
import { isUndecided } from '@shared/jsonrpc/base';
import { ChangeReporter } from '@shared/service/change-reporter';
import { presentAlert } from '@shared/service/present-alert';
import { Service, type ToastLevel } from '@shared/service/service';
import { PlatFormService } from '../../../../platform.service';
import { View } from '../../enums';
import { Doing } from '../doing';
import { InstallationViewComponent } from '../installation-view';
import { isConfigurationDue } from '../run/site-systems';
import { Step } from '../step';
import { downloadProtocol } from './download-protocol';

/** Submits the protocol each time it is shown, and offers it as a document. */
@Component({
  selector: 'completion',
  imports: [Doing, Icon, InstallationViewComponent, IonButton, TranslatePipe],
  templateUrl: './completion.html',
  styleUrl: './completion.css',
})
export class CompletionComponent extends Step implements OnInit {
  readonly answersDiscarded = output();

  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly platform = inject(PlatFormService);
  private readonly router = inject(Router);
  private readonly alerts = inject(AlertController);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * 'sending' covers the check of the site as well as the submission itself. A repeated submission
   * starts from it again, whatever the last outcome was.
   */
  protected readonly submission = signal<'sending' | 'sent' | 'failed' | 'site away' | 'not configured'>('sending');
  /** No protocol tells of what the site doesn't hold. The answers wait until it does. */
  protected readonly isConfigured = computed(() => this.submission() !== 'not configured');
  private readonly isDownloading = signal(false);
  protected readonly isWaiting = computed(() => this.submission() === 'sending' || this.isDownloading());

  constructor() {
    super();
    addIcons({ checkmarkDoneOutline, downloadOutline });
  }

  ngOnInit(): void {
    void this.submitProtocol();
  }

  protected async submitProtocol(): Promise<void> {
    // Read once before the waits, so that the id is stored on the same model whose protocol was
    // sent.
    const ibn = this.ibn();
    this.submission.set('sending');
    // Tells the two waits apart for the catch below. An undecided failure during the check gives
    // 'site away', since nothing has been submitted yet. Once this is true, even an undecided
    // failure counts as 'failed'.
    let hasSiteAnswered = false;
    try {
      // Others may have changed the site since it was configured.
      if (await isConfigurationDue(ibn, this.edge(), this.service.websocket)) {
        this.submission.set('not configured');
      } else if (!this.destroyRef.destroyed) {
        // Reached only if the component still lived when the check ended. Leaving the step during
        // the check therefore submits nothing.
        hasSiteAnswered = true;
        // If this rejects or runs out of time, the assignment doesn't happen and setupProtocolId
        // keeps its former value.
        ibn.setupProtocolId = await inTime(ibn.getProtocol(this.edge(), this.service.websocket));
        this.submission.set('sent');
        this.toast('INSTALLATION.PROTOCOL_SERIAL_NUMBERS.SENT_SUCCESSFULLY', 'success');
      }
    } catch (failure) {
      this.submission.set(!hasSiteAnswered && isUndecided(failure) ? 'site away' : 'failed');
      this.service.handleError(failure);
    }
  }

  protected leadToConfiguration(): void {
    this.previousViewEvent.emit(View.ConfigurationExecute);
  }

  protected async downloadProtocol(): Promise<void> {
    // Without the permission the method ends before the waiting state is set, so no request goes
    // out.
    if (!this.platform.deviceHasFilePermissions()) {
      return;
    }
    this.isDownloading.set(true);
    try {
      // The time limit spans the whole download with its retries and pauses, not a single request.
      // An answer without a document is no exception and gets its own message.
      if (await inTime(downloadProtocol(this.service.websocket, this.edge().id, this.ibn().setupProtocolId))) {
        this.toast('INSTALLATION.COMPLETION.DOWNLOAD_SUCCESS', 'success');
      } else {
        this.toast('INSTALLATION.COMPLETION.INVALID_PAYLOAD', 'danger', 3000);
      }
    } catch (failure) {
      this.changes.tellFailure(failure, () => this.service.translate.instant('INSTALLATION.COMPLETION.DOWNLOAD_ERROR'));
    } finally {
      this.isDownloading.set(false);
    }
  }

  /** The end of the assistant clears all answers. A protocol that hasn't been sent still needs them. */
  protected onNextClicked(): void {
    // Only a sent protocol lets the assistant end. In the other states, 'not configured' among
    // them, Next just opens the page of the device.
    if (this.submission() === 'sent') {
      this.nextViewEvent.emit();
    } else {
      this.navigate();
    }
  }

  /** A protocol that is refused for good must not stand in the way of the next site. */
  protected discardAnswers(): void {
    const { translate } = this.service;
    void presentAlert(this.alerts, translate, {
      header: getSiteName(this.edge()),
      message: translate.instant('INSTALLATION.COMPLETION.DISCARD_QUESTION'),
      buttons: [{ text: translate.instant('INSTALLATION.BEGIN_ANEW'), handler: () => this.answersDiscarded.emit() }],
    });
  }

  /** The answers wait for whoever comes back. */
  protected navigate(...page: string[]): void {
    // Without arguments the route is 'device' and the id; further arguments are appended as path
    // segments.
    void this.router.navigate(['device', this.edge().id, ...page]);
  }

  private toast(key: string, level: ToastLevel, duration?: number): void {
    void this.service.toast(this.service.translate.instant(key), level, duration);
  }
}
