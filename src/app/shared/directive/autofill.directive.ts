import { Directive, ElementRef, inject } from '@angular/core';

/**
 * The password manager of some phones fills in a field without the event that tells a form of it. This passes the value on, so that
 * nobody has to type into a field that looks filled.
 */
@Directive({ selector: 'ion-input[appAutofill]', host: { '(change)': 'passOn($event.target)' } })
export class AutofillDirective {
  private readonly input = inject<ElementRef<HTMLIonInputElement>>(ElementRef).nativeElement;

  protected passOn(field: HTMLInputElement): void {
    if (field.value !== this.input.value) {
      field.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }
}
