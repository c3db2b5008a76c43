import type { FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';
import { type ExpressionVariables, FieldExpression } from './expression';

/** The model is the record that holds the field's key. To the form generator, that of a list or a group would be its own content. */
export function variablesOf(field: FormlyFieldConfig): ExpressionVariables {
  return { model: (field.parent ?? field).model, formState: field.options?.formState, field };
}

/**
 * The form generator would run expression texts as code. So they are read before it sees them: in every field of every form, at any depth,
 * whoever wrote them.
 */
export class ExpressionTexts implements FormlyExtension {
  onPopulate(field: FormlyFieldConfig): void {
    const read = (text: string) => {
      const { evaluate } = new FieldExpression(text);
      return () => evaluate(variablesOf(field)) as never;
    };
    for (const expressions of [field.expressions, field.expressionProperties]) {
      for (const [target, expression] of Object.entries(expressions ?? {})) {
        if (typeof expression === 'string') {
          expressions![target] = read(expression);
        }
      }
    }
    if (typeof field.hideExpression === 'string') {
      field.hideExpression = read(field.hideExpression);
    }
  }
}
