/*
 * Keeps the text of an input in the form of the key while it is being typed. The directive listens
 * to the input, rewrites its text, puts the caret back and emits the key; the component around it
 * draws the input and passes each key on. Neither of them stores the key: that is up to the
 * parent.
 */
import { Component, Directive, ElementRef, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { caretAfterMask, maskKey } from './setup-key';

/** Regroups whatever is typed or pasted into the printed form of the key. */
@Directive({
  selector: 'input[axKeyMask]',
  host: { '(input)': 'formatInput($event.isComposing)', '(compositionend)': 'formatInput(false)' },
})
export class KeyMaskDirective {
  readonly masked = output<string>();

  private readonly field: HTMLInputElement = inject(ElementRef).nativeElement;

  /**
   * Value and caret must be read before the text is replaced, since setting the value moves the
   * caret.
   */
  protected formatInput(isComposing: boolean): void {
    const { value, selectionEnd } = this.field;
    const key = maskKey(value);
    // A phone's keyboard that is still composing a word would type it anew after a change.
    if (!isComposing) {
      // With "abcde" and the caret at 5, the text becomes "ABCD-E" and the caret goes to 6, behind
      // the new dash.
      const caret = caretAfterMask(value, selectionEnd ?? value.length);
      this.field.value = key;
      this.field.setSelectionRange(caret, caret);
    }
    // Goes out during composing as well, so the parent has the masked key while the field still
    // shows the raw text.
    this.masked.emit(key);
  }
}

/**
 * Carries the look of the field and a label for screen readers, as there is no visible one.
 */
@Component({
  selector: 'ax-setup-key-input',
  imports: [KeyMaskDirective, TranslatePipe],
  template: `
    <input
      axKeyMask
      class="setup-key-input"
      autocomplete="off"
      autocapitalize="characters"
      spellcheck="false"
      enterkeyhint="next"
      [placeholder]="placeholder()"
      [value]="value()"
      [attr.aria-label]="'INSTALLATION.PRE_INSTALLATION.TITLE' | translate"
      (masked)="submitEvent.emit($event)"
    />
  `,
  styles: `
    input {
      display: block;
      width: 100%;
      max-width: 440px;
      height: 60px;
      margin: auto;
      border: 0;
      border-radius: 0.75em;
      background: var(--ion-color-primary-tint);
      color: var(--ion-text-color);
      font:
        700 clamp(1rem, 6vw, 1.5rem) ui-monospace,
        monospace;
      text-align: center;
    }
    input::placeholder {
      color: inherit;
      font-weight: 400;
      opacity: 0.55;
    }
  `,
})
export class SetupKeyComponent {
  readonly placeholder = input('');
  /** What stands there at first. */
  readonly value = input('');
  /**
   * Fires with every change of the text, not on Enter.
   */
  readonly submitEvent = output<string>();
}
