/*
 * Lets the installer pick the variant and decides whether the current model can go on or another
 * takes its place. The answers given so far drive the note and the manual link, and accept turns
 * the final choice into the model to continue with.
 */
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { AbstractIbn } from '../../abstract-ibn';
import type { SubSystemType } from '../../enums';
import { System } from '../../system';
import type { AbstractMaxilIbn } from '../../systems/maxil/abstract-maxil-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';
import { ManualLink } from '../manual-link';

interface Choice {
  subType?: SubSystemType;
}

/** Asks which Maxil it is. */
@Component({
  selector: 'configuration-sub-system',
  imports: [FormStepView, ManualLink, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_SYSTEM.TITLE' | translate">
      @if (showNote()) {
        <p class="hint">{{ 'INSTALLATION.CONFIGURATION_SUB_SYSTEM.NOTE.MAXIL_92' | translate }}</p>
      }
      <ax-manual-link [url]="manual()" />
    </ax-form-step>
  `,
})
export class ConfigurationSubSystemComponent extends FormStep<Choice, AbstractMaxilIbn> {
  protected readonly showNote = computed(() => System.showNoteForSubsystemSelection(this.answers().subType));
  protected readonly manual = computed(() => System.getSubSystemTypeLink(this.answers().subType));

  protected ask(ibn: AbstractMaxilIbn): Question<Choice> {
    return { record: this.asDraft({}), fields: ibn.getSubSystemFields() };
  }

  /**
   * Another variant gives a newly obtained model. The same variant keeps the present one, and with
   * it the answers it already holds.
   */
  protected override accept({ subType }: Choice, ibn: AbstractMaxilIbn): AbstractIbn | undefined {
    const chosen = System.getSystemObjectFromSubSystemType(subType, this.translate);
    if (subType !== ibn.facts.subSystem) {
      return chosen;
    }
    // Only the count of views is taken over from the model looked up for this choice.
    ibn.answers.showViewCount = chosen!.answers.showViewCount;
    return ibn;
  }
}
