/*
 * Shows the update panel and holds the installer here until the panel has once reported the
 * software as updated. Each report of the panel decides anew whether the step waits, and may open
 * the way for Next. Until then, Next is refused with a warning.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import cloudDownloadOutline from 'ionicons-svg/cloud-download-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { AxSystemUpdateComponent } from '@shared/components/system-update/system-update';
import type { SystemUpdateState } from '@shared/jsonrpc/host';
import { Service } from '@shared/service/service';
import { InstallationViewComponent } from '../installation-view';
import { Step } from '../step';

/** Nothing is configured before the site has the newest software. */
@Component({
  selector: 'pre-installation-update',
  imports: [AxSystemUpdateComponent, InstallationViewComponent, TranslatePipe],
  template: `
    <installation-view
      iconName="cloud-download-outline"
      [header]="'INSTALLATION.SYSTEM_UPDATE.TITLE' | translate"
      [isWaiting]="isWaiting()"
      (previousClicked)="onPreviousClicked()"
      (nextClicked)="onNextClicked()"
    >
      <ax-system-update [edge]="edge()" (stateChanged)="updateStateChanged($event)" />
    </installation-view>
  `,
})
export class PreInstallationUpdateComponent extends Step {
  private readonly service = inject(Service);
  private isUpdated = false;

  protected readonly isWaiting = signal(false);

  constructor() {
    super();
    addIcons({ cloudDownloadOutline });
  }

  /**
   * With an update running at 40 percent the step waits; at 100, or with none running, it doesn't.
   */
  protected updateStateChanged({ running, updated }: SystemUpdateState): void {
    // Once true it stays true, so a later report without the flag doesn't close the way again.
    this.isUpdated ||= Boolean(updated);
    // At 100 percent the panel may have stopped asking: no later word would ever unlock the step.
    this.isWaiting.set(running != null && running.percentCompleted < 100);
  }

  protected onNextClicked(): void {
    if (this.isUpdated) {
      this.nextViewEvent.emit();
    } else {
      this.service.refuse('INSTALLATION.SYSTEM_UPDATE.UPDATE_WARNING');
    }
  }
}
