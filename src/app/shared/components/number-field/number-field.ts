import { computed, Directive, effect, ElementRef, inject, input } from '@angular/core';
import { type AbstractControl, type ControlValueAccessor, NgControl, type ValidationErrors } from '@angular/forms';
import { type NumberStyle, readNumber, writeNumber } from '@shared/format/typed-number';
import { Language } from '@shared/type/language';

export interface NumberFieldStyle extends Partial<NumberStyle> {
  /** Also less than nothing. */
  readonly isSigned?: boolean;
}

/**
 * A field for a number. It reads what is typed as numbers are shown around it, and once it is left, it shows what it has understood.
 * Its control holds the plain number, null if nothing is entered, and isn't valid while the text is no number.
 */
@Directive({
  selector: 'ion-input[axNumber], input[axNumber]',
  host: {
    autocomplete: 'off',
    '[attr.inputmode]': 'keyboard()',
    '(input)': 'read($event)',
    '(focusin)': 'enter($event)',
    '(mouseup)': 'selectIfBeside($event)',
    '(focusout)': 'leave()',
  },
})
export class NumberField implements ControlValueAccessor {
  readonly style = input.required<NumberFieldStyle>({ alias: 'axNumber' });

  private readonly element: HTMLInputElement = inject(ElementRef).nativeElement;
  private readonly ngControl = inject(NgControl, { self: true });
  private readonly fullStyle = computed(() => ({ locale: Language.numberLocale(), ...this.style() }));
  // The keyboards for numbers have no minus on some phones, and the one for whole numbers has no comma.
  protected readonly keyboard = computed(() => (this.style().isSigned ? 'text' : this.style().hasDecimals ? 'decimal' : 'numeric'));

  private value: unknown;
  private hasFocus = false;
  private onChange?: (value: unknown) => void;
  private onTouched?: () => void;

  constructor() {
    // In place of the kit's own, which knows no language.
    this.ngControl.valueAccessor = this;
    effect(() => this.show());
  }

  writeValue(value: unknown): void {
    this.value = value;
    this.show();
  }

  registerOnChange(onChange: (value: unknown) => void): void {
    this.onChange = onChange;
    const control = this.ngControl.control!;
    // It stays with the control: a form may hide the field of a wrong entry. The other checks have nothing to say about no number.
    if (!control.hasValidator(readable)) {
      control.setValidators([readable, control.validator].filter(validator => !!validator));
    }
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.element.disabled = isDisabled;
  }

  protected read({ target }: Event): void {
    this.value = readNumber((target as HTMLInputElement).value, this.fullStyle());
    this.onChange?.(this.value);
  }

  /** Without its groups, a number can be changed digit by digit. */
  protected enter({ target }: Event): void {
    const field = target as HTMLInputElement;
    this.hasFocus = true;
    // Who selects the text from a script focuses the field first.
    queueMicrotask(() => {
      const isAllSelected = field.selectionEnd! - field.selectionStart! === field.value.length;
      this.show();
      if (isAllSelected) {
        field.select();
      }
    });
  }

  /** A tap beside the figure puts the cursor before it, and what is typed then would make a larger one. */
  protected selectIfBeside({ target }: Event): void {
    const field = target as HTMLInputElement;
    // Where something is selected, the browser puts the cursor only after this event.
    setTimeout(() => field.selectionEnd === 0 && field.select());
  }

  protected leave(): void {
    this.hasFocus = false;
    this.show();
    this.onTouched?.();
  }

  private show(): void {
    const style = this.fullStyle();
    // What can't be read stands as it was typed.
    if (!Number.isNaN(this.value)) {
      const text = writeNumber(this.value, { ...style, isGrouped: style.isGrouped && !this.hasFocus });
      // The kit hands it on with the next frame only. By then the user may be typing.
      const inner = this.element.querySelector('input');
      if (inner) {
        inner.value = text;
      }
      this.element.value = text;
    }
  }
}

function readable({ value }: AbstractControl): ValidationErrors | null {
  return Number.isNaN(value) ? { number: true } : null;
}
