/*
 * Describes a line of a popup and the control it may offer. The line takes its name, value and
 * form handling from the abstract line, and adds inputs for its layout, its control and a sign at
 * its end. How a number is written is derived from the control's properties, with defaults for
 * what they leave open.
 */
import { Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons, Icon } from '@shared/components/icon/icon';
import helpCircleOutline from 'ionicons-svg/help-circle-outline.svg' with { loader: 'text' };
import { NumberField, type NumberFieldStyle } from '@shared/components/number-field/number-field';
import { StateComponent } from '@shared/components/line/state';
import { AbstractModalLine, TextIndentation } from './abstract-modal-line';
import type { ToolbarButton } from './modal';
import { ModalRangeComponent } from './modal-range';
import { TimeFieldComponent } from './time-field';

/** What a line offers to change its property with. */
export interface LineControl {
  readonly type: 'INPUT' | 'TEXT' | 'TIME' | 'TOGGLE' | 'SELECT' | 'RANGE';
  readonly properties?: {
    readonly unit?: string;
    readonly min?: number;
    readonly minLabel?: number;
    readonly max?: number;
    readonly step?: number;
    /** By itself an entered number is whole and not negative. */
    readonly number?: NumberFieldStyle;
  };
  readonly options?: readonly { readonly value: unknown; readonly name: string }[];
}

/** A name, a value and, where there is something to set, its control. */
@Component({
  selector: 'ax-modal-line',
  imports: [
    Icon,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    ModalRangeComponent,
    NumberField,
    ReactiveFormsModule,
    StateComponent,
    TimeFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './modal-line.html',
  styles: `
    .value:has(+ ax-icon) {
      margin-inline-start: auto;
    }
  `,
})
export class ModalLineComponent extends AbstractModalLine {
  readonly leftColumnWidth = input<number>();
  readonly textIndent = input<TextIndentation>(TextIndentation.NONE);
  readonly control = input<LineControl>();
  /** A sign at the end of the line. It does nothing by itself. */
  readonly button = input<Pick<ToolbarButton, 'icon'>>();

  /**
   * Gives a usable style even for a line without a control: { unit: 'W', isGrouped: true }.
   */
  protected readonly numberStyle = computed((): NumberFieldStyle => {
    // The default stands in only for an undefined unit, so an empty string stays empty.
    const { unit = 'W', number } = this.control()?.properties ?? {};
    // What is spread last wins: unit '%' with number { isGrouped: false } gives { unit: '%',
    // isGrouped: false }. Moving the spread forward would make the control's own isGrouped
    // ineffective.
    return { unit, isGrouped: true, ...number };
  });

  constructor() {
    super();
    addIcons({ helpCircleOutline });
  }
}
