/*
 * Asks for the customer's details with the shared contact fields. The form edits the customer
 * record of the model directly, so no accept method is needed to write it back.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Service } from '@shared/service/service';
import type { Person } from '../../answers';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { contactFields } from '../contact-fields';
import { FormStep, FormStepView, type Question } from '../form-step';

@Component({
  selector: 'protocol-customer',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step
      iconName="clipboard-outline"
      [step]="this"
      [header]="'INSTALLATION.PROTOCOL_INSTALLER_AND_CUSTOMER.TITLE_CUSTOMER' | translate"
    />
  `,
})
export class ProtocolCustomerComponent extends FormStep<Person> {
  private readonly service = inject(Service);

  protected ask({ answers }: StorageSystemIbn): Question<Person> {
    return {
      record: answers.customer,
      fields: contactFields(this.translate, { emailDescription: 'INSTALLATION.PROTOCOL_INSTALLER_AND_CUSTOMER.EMAIL_DESCRIPTION' }),
    };
  }

  /**
   * The base marks and focuses the first invalid field; the added message also tells the installer
   * that mandatory fields are the reason.
   */
  protected override refuse(): void {
    super.refuse();
    this.service.refuse('Edge.Network.mandatoryFields');
  }
}
