/*
 * Shows a checkbox with a picture for each input of the inverter, and a last one that confirms the
 * check of the connections. The ticks go to the mppt record of the answers. Ticking an input also
 * marks its entry in the pv answers as selected, since the step that describes the strings reads
 * both.
 */
import { Component } from '@angular/core';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, tap } from 'rxjs';
import type { Mppt } from '../../answers';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks which inputs of the inverter carry a string. */
@Component({
  selector: 'configuration-mppt-selection',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.PROTOCOL_PV.TITLE_PV' | translate" [isNextDisabled]="!answers().connectionCheck">
      <p class="hint">
        <b>{{ 'INSTALLATION.PRE_INSTALLATION.NOTE' | translate }}</b>
        {{ 'INSTALLATION.CONFIGURATION_MPPT_SELECTION_NOTE' | translate }}
      </p>
    </ax-form-step>
  `,
})
export class ConfigurationMpptSelectionComponent extends FormStep<Mppt, AbstractBranaIbn> {
  protected ask(ibn: AbstractBranaIbn): Question<Mppt> {
    // The inputs count from 1, and so do the keys: input 2 is kept as "mppt2".
    const inputs = ibn.inputs.map(input => ({
      key: `mppt${input}`,
      type: 'checkbox',
      wrappers: ['formly-field-checkbox-with-image'],
      props: { label: ibn.getMpptLabel(input), url: ibn.getImageUrl(input) },
      hooks: {
        // Formly subscribes to what a hook returns and ends that with the field. The filter lets
        // only ticks through: unticking leaves the pv answers as they are.
        onInit: ({ formControl }: FormlyFieldConfig) =>
          formControl!.valueChanges.pipe(
            filter(Boolean),
            tap(() => askAnew(ibn, input)),
          ),
      },
    }));
    // Next stays disabled until this one is ticked. It lies in the same record as the inputs.
    const check = {
      key: 'connectionCheck',
      type: 'checkbox',
      defaultValue: false,
      props: { label: 'Wurden alle Anschlüsse kontrolliert?' },
    };
    return { record: ibn.answers.mppt, fields: [...inputs, check] };
  }
}

/** An input that had no string until now is described like one that has just been found, and not passed over. */
function askAnew({ answers }: AbstractBranaIbn, input: number): void {
  // The list counts from 0: input 3 has its entry at index 2. Without an entry there is nothing to
  // mark, for the pv step makes one itself.
  const former = answers.pv.dc[input - 1];
  if (former) {
    former.isSelected = true;
  }
}
