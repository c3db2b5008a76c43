/*
 * Turns one component's property values into a form and sends the user's edits, or a deletion,
 * back to the site. The form is built once from the loaded configuration; later configurations
 * pass through a comparison of models and reach the form's draft by way of an effect. Saving and
 * deleting both hand their promise to the change reporter, and touch the form's dirty state after
 * an acceptance.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, switchMap } from 'rxjs';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { Websocket } from '@shared/connection/websocket';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { componentOf, configOf } from '../load-config';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { ComponentForm } from './component-form';
import { ComponentFormPanel } from './component-form-panel';
import { fieldsToUpdate } from './property-fields';

/** Changes or deletes one component of the site. */
@Component({
  selector: 'ax-component-update',
  imports: [ComponentFormPanel, IonButton, SettingsPage, TranslatePipe, Waiting],
  template: `
    <ax-settings-page [loading]="form">
      @if (form.value(); as form) {
        <ax-component-form-panel [form]="form" (submitted)="submit(form)">
          @if (submit.isRunning(form) || delete.isRunning(form)) {
            <ax-waiting place="button" />
          }
          <ion-button type="submit" [disabled]="!isChanged()">{{ 'SETTINGS.SYSTEM_UPDATE.UPDATE_COMPONENT' | translate }}</ion-button>
          <ion-button class="danger" fill="outline" (click)="delete(form)">{{
            'SETTINGS.SYSTEM_UPDATE.DELETE_COMPONENT' | translate
          }}</ion-button>
        </ax-component-form-panel>
      }
    </ax-settings-page>
  `,
})
export class ComponentUpdateComponent {
  private readonly edge = ownEdge();
  private readonly componentId: string = inject(ActivatedRoute).snapshot.params['componentId'];
  private readonly service = inject(Service);
  private readonly websocket = inject(Websocket);
  private readonly changes = inject(ChangeReporter);

  /**
   * If the configuration doesn't hold the component, componentOf throws here, and the load ends as
   * a failure instead of an empty form.
   */
  protected readonly form = new Loading(async () => {
    const { edge, websocket } = this;
    const config = await configOf(edge, websocket);
    const { factoryId, properties: values } = componentOf(config, this.componentId);
    return ComponentForm.load({ edge, websocket, config }, factoryId, properties => fieldsToUpdate(properties, values));
  });
  /**
   * Undefined until the loaded group has had its first event, which the template takes as
   * unchanged. Angular's group events also tell of pristine and dirty, so marking the group as
   * pristine disables the update button again.
   */
  protected readonly isChanged = toSignal(
    toObservable(this.form.value).pipe(
      filter(Boolean),
      switchMap(({ group }) => group.events.pipe(map(() => group.dirty))),
    ),
  );

  private readonly config = toSignal(this.edge.config);
  /** What the site holds: others may change it while the form is open. */
  private readonly present = computed(
    () => {
      // Both signals are read before the test, so that the effect depends on each of them from the
      // start. The test for the component keeps modelOf from throwing once the component has been
      // deleted.
      const [form, config] = [this.form.value(), this.config()];
      return form && config?.getComponent(this.componentId) ? this.modelOf(form, config) : undefined;
    },
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );

  constructor() {
    effect(() => {
      // A new configuration that leaves this component's model with the same JSON text ends at the
      // comparison above and doesn't get here.
      const present = this.present();
      // Untracked, so that neither the form's signal nor any that the draft reads can run this
      // effect again; a newly loaded form comes in through the computed model anyway.
      untracked(() => present && this.form.value()?.draft.follow(present));
    });
  }

  protected readonly submit = oneAtATime(async (form: ComponentForm) => {
    // Ends before anything is sent, and leaves the entries as they are for the user to correct.
    if (form.hasUnreadableEntry()) {
      this.service.refuse('General.inputNotValid');
      return;
    }
    const read = async () => this.modelOf(form, await configOf(this.edge, this.websocket));
    const change = form.draft.save(read, async wanted => {
      // The predicate picks the dirty controls, so that saving one property doesn't send those
      // that the user left alone.
      const properties = form.collect(({ dirty }) => dirty, wanted);
      await this.edge.changeProperties(this.websocket, this.componentId, properties);
      // Built from the configuration that is held after the change has gone through, in the same
      // shape as what the draft reads.
      return this.modelOf(form, this.edge.config.value!);
    });
    const isAccepted = await this.changes.report(change, {
      accepted: `Successfully updated ${this.componentId}.`,
      failed: reason => `Error updating ${this.componentId}:${reason}`,
    });
    // After a refusal the form stays dirty, so the entries remain and can be sent again.
    if (isAccepted) {
      form.markAsSaved();
    }
  });

  protected readonly delete = oneAtATime(async (form: ComponentForm) => {
    const isAccepted = await this.changes.report(this.edge.removeComponent(this.websocket, this.componentId), {
      accepted: `Successfully deleted ${this.componentId}.`,
      failed: reason => `Error deleting ${this.componentId}:${reason}`,
    });
    // The edits belong to a component that is gone now, so they no longer count as unsaved.
    if (isAccepted) {
      form.group.markAsPristine();
    }
  });

  /**
   * Goes through the same fieldsToUpdate, with the properties in the same order, as the load did.
   * The keys depend on that order: after "a.b" has taken "a_b", a property "a_b" gets "a_b_".
   * Another order would compare the values of different fields. Throws if the configuration lacks
   * the component.
   */
  private modelOf({ content }: ComponentForm, config: EdgeConfig) {
    return fieldsToUpdate([...content.properties.values()], componentOf(config, this.componentId).properties).model;
  }
}
