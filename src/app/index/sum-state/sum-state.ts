/*
 * Draws the badge of one site from two inputs, the reported state and whether the site is online.
 * Both feed one computed value that picks an icon, a look and a translation key from the
 * constants, and the template draws that choice. Being offline wins over whatever state was last
 * reported.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import alertCircleOutline from 'ionicons-svg/alert-circle-outline.svg' with { loader: 'text' };
import checkmarkCircleOutline from 'ionicons-svg/checkmark-circle-outline.svg' with { loader: 'text' };
import cloudOfflineOutline from 'ionicons-svg/cloud-offline-outline.svg' with { loader: 'text' };
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { SumState } from '@shared/type/sum-state';
import { addIcons, Icon } from '@shared/components/icon/icon';

const OFFLINE = { icon: 'cloud-offline-outline', look: 'stop', name: 'Index.deviceOffline' };
const PLAIN = { icon: 'play-outline', look: 'plain', name: '' };
/**
 * OK and INFO share a look, WARNING and FAULT share an icon, so the hidden name is needed to tell
 * them all apart without seeing both.
 */
const STATES: Record<string, typeof PLAIN> = {
  [SumState.OK]: { icon: 'checkmark-circle-outline', look: 'good', name: 'General.ok' },
  [SumState.INFO]: { icon: 'information-circle-outline', look: 'good', name: 'General.info' },
  [SumState.WARNING]: { icon: 'alert-circle-outline', look: 'care', name: 'General.warning' },
  [SumState.FAULT]: { icon: 'alert-circle-outline', look: 'stop', name: 'General.fault' },
};

/** How a site in the list is. What goes on inside an online site concerns installers only. */
@Component({
  selector: 'ax-sum-state',
  imports: [Icon, TranslatePipe],
  template: `
    @let state = shown();
    <ax-icon [class]="'badge ' + state.look" [name]="state.icon" aria-hidden="true" />
    @if (state.name) {
      <span class="unseen">{{ state.name | translate }}</span>
    }
  `,
  styles: `
    .plain {
      --state: var(--ion-color-primary);
      --state-text: var(--ax-link);
    }
  `,
})
export class SumStateComponent {
  readonly sumState = input<string | null>(SumState.OK);
  readonly isEdgeOnline = input(false);

  /**
   * Read a single time while the component is built and no signal, so a role that changes later
   * doesn't redraw an existing badge.
   */
  private readonly isInstaller = Role.isAtLeast(inject(Service).metadata.value?.user.globalRole, Role.INSTALLER);

  protected readonly shown = computed(() => {
    if (!this.isEdgeOnline()) {
      return OFFLINE;
    }
    // A state without an entry, null included, falls through to PLAIN. An online site with WARNING
    // gives an installer the look "care", but anybody below that role "plain".
    return (this.isInstaller && STATES[this.sumState() ?? '']) || PLAIN;
  });

  constructor() {
    addIcons({ alertCircleOutline, checkmarkCircleOutline, cloudOfflineOutline, informationCircleOutline, playOutline });
  }
}
