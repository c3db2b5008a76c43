/*
 * Shows a row with the word for the mode and, for the charge modes that have an explanation, a
 * button that opens it in a popover. The mode comes in through the required input, a computed
 * looks up its texts, and the template draws button and popover just when the lookup finds some.
 * The lookup yields translation keys, which the template translates.
 */
import { Component, computed, input } from '@angular/core';
import { IonPopover } from '@ionic/angular/ion-popover';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';

/**
 * Keyed by the value of the charge mode. A mode without an entry gets no button, so a new mode
 * that needs explaining needs an entry here.
 */
const EXPLANATIONS: Record<string, { heading: string; texts: string[] }> = {
  EXCESS_POWER: {
    heading: 'Edge.Index.Widgets.EVCS.OptimizedChargeMode.shortName',
    texts: ['Edge.Index.Widgets.EVCS.OptimizedChargeMode.info'],
  },
  FORCE_CHARGE: {
    heading: 'General.manually',
    texts: ['Edge.Index.Widgets.EVCS.ForceChargeMode.info', 'Edge.Index.Widgets.EVCS.ForceChargeMode.maxChargingDetails'],
  },
};

/** The heading of the modes, with a popover that explains the chosen one. */
@Component({
  selector: 'ax-mode-info',
  imports: [Icon, IonPopover, MODAL_COMPONENTS],
  template: `
    <div class="line control">
      <span>{{ 'General.mode' | translate }}</span>
      @if (explanation(); as explanation) {
        <button
          type="button"
          class="icon-button"
          aria-haspopup="dialog"
          [attr.aria-label]="'General.info' | translate"
          (click)="popover.present($event)"
        >
          <ax-icon name="information-circle-outline" aria-hidden="true" />
        </button>
        <ion-popover #popover alignment="end" role="dialog" [attr.aria-label]="explanation.heading | translate">
          <ng-template>
            <div class="explanation">
              <h2>{{ explanation.heading | translate }}</h2>
              <ax-modal-horizontal-line />
              @for (text of explanation.texts; track text) {
                <ax-modal-info-line [info]="text | translate" />
              }
            </div>
          </ng-template>
        </ion-popover>
      }
    </div>
  `,
  styles: `
    /* As high with the button as without: the modes below don't move when "off" is tapped. */
    .line.control {
      min-height: 48px;
      padding: 0;
    }
    ion-popover {
      --width: min(340px, 100vw - 24px);
    }
    .explanation {
      padding: var(--ax-space-4) var(--ax-space-4) var(--ax-space-2);
      text-align: center;
    }
  `,
})
export class ModeInfoComponent {
  readonly chargeMode = input.required<string>();

  protected readonly explanation = computed(() => EXPLANATIONS[this.chargeMode()]);

  constructor() {
    addIcons({ informationCircleOutline });
  }
}
