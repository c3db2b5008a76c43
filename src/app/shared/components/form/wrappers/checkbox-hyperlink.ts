/*
 * Shows the label of the field as a link and beside it a checkbox bound to the form control.
 * Without a `url` the `href` is left out, and the label is plain text.
 */
import { Component, type OnInit } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldWrapper, type FieldTypeConfig } from '@ngx-formly/core';

/** A document, and beside it the box to agree to it. */
@Component({
  selector: 'ax-checkbox-hyperlink-wrapper',
  imports: [IonCheckbox, ReactiveFormsModule],
  template: `
    <div class="box" role="group" [attr.aria-label]="props.label">
      <a target="_blank" rel="noopener" [attr.href]="props['url'] || null">{{ props.label }}</a>
      <ion-checkbox justify="end" [attr.aria-label]="props.description ? null : props.label" [formControl]="formControl">{{
        secondLabel
      }}</ion-checkbox>
    </div>
  `,
  styles: `
    .box {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--ax-space-3);
      padding-block: 6px;
    }
    a {
      display: inline-flex;
      align-items: center;
      min-height: var(--ax-touch);
    }
    a:not([href]) {
      color: inherit;
    }
    ion-checkbox {
      flex: 1 0 auto;
      width: auto;
    }
  `,
})
export class FormlyCheckBoxHyperlinkWrapperComponent extends FieldWrapper<FieldTypeConfig> implements OnInit {
  /**
   * The label belongs to the link, so the star of a required field stands here: 'I agree' becomes
   * 'I agree*'. Without a description there is at most the star, which is why the template then
   * names the checkbox by the label for screen readers.
   */
  protected get secondLabel(): string {
    return `${this.props.description ?? ''}${this.props.required ? '*' : ''}`;
  }

  ngOnInit(): void {
    if (!this.formControl.value) {
      this.formControl.setValue(this.props['defaultValue']);
    }
  }
}
