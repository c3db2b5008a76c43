/*
 * Edits the two power limits of the controller as plain input fields, and ties them together by a
 * rule that the form checks across both.
 */
import { Component } from '@angular/core';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { type FormRules, WHOLE_WATTS } from '@shared/components/modal/own-form';

const LIMITS: FormRules = {
  controls: { continuousSellToGridPower: WHOLE_WATTS, sellToGridPowerLimit: WHOLE_WATTS },
  relation: {
    // Inputs may hold text, and as text '900' would be greater than '1000'; hence Number. 5000
    // over 4000 holds, while equal limits don't: the upper one must be strictly greater.
    holds: values => Number(values['sellToGridPowerLimit']) > Number(values['continuousSellToGridPower']),
    message: 'Edge.Index.Widgets.DelayedSellToGrid.relationError',
  },
};

@Component({
  selector: 'ax-delayed-sell-to-grid-popup',
  imports: [MODAL_COMPONENTS],
  template: `
    @if (settings(); as settings) {
      <ax-modal color="dark" [component]="component()" [settings]="settings">
        @for (limit of ['sellToGridPowerLimit', 'continuousSellToGridPower']; track limit) {
          <ax-modal-line
            [name]="'Edge.Index.Widgets.DelayedSellToGrid.' + limit | translate"
            [formGroup]="settings.group"
            [controlName]="limit"
            [control]="{ type: 'INPUT' }"
          />
        }
      </ax-modal>
    }
  `,
})
export default class DelayedSellToGridModalComponent extends AbstractModal {
  protected override getFormRules(): FormRules {
    return LIMITS;
  }
}
