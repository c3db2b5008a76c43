import {
  afterNextRender,
  ApplicationRef,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import arrowBackOutline from 'ionicons-svg/arrow-back-outline.svg' with { loader: 'text' };
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import clipboardOutline from 'ionicons-svg/clipboard-outline.svg' with { loader: 'text' };
import hourglassOutline from 'ionicons-svg/hourglass-outline.svg' with { loader: 'text' };
import settingsOutline from 'ionicons-svg/settings-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';

const DOUBLE_TAP_MS = 400;

/** On these, Enter has a meaning of its own. */
const PRESSABLE = 'a, button, summary, ion-button, ion-select';

/** The frame of every step: its heading, its content, Back and Next. */
@Component({
  selector: 'installation-view',
  imports: [Icon, IonButton, Panel, TranslatePipe],
  template: `
    <ax-panel [heading]="header()" [note]="subtitle()" [icon]="iconName()">
      <div class="step"><ng-content /></div>
      <div class="buttons ways">
        @if (!isFirstView() && !isWaiting()) {
          <ion-button class="back" fill="outline" [class.new]="isNew()" [disabled]="isNew()" (click)="previousClicked.emit()">
            <ax-icon slot="start" name="arrow-back-outline" aria-hidden="true" />
            <span>{{ 'INSTALLATION.BACK' | translate }}</span>
          </ion-button>
        }
        <ion-button class="next" [class.new]="isNew() && !isBlocked()" [disabled]="isNew() || isBlocked()" (click)="nextClicked.emit()">
          <span>{{ nextLabel() | translate }}</span>
          <ax-icon slot="end" [name]="isWaiting() ? 'hourglass-outline' : 'arrow-forward-outline'" aria-hidden="true" />
        </ion-button>
      </div>
    </ax-panel>
  `,
  styleUrl: './installation-view.css',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'form', tabindex: '-1', '[attr.aria-label]': 'header()', '(keydown.enter)': 'onEnter($any($event))' },
})
export class InstallationViewComponent {
  /** "settings-outline", "clipboard-outline", or one that the step has registered. */
  readonly iconName = input<string>();
  readonly header = input.required<string>();
  readonly subtitle = input<string>();
  readonly isWaiting = input(false);
  readonly isNextDisabled = input(false);
  readonly isFirstView = input(false);
  readonly isLastView = input(false);
  readonly previousClicked = output();
  readonly nextClicked = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly application = inject(ApplicationRef);

  /** The second tap of a double one was meant for the step before: nobody has seen this one yet. */
  protected readonly isNew = linkedSignal(() => !this.isFirstView());
  protected readonly isBlocked = computed(() => this.isWaiting() || this.isNextDisabled());
  protected readonly nextLabel = computed(() => {
    if (this.isWaiting()) {
      return 'INSTALLATION.LOAD';
    }
    return this.isLastView() ? 'INSTALLATION.COMPLETE' : 'INSTALLATION.NEXT';
  });

  constructor() {
    addIcons({ arrowBackOutline, arrowForwardOutline, clipboardOutline, hourglassOutline, settingsOutline });
    // The button that had the focus has gone with its step. From here, Tab leads to the first field.
    afterNextRender(() => {
      this.element.focus({ preventScroll: true });
      setTimeout(() => this.isNew.set(false), DOUBLE_TAP_MS);
    });
  }

  protected onEnter(event: KeyboardEvent): void {
    // On a slow device the key comes before the last entry is drawn, and so before the step has told whether it may be left.
    this.application.tick();
    // A key that is held down must not run through the steps, nor press what has got the focus meanwhile.
    if (event.repeat) {
      event.preventDefault();
    } else if (!this.isNew() && !this.isBlocked() && !(event.target as Element).closest(PRESSABLE)) {
      // It would also press the button that gets the focus now.
      event.preventDefault();
      this.nextClicked.emit();
    }
  }
}
