import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { AbstractIbn } from '../../abstract-ibn';
import type { DcPv } from '../../answers';
import { FormStep, FormStepView, type Question } from '../form-step';
import { inputFields } from './pv-fields';

type Answers = Pick<AbstractIbn, 'batteryInverter'> & { dc: DcPv[] };

/** Asks what hangs on each input of the inverter that carries a string. */
@Component({
  selector: 'protocol-pv',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step iconName="clipboard-outline" [step]="this" [header]="'INSTALLATION.PROTOCOL_PV.TITLE_PV' | translate" />`,
})
export class ProtocolPvComponent extends FormStep<Answers> {
  protected ask(ibn: AbstractIbn): Question<Answers> {
    const text = (name: string) => this.translate.instant(`INSTALLATION.PROTOCOL_PV.${name}`);
    const connected = ibn.inputs.filter(input => ibn.mppt[`mppt${input}`]);
    const { dc } = (ibn.pv ??= { dc: [] });
    for (const input of connected) {
      dc[input - 1] ??= { isSelected: ibn.maxNumberOfMppt > 0 };
    }
    return {
      record: { dc, batteryInverter: (ibn.batteryInverter ??= { shadowManagementDisabled: false }) },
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

  protected override accept({ dc }: Answers, ibn: AbstractIbn): void {
    const isDescribed = (input: number) => ibn.mppt[`mppt${input}`] && dc[input - 1].isSelected;
    ibn.pv = { dc: ibn.inputs.map(input => (isDescribed(input) ? dc[input - 1] : { isSelected: false })) };
  }
}
