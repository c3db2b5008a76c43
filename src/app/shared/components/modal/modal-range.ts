import { Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonRange } from '@ionic/angular/ion-range';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import { unitvalue } from '@shared/format/unitvalue';

/** A slider with its two ends written below. */
@Component({
  selector: 'ax-modal-range',
  imports: [IonRange, ReactiveFormsModule, UnitvaluePipe],
  template: `
    <ion-range
      [formControl]="control()"
      [min]="min()"
      [max]="max()"
      [step]="step()"
      [dualKnobs]="dualKnobs()"
      [pin]="true"
      [pinFormatter]="withUnit"
      [debounce]="debounce()"
      [attr.aria-label]="name()"
    />
    <div class="ends">
      <span>{{ minLabel() ?? min() | unitvalue: unit() }}</span>
      <span>{{ max() | unitvalue: unit() }}</span>
    </div>
  `,
  styles: `
    /* room for the pin */
    ion-range {
      padding-top: 32px;
    }
    .ends {
      display: flex;
      justify-content: space-between;
      margin-bottom: var(--ax-space-1);
      font-size: 0.8125rem;
    }
    /* its middle is that of the knob at this end */
    .ends > span {
      min-width: 40px;
      text-align: center;
    }
  `,
})
export class ModalRangeComponent {
  readonly control = input.required<FormControl>();
  readonly name = input<string>();
  readonly min = input(1);
  /** What stands at the lower end, where that is not the least value: a scale of percent begins with 0. */
  readonly minLabel = input<number>();
  readonly max = input(100);
  readonly step = input(1);
  /** With two knobs, the control holds `{ lower, upper }`. */
  readonly dualKnobs = input(false);
  readonly unit = input('');
  /** Milliseconds until the form hears of a movement. */
  readonly debounce = input<number>();

  protected readonly withUnit = (value: number): string => unitvalue(value, this.unit());
}
