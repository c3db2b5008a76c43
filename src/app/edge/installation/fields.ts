import type { FormlyFieldConfig, FormlyFieldProps } from '@ngx-formly/core';

/** An emptied field holds null, which is not zero. A hidden one must stay undefined: only then it gets its default when it is shown again. */
function toNumber(typed: unknown): unknown {
  return typed === '' ? null : typed && Number(typed);
}

/** An input whose record gets a number. */
export function numberField(key: string, props: FormlyFieldProps, ...validators: string[]): FormlyFieldConfig {
  return { key, type: 'input', props: { ...props, type: 'number' }, parsers: [toNumber], validators: { validation: validators } };
}

/** A field that is asked only while the condition holds for the record. When the installer hides it, it loses its value. */
export function shownWhile<T>(condition: (record: T) => unknown, field: FormlyFieldConfig): FormlyFieldConfig {
  return { ...field, expressions: { ...field.expressions, hide: ({ model }: FormlyFieldConfig) => !condition(model) } };
}
