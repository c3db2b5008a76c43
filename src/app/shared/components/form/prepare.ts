import type { AbstractControl } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { type JsonRecord, recordsIn } from '@shared/utils/records';
import { FieldExpression } from './expression';
import { variablesOf } from './expression-texts';
import { fromPeer, propsOf, shallowEnough } from './from-peer';

/** A field that knows the values with which its form was opened. */
export type PreparedField = FormlyFieldConfig & { initialModel?: unknown };

/** What an expression text has become. */
export type Prepared = (field: PreparedField, control?: AbstractControl) => unknown;

/** A field that names wrappers loses those of its type. These draw no frame of their own. */
const FRAMELESS = ['formly-wrapper-default-of-cases', 'formly-safe-input-wrapper', 'input-with-unit'];
const VALUE_PREFIXES = ['model.', 'initialModel.', 'control.value.'];

/** The fields of an app's form, ready to be drawn; each call makes new ones. Throws if an expression is unreadable. */
export function prepareFields(definitions: readonly unknown[]): PreparedField[] {
  const rootFields = recordsIn(shallowEnough(definitions));
  eachField(rootFields).forEach(field => prepareField(rootFields, field));
  return fromPeer(rootFields);
}

/** Tells each field with which values its form is opened. */
export function setInitialModel(fields: PreparedField[], model: object): PreparedField[] {
  eachField(fields).forEach(field => (field.initialModel = structuredClone(model)));
  return fields;
}

/** The fields of a form with all those in their groups and dialogs. */
export function eachField<T extends object>(fields: readonly T[]): T[] {
  return recordsIn(fields).flatMap(field => [
    field,
    ...eachField([...recordsIn(field['fieldGroup']), ...recordsIn(propsOf(field)['fields'])]),
  ]) as T[];
}

/** Groups without a key are no step of the path. Dialogs aren't searched. */
export function findField<T extends object>(fields: readonly T[] | undefined, path: readonly string[]): T | undefined {
  for (const field of path.length > 0 ? recordsIn(fields) : []) {
    const key = [field['key'] ?? []].flat().join('.');
    const rest = key ? path.slice(1) : path;
    const found = key && key !== path[0] ? undefined : rest.length === 0 ? field : findField(recordsIn(field['fieldGroup']), rest);
    if (found) {
      return found as T;
    }
  }
  return undefined;
}

/** The names that lead from the whole record to what this field holds. */
export function pathOf(field: FormlyFieldConfig | undefined): string[] {
  return field ? [...pathOf(field.parent), ...[field.key ?? []].flat().map(String)] : [];
}

/** Number inputs hold texts, and "10" comes before "9". So a plus goes before each mention of one. */
export function convertStringExpressions(rootFields: readonly object[], text: string): string {
  return VALUE_PREFIXES.reduce((converted, prefix) => convertStringExpression(rootFields, converted, prefix), text);
}

/** For the mentions that begin with this prefix. */
export function convertStringExpression(rootFields: readonly object[], text: string, prefix: string): string {
  const [start, ...pieces] = text.split(prefix);
  const mentions = pieces.map(piece => {
    const path = piece.split(/[ )]/)[0].split('.');
    const field = findField(
      rootFields,
      path.map(name => name.replace('(', '')),
    );
    return `${field && propsOf(field)['type'] === 'number' ? '+' : ''}${prefix}${piece}`;
  });
  return start + mentions.join('');
}

function prepareField(rootFields: JsonRecord[], field: JsonRecord): void {
  const { type, wrappers, validators } = field;
  if (type === 'checkbox' && !('defaultValue' in field)) {
    field['defaultValue'] = false;
  }
  if (Array.isArray(wrappers) && wrappers.some(name => FRAMELESS.includes(name)) && !wrappers.includes('form-field')) {
    wrappers.push('form-field');
  }
  for (const validator of recordsIn(Object.values(validators ?? {}))) {
    const expression = prepare(rootFields, validator['expressionString']);
    const message = prepare(rootFields, validator['messageString']);
    validator['expression'] = expression && ((control: AbstractControl, checked: PreparedField) => !!expression(checked, control));
    validator['message'] = message ? (_: unknown, checked: PreparedField) => message(checked) : validator['message'];
  }
  convertFormlyOptionGroupPicker(rootFields, field);
  convertFormlyReorderArray(rootFields, field);
}

function convertFormlyOptionGroupPicker(rootFields: JsonRecord[], field: JsonRecord): void {
  const groups = field['type'] === 'formly-option-group-picker' ? recordsIn(propsOf(field)['options']) : [];
  groups.flatMap(group => recordsIn(group['options'])).forEach(option => prepareExpressions(rootFields, option));
}

function convertFormlyReorderArray(rootFields: JsonRecord[], field: JsonRecord): void {
  const choices = field['type'] === 'reorder-array' ? recordsIn(propsOf(field)['selectOptions']) : [];
  choices.forEach(choice => prepareExpressions(rootFields, choice));
}

/** "disabledString" tells by a text what "disabled" shall be. */
function prepareExpressions(rootFields: JsonRecord[], choice: JsonRecord): void {
  const texts = Object.entries(choice['expressions'] ?? {}).filter(([name]) => name.endsWith('String'));
  choice['expressions'] = Object.fromEntries(texts.map(([name, text]) => [name.split('String')[0], prepare(rootFields, text)]));
}

function prepare(rootFields: JsonRecord[], text: unknown): Prepared | undefined {
  if (typeof text !== 'string' || !text) {
    return undefined;
  }
  const { evaluate } = new FieldExpression(convertStringExpressions(rootFields, text));
  return (field, control = field.formControl) =>
    evaluate({ ...variablesOf(field), control: { value: control?.value }, initialModel: field.initialModel });
}
