import { Directive, ElementRef, inject } from '@angular/core';

// The control builds its inner field after it has been built itself.
const FIELD_DELAY_MS = 100;

/** iPhones fill logins into the inner field of a control, which doesn't notice. This takes them over. */
@Directive({ selector: '[appAutofill]' })
export class AutofillDirective {
  constructor() {
    const control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    if (globalThis.phoneBridge?.platform === 'ios') {
      setTimeout(() => {
        const field = control.children[0];
        if (field) {
          field.addEventListener('change', ({ target }) => (control.value = (target as HTMLInputElement).value));
        } else {
          console.error('There is no field to take a login from.');
        }
      }, FIELD_DELAY_MS);
    }
  }
}
