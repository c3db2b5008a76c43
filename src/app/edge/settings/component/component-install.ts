/*
 * Builds a form for a new component from the properties of the factory named in the route, and
 * asks the site to create it. Loading fetches the configuration and then the factory's properties;
 * until that is done the template draws no form. Submitting checks the form, collects the values
 * and hands the pending request to ChangeReporter, which gets the wording for both outcomes.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { configOf } from '../load-config';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { ComponentForm } from './component-form';
import { ComponentFormPanel } from './component-form-panel';
import { fieldsToCreate } from './property-fields';

/** Adds a component to the site. */
@Component({
  selector: 'ax-component-install',
  imports: [ComponentFormPanel, IonButton, SettingsPage, TranslatePipe, Waiting],
  template: `
    <ax-settings-page [loading]="form">
      @if (form.value(); as form) {
        <ax-component-form-panel [form]="form" (submitted)="submit(form)">
          @if (submit.isRunning(form)) {
            <ax-waiting place="button" />
          }
          <ion-button type="submit">{{ 'SETTINGS.SYSTEM_UPDATE.CREATE_COMPONENT' | translate }}</ion-button>
        </ax-component-form-panel>
      }
    </ax-settings-page>
  `,
})
export class ComponentInstallComponent {
  private readonly edge = ownEdge();
  private readonly factoryId: string = inject(ActivatedRoute).snapshot.params['factoryId'];
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);

  protected readonly form = new Loading(async () => {
    const { edge, service } = this;
    const config = await configOf(edge, service.websocket);
    // The ids already taken go to fieldsToCreate, which makes the new component's fields with them
    // in view.
    const usedIds = Object.keys(config.components);
    return ComponentForm.load({ edge, websocket: service.websocket, config }, this.factoryId, properties =>
      fieldsToCreate(properties, usedIds),
    );
  });

  /**
   * The form is the argument by which the template asks isRunning whether its save is under way.
   */
  protected readonly submit = oneAtATime(async (form: ComponentForm) => {
    // Two checks are needed: invalid covers the validators, and hasUnreadableEntry also finds an
    // empty entry in a changed list, which needn't make the group invalid. Either one stops the
    // save before anything is sent.
    if (form.group.invalid || form.hasUnreadableEntry()) {
      // Touching every field lets those the user never visited show their errors too.
      form.group.markAllAsTouched();
      this.service.refuse('Please fill mandatory fields!');
      return;
    }
    // Null and undefined are left out, so the site hears nothing of fields without a value. 0,
    // false and an empty text are values and are sent.
    const properties = form.collect(({ value }) => value != null);
    await this.changes.report(this.edge.addComponent(this.service.websocket, form.factory, properties), {
      accepted: `Successfully created in instance of ${this.factoryId}.`,
      failed: reason => `Error creating an instance of ${this.factoryId}:${reason}`,
    });
  });
}
