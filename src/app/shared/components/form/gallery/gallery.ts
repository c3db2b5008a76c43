/*
 * Lays out one card per sample, each with a form group of its own, so that values and validity
 * don't mix between cards. The same group is bound to the `<form>` and handed to `ax-form`, and
 * the `<pre>` below prints its value as it changes. A disabled control beside enabled ones is
 * missing from that print, since a group's `value` leaves it out.
 */
import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { AdvertisementComponent } from '@shared/components/advertisement/advertisement';
import { InfoComponent } from '@shared/components/advertisement/info';
import { NotificationComponent } from '@shared/components/notification/notification';
import { GeneratedForm } from '../form';
import { SAMPLES } from './samples';

/** Shows the parts of generated forms to those who build forms, and the cards and the hint that no site has at present. */
@Component({
  selector: 'ax-form-gallery',
  imports: [
    AdvertisementComponent,
    InfoComponent,
    TranslatePipe,
    GeneratedForm,
    IonContent,
    JsonPipe,
    NotificationComponent,
    ReactiveFormsModule,
  ],
  template: `
    <ion-content>
      <main class="page cards">
        @for (sample of samples; track sample.title) {
          <form class="card" [formGroup]="sample.form">
            <header class="card-head">
              <h2>{{ sample.title }}</h2>
            </header>
            <div class="card-body">
              <ax-form [form]="sample.form" [fields]="sample.fields" [model]="sample.model" />
              <pre>{{ sample.form.value | json }}</pre>
            </div>
          </form>
        }
        <ax-advertisement [advertWidgets]="advertWidgets">
          <p>{{ 'ADVERT.1.TEXT' | translate }}</p>
          <p>An announcement without a title.</p>
        </ax-advertisement>
        <ax-info />
        <div class="card card-body">
          <button class="link" type="button" (click)="hint.set('It stays until it is closed, and then never comes again.')">
            Lasting hint
          </button>
          <ax-notification id="gallery" [text]="hint()" />
        </div>
      </main>
    </ion-content>
  `,
  styles: `
    h2 {
      padding-inline: 10px;
    }
    pre {
      white-space: pre-wrap;
    }
  `,
})
export class FormGallery {
  /**
   * Two entries for the two paragraphs in the template, in the same order: the first has a title
   * key, the second is empty like its announcement "without a title".
   */
  protected readonly advertWidgets = { list: [{ title: { languageKey: 'ADVERT.1.TITLE' } }, {}] };
  /**
   * Empty until the button sets it. A second click sets an equal text, which a signal doesn't
   * report as a change.
   */
  protected readonly hint = signal('');
  /**
   * The order of the spread matters: `model: {}` comes first, so a sample's own model replaces it,
   * and `form` comes last, so each gallery instance starts with new groups.
   */
  protected readonly samples = SAMPLES.map(sample => ({ model: {}, ...sample, form: new FormGroup({}) }));
}
