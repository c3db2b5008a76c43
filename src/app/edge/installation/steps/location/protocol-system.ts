/*
 * Puts the site's location on a form made of one checkbox and a group of contact fields. The
 * checkbox says that the site is at the customer's address, and the group shows only while it
 * isn't ticked. Both write to the same record, the location of the answers.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SiteLocation } from '../../answers';
import { shownWhile } from '../../fields';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { contactFields } from '../contact-fields';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Asks where the system stands. The country decides on some of the steps that follow. */
@Component({
  selector: 'protocol-system',
  imports: [FormStepView, TranslatePipe],
  template: `<ax-form-step iconName="clipboard-outline" [step]="this" [header]="'INSTALLATION.PROTOCOL_SYSTEM.TITLE' | translate" />`,
})
export class ProtocolSystemComponent extends FormStep<SiteLocation> {
  protected ask({ answers }: StorageSystemIbn): Question<SiteLocation> {
    const label = this.translate.instant('INSTALLATION.PROTOCOL_SYSTEM.LOCATION_SAME_AS_ADDRESS');
    // The two keys passed here stand for the names, which on this form are those of a contact
    // person.
    const contactPerson = contactFields(this.translate, {
      lastName: 'INSTALLATION.PROTOCOL_SYSTEM.LAST_NAME',
      firstName: 'INSTALLATION.PROTOCOL_SYSTEM.FIRSTNAME',
    });
    // A checkbox that has never been touched counts as not ticked, so the contact fields show at
    // first.
    return {
      record: answers.location,
      fields: [
        { key: 'isEqualToCustomerData', type: 'checkbox', props: { label } },
        shownWhile<SiteLocation>(location => !location.isEqualToCustomerData, { fieldGroup: contactPerson }),
      ],
    };
  }
}
