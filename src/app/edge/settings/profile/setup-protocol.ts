import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import documentTextOutline from 'ionicons-svg/document-text-outline.svg' with { loader: 'text' };
import downloadOutline from 'ionicons-svg/download-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { inTime } from '@shared/connection/in-time';
import { GetLatestSetupProtocolCoreInfoRequest, GetSetupProtocolRequest } from '@shared/jsonrpc/commissioning';
import { Websocket } from '@shared/connection/websocket';
import { ChangeReporter } from '@shared/service/change-reporter';
import { EdgePermission } from '@shared/type/permissions';
import { formatDate, stringToDate } from '@shared/utils/date-utils';
import { PlatFormService } from '../../../platform.service';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { Waiting } from '../waiting';

/** The latest protocol of the site's commissioning, which the Backend keeps. */
@Component({
  selector: 'ax-setup-protocol',
  imports: [Icon, IonButton, Panel, TranslatePipe, Waiting],
  template: `
    @if (mayDownload && edge.firstSetupProtocol; as commissioned) {
      <ax-panel icon="document-text-outline" [heading]="'PROFILE.SYSTEM_PROTOCOL.TITLE' | translate">
        @if (latest.value(); as latest) {
          <div class="line control">
            <p>
              {{ 'PROFILE.SYSTEM_PROTOCOL.LABEL' | translate }}
              <b>{{ latest.created }}</b>
            </p>
            @if (isLoading()) {
              <ax-waiting place="button" />
            } @else {
              <ion-button fill="outline" (click)="downloadLatestSetupProtocol(latest.setupProtocolId, commissioned)">
                <ax-icon slot="start" name="download-outline" aria-hidden="true" />
                {{ 'PROFILE.SYSTEM_PROTOCOL.DOWNLOAD' | translate }}
              </ion-button>
            }
          </div>
        }
      </ax-panel>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .line {
      flex-wrap: wrap;
    }
    b {
      display: block;
      color: var(--ion-text-color);
    }
    ax-icon {
      margin-inline-end: var(--ax-space-2);
      font-size: 20px;
    }
  `,
})
export class SetupProtocolPanel {
  private readonly websocket = inject(Websocket);
  private readonly platform = inject(PlatFormService);
  private readonly changes = inject(ChangeReporter);

  protected readonly edge = ownEdge();
  protected readonly mayDownload = EdgePermission.isUserAllowedToSetupProtocolDownload(this.edge);
  protected readonly isLoading = signal(false);
  /** A site without a protocol, and a peer that keeps none, are both worth no message. */
  protected readonly latest = new Loading(async () => {
    const { result } = await this.websocket.sendRequest(new GetLatestSetupProtocolCoreInfoRequest({ edgeId: this.edge.id }));
    const { setupProtocolId, createDate } = result;
    const date = stringToDate(createDate);
    return setupProtocolId != null && createDate != null
      ? { setupProtocolId: String(setupProtocolId), created: date && formatDate(date, 'dd.MM.yyyy HH:mm') }
      : null;
  });

  constructor() {
    addIcons({ documentTextOutline, downloadOutline });
  }

  protected async downloadLatestSetupProtocol(setupProtocolId: string, commissioned: Date): Promise<void> {
    this.isLoading.set(true);
    try {
      const response = await inTime(this.platform.sendRequest(new GetSetupProtocolRequest({ setupProtocolId }), this.websocket));
      const pdf = this.platform.convertBase64ToBlob(response);
      if (pdf) {
        this.platform.downloadAsPdf(pdf, `IBN-${this.edge.id}-${formatDate(commissioned, 'dd.MM.yyyy')}.pdf`);
      }
    } catch (failure) {
      this.changes.tellFailure(failure);
    } finally {
      this.isLoading.set(false);
    }
  }
}
