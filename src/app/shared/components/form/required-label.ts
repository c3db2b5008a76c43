import type { FormlyFieldProps } from '@ngx-formly/core';

/** The label of a field, with the star that asks for an answer. */
export function requiredLabel({ label, required, hideRequiredMarker }: FormlyFieldProps & { hideRequiredMarker?: boolean }): string {
  return `${label ?? ''}${required && !hideRequiredMarker ? '*' : ''}`;
}
