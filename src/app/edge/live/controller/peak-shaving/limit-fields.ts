/*
 * Draws the inputs for both limits inside a form that the parent owns, so that different peak
 * shaving popups can share them.
 */
import { Component, input } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';

/** The two limits that every kind of peak shaving has. */
@Component({
  selector: 'ax-limit-fields',
  imports: [MODAL_COMPONENTS],
  template: `
    <ax-modal-line
      [name]="'Edge.Index.Widgets.Peakshaving.peakshavingPower' | translate"
      [formGroup]="group()"
      controlName="peakShavingPower"
      [control]="{ type: 'INPUT' }"
    />
    <ax-modal-line
      [name]="'Edge.Index.Widgets.Peakshaving.rechargePower' | translate"
      [formGroup]="group()"
      controlName="rechargePower"
      [control]="{ type: 'INPUT' }"
    />
  `,
})
export class LimitFields {
  /**
   * Has to contain the controls peakShavingPower and rechargePower, which LIMITS and TIME_SLOT
   * both define.
   */
  readonly group = input.required<FormGroup>();
}
