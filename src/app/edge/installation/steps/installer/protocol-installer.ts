import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GetUserInformationRequest } from '@shared/jsonrpc/backend';
import { Service } from '@shared/service/service';
import type { Country } from '@shared/type/country';
import type { Person } from '../../answers';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { installerFields } from '../contact-fields';
import { FormStep, FormStepView, type Question } from '../form-step';

/** Shows the installer as the account has them, each time anew. */
@Component({
  selector: 'protocol-installer',
  imports: [FormStepView, TranslatePipe],
  template: `
    <ax-form-step
      iconName="clipboard-outline"
      [step]="this"
      [header]="'INSTALLATION.PROTOCOL_INSTALLER_AND_CUSTOMER.TITLE_INSTALLER' | translate"
    />
  `,
})
export class ProtocolInstallerComponent extends FormStep<Person> {
  private readonly service = inject(Service);

  protected async ask(): Promise<Question<Person>> {
    // Before the answer: by then another step may be on the screen.
    const record = this.asDraft({});
    const fields = installerFields(this.translate);
    const blank = Object.fromEntries(fields.map(({ key }) => [String(key), '']));
    // What stayed blank, since the line broke before the answer for example, is no draft.
    const typed = Object.fromEntries(Object.entries(record).filter(([, text]) => text));
    Object.assign(record, { ...blank, ...(await this.fetchInstaller()), ...typed });
    return { record, fields };
  }

  protected override accept(installer: Person, { answers }: StorageSystemIbn): void {
    answers.installer = installer;
  }

  /** Behind this step lies the choice of the model, and with it of the number of steps. */
  override onPreviousClicked(): void {
    this.ibn().answers.showViewCount = false;
    super.onPreviousClicked();
  }

  private async fetchInstaller(): Promise<Person> {
    try {
      const { user } = (await this.service.websocket.sendRequest(new GetUserInformationRequest())).result;
      const { street, zip, city, country } = user.address;
      return {
        companyName: user.company?.name ?? '',
        lastName: user.lastname,
        firstName: user.firstname,
        street,
        zip,
        city,
        country: country as Country,
        email: user.email,
        phone: user.phone,
      };
    } catch (failure) {
      // The protocol needs only the name, and that can be typed.
      this.service.handleError(failure);
      return {};
    }
  }
}
