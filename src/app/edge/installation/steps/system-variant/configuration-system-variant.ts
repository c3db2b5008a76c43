/*
 * Offers the variants that the current model itself lists, and turns the choice into the model
 * with which the installation goes on. The draft starts empty, and the manual link follows the
 * choice while it is being made.
 */
import { Component, computed } from '@angular/core';
import type { AbstractIbn } from '../../abstract-ibn';
import type { SystemId } from '../../enums';
import { System } from '../../system';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';
import { ManualLink } from '../manual-link';

interface Choice {
  system?: SystemId;
}

/** Asks which Brana it is, or which kind of Maxil 30. From here on the number of steps is known. */
@Component({
  selector: 'configuration-system-variant',
  imports: [FormStepView, ManualLink],
  template: `
    <ax-form-step header="Auswahl der verbauten Komponente" [step]="this">
      <ax-manual-link [url]="manual()" />
    </ax-form-step>
  `,
})
export class ConfigurationSystemVariantComponent extends FormStep<Choice> {
  protected readonly manual = computed(() => {
    const { system } = this.answers();
    return system && System.isBranaSystemSelected(system) ? System.getBranaSystemInstructionsLink(system) : undefined;
  });

  protected ask(ibn: StorageSystemIbn): Question<Choice> {
    return { record: this.asDraft({}), fields: ibn.getSystemVariantFields() };
  }

  /**
   * Choosing the variant that is already there keeps the model and its answers; another id builds
   * a fresh one. Without a known id the catalogue gives undefined, which is returned without
   * touching the step count.
   */
  protected override accept({ system }: Choice, ibn: StorageSystemIbn): AbstractIbn | undefined {
    const chosen = system === ibn.systemId ? ibn : System.getSystemObjectFromSystemId(system, this.translate);
    if (chosen) {
      chosen.answers.showViewCount = true;
    }
    return chosen;
  }
}
