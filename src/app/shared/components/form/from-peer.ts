import type { FormlyFieldConfig } from '@ngx-formly/core';
import { FieldExpression } from './expression';
import { FIELD_TYPES, FIELD_VALIDATORS, FIELD_WRAPPERS } from './names';

type JsonRecord = Record<string, unknown>;

/** What a site may say about a field: no markup, hooks, parsers or identifiers. */
const MEMBERS = ['defaultValue', 'className', 'fieldGroupClassName', 'hide', 'resetOnHide', 'validation', 'initialModel'];
/** Through these names a form would reach objects of the whole client. */
const INHERITED = ['__proto__', 'constructor', 'prototype'];
/** Called or trusted by the form generator and the fields: for the client's own forms alone. */
const HOOKS = /^(safeHtml|click|keyup|keydown|keypress|focus|blur|change|wheel|on[A-Z].*)$/;
const ACTIVE_ATTRIBUTES = /^(on|style$|src|href)/i;

/**
 * Makes a form that a site describes safe to draw. Every definition that came over the wire passes here, after its validators were prepared;
 * what could run or change anything outside the form is left out. Throws if the client can't draw the form as it is meant.
 */
export function fromPeer(fields: readonly unknown[]): FormlyFieldConfig[] {
  return fields.filter(isRecord).map(toField);
}

function toField(source: JsonRecord): FormlyFieldConfig {
  const names = namesOf(source['key']);
  const props = toProps(source['templateOptions'] ?? source['props']);
  const field: FormlyFieldConfig = {
    ...pick(source, name => MEMBERS.includes(name)),
    props,
    expressions: toExpressions({
      hide: source['hideExpression'],
      ...(source['expressionProperties'] as object),
      ...(source['expressions'] as object),
    }),
  };
  if (names.length > 0) {
    // As a list: in a text, a dot would lead into a deeper record.
    field.key = names;
  }
  if (source['type'] != null) {
    field.type = registered(source['type'], FIELD_TYPES);
  }
  if (Array.isArray(source['wrappers'])) {
    field.wrappers = source['wrappers'].map(name => registered(name, FIELD_WRAPPERS));
  }
  if (isRecord(source['validators'])) {
    field.validators = toValidators(source['validators']);
  }
  if (Array.isArray(source['fieldGroup'])) {
    field.fieldGroup = fromPeer(source['fieldGroup']);
  }
  if (isRecord(source['fieldArray'])) {
    field.fieldArray = toField(source['fieldArray']);
  }
  return field;
}

function namesOf(key: unknown): string[] {
  const names = (Array.isArray(key) ? key : [key]).filter(name => name != null && name !== '').map(String);
  const refused = names.find(name => INHERITED.includes(name));
  if (refused) {
    throw new Error(`A field can't be called ${refused}.`);
  }
  return names;
}

function toProps(source: unknown): JsonRecord {
  const props = withWebAddresses(pick(source, name => !HOOKS.test(name))) as JsonRecord;
  if ('attributes' in props) {
    props['attributes'] = pick(props['attributes'], name => !ACTIVE_ATTRIBUTES.test(name));
  }
  if (Array.isArray(props['fields'])) {
    props['fields'] = fromPeer(props['fields']);
  }
  return props;
}

/** Pictures and documents lie in the web or in the client itself, wherever in the props they are named. */
function withWebAddresses(value: unknown): unknown {
  if (Array.isArray(value)) {
    return value.map(withWebAddresses);
  }
  if (!isRecord(value) || Object.getPrototypeOf(value) !== Object.prototype) {
    return value;
  }
  const entries = Object.entries(pick(value, () => true));
  return Object.fromEntries(entries.map(([name, member]) => [name, name === 'url' ? toWebAddress(member) : withWebAddresses(member)]));
}

function toWebAddress(url: unknown): unknown {
  if (Array.isArray(url)) {
    return url.map(toWebAddress).filter(Boolean);
  }
  const { protocol } = URL.parse(String(url), 'https://client') ?? {};
  return protocol === 'https:' || protocol === 'http:' || /^data:image\//.test(String(url)) ? url : '';
}

/** Named ones, and those whose expression has been prepared. */
function toValidators({ validation, ...others }: JsonRecord): FormlyFieldConfig['validators'] {
  return {
    ...pick(others, (_, validator) => isRecord(validator) && typeof validator['expression'] === 'function'),
    ...(Array.isArray(validation) && { validation: validation.map(name => registered(name, FIELD_VALIDATORS)) }),
  };
}

/** An expression may hide the field, and set what a site may set itself. */
function toExpressions(source: unknown): Record<string, string> {
  const expressions = pick(source, (target, text) => typeof text === 'string' && maySet(target)) as Record<string, string>;
  // The form generator would complain about an unreadable one later, in the middle of drawing the page.
  Object.values(expressions).forEach(text => new FieldExpression(text));
  return expressions;
}

function maySet(target: string): boolean {
  const [, prop] = /^(?:props|templateOptions)\.(\w+)$/.exec(target) ?? [];
  return prop ? prop !== 'attributes' && !HOOKS.test(prop) && !INHERITED.includes(prop) : target === 'hide' || target === 'className';
}

function registered<T extends string>(name: unknown, names: readonly T[]): T {
  if (!names.includes(name as T)) {
    throw new Error(`This form needs "${name}", which is unknown here.`);
  }
  return name as T;
}

function pick(record: unknown, isWanted: (name: string, value: unknown) => boolean): JsonRecord {
  return Object.fromEntries(Object.entries(record ?? {}).filter(([name, value]) => !INHERITED.includes(name) && isWanted(name, value)));
}

function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
