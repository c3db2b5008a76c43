import { Component, type OnInit } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldWrapper, type FieldTypeConfig } from '@ngx-formly/core';

/** A document, and below it the box to agree to it. */
@Component({
  selector: 'ax-form-field-checkbox-hyperlink',
  imports: [IonCheckbox, ReactiveFormsModule],
  template: `
    <a target="_blank" rel="noopener" [attr.href]="props['url'] || null">{{ props.label }}</a>
    <ion-checkbox labelPlacement="end" justify="start" [formControl]="formControl">{{ secondLabel }}</ion-checkbox>
  `,
  styles: `
    a {
      display: inline-flex;
      align-items: center;
      min-height: var(--ax-touch);
    }
  `,
})
export class FormlyCheckBoxHyperlinkWrapperComponent extends FieldWrapper<FieldTypeConfig> implements OnInit {
  protected get secondLabel(): string {
    return `${this.props.description ?? ''}${this.props.required ? '*' : ''}`;
  }

  ngOnInit(): void {
    if (!this.formControl.value) {
      this.formControl.setValue(this.props['defaultValue']);
    }
  }
}
