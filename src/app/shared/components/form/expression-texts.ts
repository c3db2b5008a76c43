import type { FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';
import { FieldExpression } from './expression';

/**
 * The form generator would run expression texts as code. So they are read before it sees them: in every field of every form, at any depth,
 * whoever wrote them.
 */
export class ExpressionTexts implements FormlyExtension {
  onPopulate(field: FormlyFieldConfig): void {
    const read = (text: string) => {
      const { evaluate } = new FieldExpression(text);
      return () => evaluate({ model: field.model, formState: field.options?.formState, field }) as never;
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
