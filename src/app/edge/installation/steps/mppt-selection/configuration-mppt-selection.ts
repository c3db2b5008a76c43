import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Mppt } from '../../answers';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks which inputs of the inverter carry a string. */
@Component({
  selector: 'configuration-mppt-selection',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.PROTOCOL_PV.TITLE_PV' | translate" [isNextDisabled]="!answers().connectionCheck">
      <p class="hint stop">
        <b>{{ 'INSTALLATION.PRE_INSTALLATION.NOTE' | translate }}</b>
        {{ 'INSTALLATION.CONFIGURATION_MPPT_SELECTION_NOTE' | translate }}
      </p>
    </ax-form-step>
  `,
})
export class ConfigurationMpptSelectionComponent extends FormStep<Mppt, AbstractBranaIbn> {
  protected ask(ibn: AbstractBranaIbn): Question<Mppt> {
    const inputs = ibn.inputs.map(input => ({
      key: `mppt${input}`,
      type: 'checkbox',
      wrappers: ['formly-field-checkbox-with-image'],
      props: { label: ibn.getMpptLabel(input), url: ibn.getImageUrl(input) },
    }));
    const check = {
      key: 'connectionCheck',
      type: 'checkbox',
      defaultValue: false,
      props: { label: 'Wurden alle Anschlüsse kontrolliert?' },
    };
    return { record: ibn.answers.mppt, fields: [...inputs, check] };
  }
}
