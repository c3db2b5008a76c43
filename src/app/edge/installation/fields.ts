import type { FormlyFieldConfig, FormlyFieldProps } from '@ngx-formly/core';

/** An input for a count or an amount, without decimals. */
export function numberField(key: string, props: FormlyFieldProps, ...validators: string[]): FormlyFieldConfig {
  return { key, type: 'integer', props: { ...props, isAmount: true }, validators: { validation: validators } };
}

/** A field that is asked only while the condition holds for the record. When the installer hides it, it loses its value. */
export function shownWhile<T>(condition: (record: T) => unknown, field: FormlyFieldConfig): FormlyFieldConfig {
  return { ...field, expressions: { ...field.expressions, hide: ({ model }: FormlyFieldConfig) => !condition(model) } };
}
