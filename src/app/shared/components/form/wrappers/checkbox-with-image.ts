/*
 * Draws a checkbox and, until it is ticked, a description and a picture of what to do. No form
 * directive binds the checkbox: `isTicked` reads its state from the control, and
 * `updateFormControl` writes back what the user does. When the control gets disabled, its value
 * becomes false.
 */
import { Component, DestroyRef, inject, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldWrapper, type FieldTypeConfig } from '@ngx-formly/core';
import { FormattedText } from '@shared/components/marked-text/formatted-text';

/** Something to do, with a picture of it until it is ticked. */
@Component({
  selector: 'ax-checkbox-with-image-wrapper',
  imports: [FormattedText, IonCheckbox],
  template: `
    <div class="box">
      <div>
        <ion-checkbox
          justify="space-between"
          [checked]="isTicked()"
          [disabled]="formControl.disabled"
          (ionChange)="updateFormControl($event)"
          (ionBlur)="formControl.markAsTouched()"
        >
          {{ props.label }}
        </ion-checkbox>
      </div>
      @if (showContent()) {
        <div class="how">
          @if (props.description) {
            <ax-formatted-text [text]="props.description" />
          }
          <img [src]="props['url']" [alt]="props.label" />
        </div>
      }
    </div>
  `,
  styleUrl: '../how.css',
})
export class FormlyFieldCheckboxWithImageComponent extends FieldWrapper<FieldTypeConfig> implements OnInit {
  private readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    this.formControl.statusChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(status => {
      // What can't be chosen isn't chosen.
      if (status === 'DISABLED' && this.formControl.value !== false) {
        // This makes the control emit its status once more, still as DISABLED. The check for false
        // in the condition ends the round there.
        this.formControl.setValue(false);
      }
    });
  }

  /**
   * `??` passes over null and undefined only, so a false in the control stands even against a
   * default of true.
   */
  protected isTicked(): boolean {
    return this.formControl.value ?? this.field.defaultValue ?? false;
  }

  /**
   * Without a `url` the description isn't shown either.
   */
  protected showContent(): boolean {
    return !this.props.disabled && !this.isTicked() && Boolean(this.props['url']);
  }

  /**
   * `setValue` alone would leave the control pristine.
   */
  protected updateFormControl(event: CustomEvent<{ checked: boolean }>): void {
    this.formControl.setValue(event.detail.checked);
    this.formControl.markAsDirty();
  }
}
