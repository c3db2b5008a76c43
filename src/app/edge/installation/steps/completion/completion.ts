import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import checkmarkDoneOutline from 'ionicons-svg/checkmark-done-outline.svg' with { loader: 'text' };
import downloadOutline from 'ionicons-svg/download-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { redact } from '@shared/connection/redact';
import { Service, type ToastLevel } from '@shared/service/service';
import { Doing } from '../doing';
import { InstallationViewComponent } from '../installation-view';
import { Step } from '../step';
import { type DownloadOutcome, downloadProtocol } from './download-protocol';

type Message = [key: string, level: ToastLevel, duration?: number];

const DOWNLOAD_MESSAGES: Record<DownloadOutcome, Message> = {
  saved: ['INSTALLATION.COMPLETION.DOWNLOAD_SUCCESS', 'success'],
  empty: ['INSTALLATION.COMPLETION.INVALID_PAYLOAD', 'danger', 3000],
  failed: ['INSTALLATION.COMPLETION.DOWNLOAD_ERROR', 'danger'],
};

/** Submits the protocol each time it is shown, and offers it as a document. */
@Component({
  selector: 'completion',
  imports: [Doing, Icon, InstallationViewComponent, IonButton, TranslatePipe],
  templateUrl: './completion.html',
  styleUrl: './completion.css',
})
export class CompletionComponent extends Step implements OnInit {
  private readonly service = inject(Service);
  private readonly router = inject(Router);

  protected readonly submission = signal<'sending' | 'sent' | 'failed'>('sending');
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
    const ibn = this.ibn();
    this.submission.set('sending');
    try {
      ibn.setupProtocolId = await ibn.getProtocol(this.edge(), this.service.websocket);
      this.submission.set('sent');
      this.toast('INSTALLATION.PROTOCOL_SERIAL_NUMBERS.SENT_SUCCESSFULLY', 'success');
    } catch (failure) {
      console.warn('Unable to submit the protocol', redact(failure));
      this.submission.set('failed');
      this.toast('INSTALLATION.PROTOCOL_SERIAL_NUMBERS.ERROR_SENDING', 'danger');
    }
  }

  protected async downloadProtocol(): Promise<void> {
    this.isDownloading.set(true);
    const outcome = await downloadProtocol(this.service.websocket, this.edge().id, this.ibn().setupProtocolId);
    this.isDownloading.set(false);
    this.toast(...DOWNLOAD_MESSAGES[outcome]);
  }

  protected navigate(): void {
    void this.router.navigate(['device', this.edge().id, 'settings', 'app']);
  }

  private toast(...[key, level, duration]: Message): void {
    void this.service.toast(this.service.translate.instant(key), level, duration);
  }
}
