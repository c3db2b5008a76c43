/*
 * Asks a single yes-or-no question and stores the answer on the model when Next is pressed. Until
 * then the toggle edits a draft.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Answers } from '../../answers';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

type Answer = Pick<Answers, 'isController14aActivated'>;

/** Asks whether the grid operator may dim what the system draws. */
@Component({
  selector: 'configuration-ess-limiter-14a',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_ESS_LIMITER.TITLE' | translate">
      <p above>{{ 'INSTALLATION.CONFIGURATION_ESS_LIMITER.INFO_NOTE' | translate }}</p>
      <p class="hint">{{ 'INSTALLATION.CONFIGURATION_ESS_LIMITER.IS_ACTIVATE_LABEL' | translate }}</p>
    </ax-form-step>
  `,
})
export class ConfigurationEssLimiter14aComponent extends FormStep<Answer> {
  /**
   * The flag lies directly among the answers, so a small record is made for the form to edit.
   * asDraft lays what was typed before an interruption over it.
   */
  protected ask({ answers: { isController14aActivated } }: StorageSystemIbn): Question<Answer> {
    const label = this.translate.instant('INSTALLATION.CONFIGURATION_ESS_LIMITER.IS_ACTIVATE');
    return {
      record: this.asDraft({ isController14aActivated }),
      fields: [{ key: 'isController14aActivated', type: 'toggle', props: { label } }],
    };
  }

  /**
   * Needed because the form's record is separate from the model: without this line the toggle
   * would have no effect on it. Going back without Next leaves the old flag in place.
   */
  protected override accept({ isController14aActivated }: Answer, { answers }: StorageSystemIbn): void {
    answers.isController14aActivated = isController14aActivated;
  }
}
