/*
 * Offers the meters that the model supports and, for a commercial meter, a field for the converter
 * ratio. Both answers go straight into the energyFlowMeter record of the model, so the step has
 * nothing to write back on Next.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GridMeterCategory } from '@shared/type/meter';
import type { EnergyFlowMeter } from '../../answers';
import { numberField, shownWhile } from '../../fields';
import type { AbstractBranaIbn } from '../../systems/brana/abstract-brana-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks which meter measures at the grid connection point. One that brings no current transformers needs the ratio of those it gets. */
@Component({
  selector: 'configuration-energy-flow-direction-meter',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.TITLE' | translate" />`,
})
export class ConfigurationEnergyFlowMeterComponent extends FormStep<EnergyFlowMeter, AbstractBranaIbn> {
  protected ask(ibn: AbstractBranaIbn): Question<EnergyFlowMeter> {
    // The condition below reads this same object, which the form edits in place. A copy would keep
    // the old meter and the ratio field would not follow the selection. The ratio may run from 200
    // to 5000: 200 passes, 199 is refused.
    const record = ibn.answers.energyFlowMeter;
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_ENERGY_FLOW_METER.${name}`);
    return {
      record,
      fields: [
        { key: 'meter', type: 'select', props: { label: text('METER.LABEL'), options: ibn.getEnergyFlowMeterFields(), required: true } },
        shownWhile(
          () => record.meter === GridMeterCategory.COMMERCIAL_METER,
          numberField('value', { label: text('CONVERTER_RATIO'), min: 200, max: 5000, required: true }, 'onlyPositiveInteger'),
        ),
      ],
    };
  }
}
