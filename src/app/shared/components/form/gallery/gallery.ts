import { JsonPipe } from '@angular/common';
import { Component } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { GeneratedForm } from '../form';
import { SAMPLES } from './samples';

/** Shows the parts of generated forms to those who build forms. */
@Component({
  selector: 'ax-form-gallery',
  imports: [GeneratedForm, IonContent, JsonPipe, ReactiveFormsModule],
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
  protected readonly samples = SAMPLES.map(sample => ({ model: {}, ...sample, form: new FormGroup({}) }));
}
