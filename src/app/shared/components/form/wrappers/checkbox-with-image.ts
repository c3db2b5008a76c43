import { Component, DestroyRef, inject, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldWrapper, type FieldTypeConfig } from '@ngx-formly/core';

/** Something to do, with a picture of it until it is ticked. */
@Component({
  selector: 'ax-formly-field-checkbox-with-image',
  imports: [IonCheckbox],
  template: `
    <ion-checkbox
      justify="space-between"
      [checked]="isTicked()"
      [disabled]="formControl.disabled"
      (ionChange)="updateFormControl($event)"
      (ionBlur)="formControl.markAsTouched()"
    >
      {{ props.label }}
    </ion-checkbox>
    @if (showContent()) {
      @if (props.description) {
        <p class="lines">{{ props.description }}</p>
      }
      <img [src]="props['url']" [alt]="props.label" />
    }
  `,
})
export class FormlyFieldCheckboxWithImageComponent extends FieldWrapper<FieldTypeConfig> implements OnInit {
  private readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    this.formControl.statusChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(status => {
      // What can't be chosen isn't chosen.
      if (status === 'DISABLED' && this.formControl.value !== false) {
        this.formControl.setValue(false);
      }
    });
  }

  protected isTicked(): boolean {
    return this.formControl.value ?? this.field.defaultValue ?? false;
  }

  protected showContent(): boolean {
    return !this.props.disabled && !this.isTicked() && Boolean(this.props['url']);
  }

  protected updateFormControl(event: CustomEvent<{ checked: boolean }>): void {
    this.formControl.setValue(event.detail.checked);
    this.formControl.markAsDirty();
  }
}
