import type { EventEmitter } from '@angular/core';
import type { FormlyFieldConfig } from '@ngx-formly/core';

/**
 * A check that a site has written may read any value of the form. The form generator runs it only when its own field changes,
 * and before the model has the new value. So these checks run again after every change.
 */
export function recheck(fields: readonly FormlyFieldConfig[]): void {
  for (const field of fields) {
    recheck(field.fieldGroup ?? []);
    const control = field.formControl;
    if (control && Object.values<{ expressionString?: string }>(field.validators ?? {}).some(validator => validator.expressionString)) {
      const wasValid = control.valid;
      // No value has changed: telling so would only start the next round.
      control.updateValueAndValidity({ emitEvent: false });
      if (wasValid && control.invalid && control.pristine) {
        control.markAsTouched();
      }
      (control.statusChanges as EventEmitter<string>).emit(control.status);
      field.options?.detectChanges?.(field);
    }
  }
}
