import { Component, computed } from '@angular/core';
import { toTranslatedString } from '@shared/jsonrpc/commissioning';
import type { AbstractIbn } from '../../abstract-ibn';
import type { LineSideMeterFuse } from '../../answers';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks for the rating of the circuit breaker ahead of the grid meter. */
@Component({
  selector: 'configuration-line-side-meter-fuse',
  imports: [FormStepView],
  template: `<ax-form-step [step]="this" [header]="header()" />`,
})
export class ConfigurationLineSideMeterFuseComponent extends FormStep<LineSideMeterFuse> {
  protected readonly header = computed(() => toTranslatedString(this.ibn().lineSideMeterFuse.category, this.translate)!);

  protected ask(ibn: AbstractIbn): Question<LineSideMeterFuse> {
    return { record: ibn.lineSideMeterFuse, fields: ibn.getLineSideMeterFuseFields() };
  }
}
