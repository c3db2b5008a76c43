/*
 * Asks for the details of each input that was ticked as connected, and for the shadow management
 * of the inverter. Before the form opens, ask makes sure that each connected input has an entry in
 * the pv list. Afterwards accept builds that list anew, with one entry for each input of the
 * inverter, whether it is in use or not.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { BranaAnswers, DcPv } from '../../answers';
import { View } from '../../enums';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';
import { inputFields } from './pv-fields';

/**
 * Joins two parts of the answers in one record, because the form has a single model.
 */
type Answers = Pick<BranaAnswers, 'batteryInverter'> & { dc: DcPv[] };

/** Asks what hangs on each input of the inverter that carries a string. */
@Component({
  selector: 'protocol-pv',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step iconName="clipboard-outline" [step]="this" [header]="'INSTALLATION.PROTOCOL_PV.TITLE_PV' | translate" />`,
})
export class ProtocolPvComponent extends FormStep<Answers, AbstractBranaIbn> {
  protected ask(ibn: AbstractBranaIbn): Question<Answers> {
    const text = (name: string) => this.translate.instant(`INSTALLATION.PROTOCOL_PV.${name}`);
    const { mppt, pv, batteryInverter } = ibn.answers;
    const { dc } = pv;
    const connected = ibn.inputs.filter(input => mppt[`mppt${input}`]);
    // Entries from an earlier visit stay as they are; only missing ones are made. The fields below
    // point into them by a path: input 2 has its fields under "dc.1".
    for (const input of connected) {
      // Where the installer has just said which inputs carry a string, they do.
      dc[input - 1] ??= { isSelected: ibn.views.includes(View.ConfigurationMpptSelection) };
    }
    return {
      record: { dc, batteryInverter },
      fields: [
        {
          key: 'batteryInverter.shadowManagementDisabled',
          type: 'checkbox',
          props: { label: text('SHADE_MANAGEMENT_DEACTIVATE'), description: text('SHADE_MANAGEMENT_DESCRIPTION') },
        },
        ...connected.map(input => ({ key: `dc.${input - 1}`, fieldGroup: inputFields(ibn, input) })),
      ],
    };
  }

  /**
   * Takes back the list only. The batteryInverter in the record is the object of the answers
   * itself.
   */
  protected override accept({ dc }: Answers, { answers, inputs }: AbstractBranaIbn): void {
    // The tick must be tested first: an input without one may have no entry to read from.
    const isDescribed = (input: number) => answers.mppt[`mppt${input}`] && dc[input - 1].isSelected;
    // With inputs 1 to 3, of which 1 and 3 are ticked but 3 is no longer selected, the list holds
    // the details of 1 and two bare entries. The place in the list thus keeps matching the input,
    // and details of unused inputs are dropped.
    answers.pv = { dc: inputs.map(input => (isDescribed(input) ? dc[input - 1] : { isSelected: false })) };
  }
}
