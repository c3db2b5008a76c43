import type { FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';

/** What is pasted often has a blank at its end. */
export const WITHOUT_BLANKS: FormlyFieldConfig['parsers'] = [value => (typeof value === 'string' ? value.trim() : value)];

/** For each text that is checked as a whole, such as an address or a serial number. Elsewhere a blank may be meant. */
export class CheckedTexts implements FormlyExtension {
  onPopulate(field: FormlyFieldConfig): void {
    if (field.validators?.['validation']) {
      field.parsers = WITHOUT_BLANKS;
    }
  }
}
