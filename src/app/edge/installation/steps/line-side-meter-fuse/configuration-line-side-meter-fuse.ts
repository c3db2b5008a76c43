/*
 * Puts one record of the answers, the line side meter fuse, before the installer. The fields come
 * from the system, the heading from the category in that same record.
 */
import { Component, computed } from '@angular/core';
import { toTranslatedString } from '@shared/jsonrpc/commissioning';
import type { LineSideMeterFuse } from '../../answers';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks for the rating of the circuit breaker ahead of the grid meter. */
@Component({
  selector: 'configuration-line-side-meter-fuse',
  imports: [FormStepView],
  template: `<ax-form-step [step]="this" [header]="header()" />`,
})
export class ConfigurationLineSideMeterFuseComponent extends FormStep<LineSideMeterFuse> {
  /**
   * The assertion holds only while toTranslatedString finds a text for the category of the present
   * system.
   */
  protected readonly header = computed(() => toTranslatedString(this.ibn().answers.lineSideMeterFuse.category, this.translate)!);

  /**
   * The record is the object of the answers itself, not a draft.
   */
  protected ask(ibn: StorageSystemIbn): Question<LineSideMeterFuse> {
    return { record: ibn.answers.lineSideMeterFuse, fields: ibn.getLineSideMeterFuseFields() };
  }
}
