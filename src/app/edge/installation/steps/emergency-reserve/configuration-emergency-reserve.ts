/*
 * Builds a form of two toggles and a slider, in which each later field depends on the earlier
 * answers. The form edits the record of the model in place, so the conditions see a change as soon
 * as it is made. Before the fields are shown, the model may add to them or alter them.
 */
import { Component } from '@angular/core';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EmergencyReserve } from '../../answers';
import { shownWhile } from '../../fields';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks whether the system supplies the house while the grid is down, and how much of the battery it holds back for that. */
@Component({
  selector: 'configuration-emergency-reserve',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step [step]="this" [header]="'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.TITLE' | translate">
      <p above>{{ 'INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.EMERGENCY_RESERVE_NOTE' | translate }}</p>
    </ax-form-step>
  `,
})
export class ConfigurationEmergencyReserveComponent extends FormStep<EmergencyReserve> {
  protected ask(ibn: StorageSystemIbn): Question<EmergencyReserve> {
    const record = ibn.answers.emergencyReserve;
    const text = (name: string) => this.translate.instant(`INSTALLATION.CONFIGURATION_EMERGENCY_RESERVE.${name}`);
    // The slider tests both toggles: with isEnabled false it stays hidden even if
    // isReserveSocEnabled is still true. resetOnHide is off so that hiding it doesn't discard the
    // chosen value. The description shows a value of 0 as 0, and a dash only when there is none.
    const fields: FormlyFieldConfig[] = [
      { key: 'isEnabled', type: 'toggle', props: { label: text('IS_ENABLED') } },
      shownWhile(() => record.isEnabled, { key: 'isReserveSocEnabled', type: 'toggle', props: { label: text('IS_ACTIVATED') } }),
      shownWhile(() => record.isEnabled && record.isReserveSocEnabled, {
        key: 'value',
        type: 'range',
        resetOnHide: false,
        props: { label: text('VALUE'), min: record.minValue, max: 100, required: true },
        expressions: { 'props.description': () => `${text('RECENT')} ${record.value ?? '-'}` },
      }),
    ];
    return { record, fields: ibn.getAdditionalEmergencyReserveFields(fields) };
  }
}
