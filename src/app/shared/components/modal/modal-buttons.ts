/*
 * Draws a setting as a segmented choice, bound to the form control that the base class supplies.
 * Picking a segment puts that button's value into the control, and the control's value in turn
 * decides which segment is marked. Without a control, nothing is drawn.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { AbstractModalLine } from './abstract-modal-line';
import { Icon } from '@shared/components/icon/icon';

export interface ChoiceButton {
  readonly name: string;
  /**
   * Also the key by which the template tracks the buttons, so it must be unique within one list.
   */
  readonly value: string | number;
  readonly icon?: { readonly name: string; readonly color?: string; readonly size?: string };
}

/** Offers the values of a setting side by side. */
@Component({
  selector: 'ax-modal-buttons',
  imports: [Icon, IonLabel, IonSegment, IonSegmentButton, ReactiveFormsModule],
  template: `
    @if (formControl(); as formControl) {
      <ion-segment class="modes" [swipeGesture]="false" [formControl]="formControl">
        @for (button of buttons(); track button.value) {
          <ion-segment-button [value]="button.value">
            @if (button.icon; as icon) {
              <ax-icon [name]="icon.name" [color]="icon.color" aria-hidden="true" />
            }
            <ion-label>{{ button.name }}</ion-label>
          </ion-segment-button>
        }
      </ion-segment>
    }
  `,
})
export class ModalButtonsComponent extends AbstractModalLine {
  readonly buttons = input.required<readonly ChoiceButton[]>();
}
