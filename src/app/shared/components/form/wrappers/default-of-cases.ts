/*
 * Gives a field the value that belongs to what other fields of the form say. Each option names one
 * such field and its cases. On init the options whose field has a control are followed; the others
 * wait in `pending` until a change of the form finds their control. Values are set through `take`,
 * at the start only if nothing is stored for the field, and later on each change of a followed
 * field.
 */
import { Component, DestroyRef, inject, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FieldWrapper, type FieldTypeConfig, type FormlyFieldConfig } from '@ngx-formly/core';
import { pathOf } from '../prepare';
import { caseOf, type DefaultValueCase, type DefaultValueOption, findCase } from './find-case';

type Field = FieldTypeConfig & {
  /** What the form was opened with, if it shows something that exists already. */
  initialModel?: unknown;
};

/** Draws nothing but the field, and gives it the value that fits what other fields say. */
@Component({
  selector: 'ax-default-of-cases-wrapper',
  template: `<ng-container #fieldComponent />`,
})
export class FormlyWrapperDefaultValueWithCasesComponent extends FieldWrapper<Field> implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  /** Their fields are hidden as yet. */
  private pending: DefaultValueOption[] = [];

  private get defaultValueOptions(): DefaultValueOption[] {
    return this.props['defaultValueOptions'] ?? [];
  }

  ngOnInit(): void {
    // A stored value is what the user has set. It stays until he changes what it depends on.
    const isStored = this.storedValue(nameOf(this.field)) != null;
    for (const option of this.defaultValueOptions) {
      if (!this.follow(option)) {
        this.pending.push(option);
      } else if (!isStored) {
        this.take(caseOf(option, this.currentValue(option.field)));
      }
      // A field without a control may still have a value in the model, whose case then counts.
      if (!isStored && !this.formControl.value && this.model[option.field]) {
        this.take(caseOf(option, this.model[option.field]));
      }
    }
    if (this.pending.length > 0) {
      this.form.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.followShownFields());
    }
  }

  private follow(option: DefaultValueOption): boolean {
    // The name stands in an array because `get` would split a plain string at its dots.
    const watched = this.form.get([option.field]);
    watched?.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.take(findCase(this.defaultValueOptions, option, field => this.currentValue(field))));
    return watched !== null;
  }

  private followShownFields(): void {
    const shown = this.pending.filter(({ field }) => this.form.get([field]));
    // Has to come before the loop: `take` can change the form's value, which calls this method
    // again, and an option still pending would be followed twice.
    this.pending = this.pending.filter(option => !shown.includes(option));
    for (const option of shown) {
      this.follow(option);
      const value = this.currentValue(option.field);
      // A field that appears with its stored value hasn't been changed, so what is stored here
      // stays. If 'a' is stored and the field appears with 'b', the case of 'b' counts.
      if (this.storedValue(nameOf(this.field)) == null || this.storedValue(option.field) !== value) {
        this.take(caseOf(option, value));
      }
    }
  }

  private take(found: DefaultValueCase | undefined): void {
    // Without a fitting case the value stays. An equal one isn't set again, which spares the
    // listeners a change that is none.
    if (found && found.defaultValue !== this.formControl.value) {
      this.formControl.setValue(found.defaultValue);
    }
  }

  /**
   * Of a group, `getRawValue` includes disabled controls too. Without a control the result is
   * undefined.
   */
  private currentValue(field: string): unknown {
    return this.form.get([field])?.getRawValue();
  }

  /**
   * Goes down from `initialModel` by the parent's path and then the name. A missing level gives
   * undefined, as does a form opened without an initial model.
   */
  private storedValue(field: string): unknown {
    return [...pathOf(this.field.parent), field].reduce<unknown>(
      (record, name) => (record as Record<string, unknown> | undefined)?.[name],
      this.field.initialModel,
    );
  }
}

function nameOf(field: FormlyFieldConfig): string {
  return [field.key].flat().join('.');
}
