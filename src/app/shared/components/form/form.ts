import { Component, input, ViewEncapsulation } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { ModalController } from '@ionic/angular/modal-controller';
import { FORMLY_CONFIG, type FormlyFieldConfig, FormlyForm, provideFormlyCore } from '@ngx-formly/core';
import { TranslateService } from '@ngx-translate/core';
import { registerTranslateExtension } from './messages';
import { recheck } from './recheck';
import { REGISTRY } from './registry';
import { showErrorsAfterPress } from './show-error';

/**
 * Draws a form from a list of field definitions. It fills `form` with a control for each field and keeps `model` up to date, in place.
 * Definitions that came over the wire pass `fromPeer` first.
 */
@Component({
  selector: 'ax-form',
  imports: [FormlyForm],
  // Here and not in the root: so the form generator loads with the first form, and works in popups too.
  providers: [
    ModalController,
    provideFormlyCore(REGISTRY),
    { provide: FORMLY_CONFIG, multi: true, useFactory: registerTranslateExtension, deps: [TranslateService] },
    { provide: FORMLY_CONFIG, multi: true, useFactory: showErrorsAfterPress },
  ],
  template: `<formly-form [form]="form()" [fields]="fields()" [model]="model()" (modelChange)="recheck(fields())" />`,
  styleUrl: './form.css',
  encapsulation: ViewEncapsulation.None,
})
export class GeneratedForm {
  readonly form = input.required<FormGroup>();
  readonly fields = input.required<FormlyFieldConfig[]>();
  readonly model = input.required<object>();
  protected readonly recheck = recheck;
}
