import type { FormlyFieldConfig } from '@ngx-formly/core';
import { FieldExpression } from './expression';
import { FIELD_TYPES, FIELD_VALIDATORS, FIELD_WRAPPERS } from './names';

export type JsonRecord = Record<string, unknown>;

/** What a site may say about a field: no markup, hooks, parsers or identifiers. */
const MEMBERS = ['defaultValue', 'className', 'fieldGroupClassName', 'hide', 'resetOnHide', 'validation', 'initialModel'];
/** Through these names a form would reach objects of the whole client. */
const INHERITED = ['__proto__', 'constructor', 'prototype'];
/** Called or trusted by the form generator and the fields: for the client's own forms alone. */
const HOOKS = /^(safeHtml|click|keyup|keydown|keypress|focus|blur|change|wheel|on[A-Z].*)$/;
const PLAIN_ATTRIBUTE = /^(?!on|style$|src|href)[a-z][\w-]*$/i;
/** The fields go through these props entry by entry. */
const LISTS = ['options', 'selectOptions', 'steps', 'defaultValueOptions', 'cases'];

/** No form for people has more groups in groups. The records that describe one take up to three levels for each. */
const MAX_GROUPS = 8;
const MAX_LEVELS = 3 * MAX_GROUPS + 12;

/**
 * Makes a form that a site describes safe to draw. Every definition that came over the wire passes here, after its validators were prepared;
 * what could run or change anything outside the form is left out. A field that the client can't draw says so and keeps its value.
 * Throws if an expression is unreadable: without its rules the whole form would mean something else.
 */
export function fromPeer(fields: readonly unknown[]): FormlyFieldConfig[] {
  return toFields(shallowEnough(fields), 0);
}

/** A copy that ends where nothing sensible is left, so that whoever walks through it comes to an end too. */
export function shallowEnough<T>(value: T, level = 0): T {
  if (typeof value !== 'object' || value === null) {
    return value;
  }
  const members = level < MAX_LEVELS ? Object.entries(value).map(([name, member]) => [name, shallowEnough(member, level + 1)]) : [];
  return Array.isArray(value) ? (members.map(([, member]) => member) as T) : Object.fromEntries(members);
}

/** The records of what should be a list of records. */
export function recordsIn(list: unknown): JsonRecord[] {
  return Array.isArray(list) ? list.filter(isRecord) : [];
}

function toFields(sources: unknown, depth: number): FormlyFieldConfig[] {
  return recordsIn(sources).map(source => toField(source, depth));
}

function toField(given: JsonRecord, depth: number): FormlyFieldConfig {
  const source = depth < MAX_GROUPS && isDrawable(given) ? given : standInFor(given, depth);
  const names = namesOf(source['key']);
  const props = toProps(source['templateOptions'] ?? source['props'], depth);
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
    field.type = source['type'] as string;
  }
  if (Array.isArray(source['wrappers'])) {
    field.wrappers = [...source['wrappers']];
  }
  if (isRecord(source['validators'])) {
    field.validators = toValidators(source['validators']);
  }
  if (Array.isArray(source['fieldGroup'])) {
    field.fieldGroup = toFields(source['fieldGroup'], depth + 1);
    if (field.wrappers?.includes('formly-safe-input-wrapper')) {
      // Its dialog needs definitions that no form has taken into use yet.
      props['fields'] = toFields(source['fieldGroup'], depth + 1);
    }
  }
  if (isRecord(source['fieldArray'])) {
    field.fieldArray = toField(source['fieldArray'], depth + 1);
  }
  return field;
}

function isDrawable({ key, type, wrappers, validators, templateOptions, props }: JsonRecord): boolean {
  const areAmong = (names: unknown, known: readonly unknown[]) => !Array.isArray(names) || names.every(name => known.includes(name));
  return (
    hasSafeKey(key) &&
    (type == null || areAmong([type], FIELD_TYPES)) &&
    areAmong(wrappers, FIELD_WRAPPERS) &&
    areAmong(pick(validators, () => true)['validation'], FIELD_VALIDATORS) &&
    isPattern(pick(templateOptions ?? props, () => true)['pattern'])
  );
}

/** The same value under the same key, so that saving the form doesn't lose it. The fields of a group can still be drawn. */
function standInFor(source: JsonRecord, depth: number): JsonRecord {
  const { label } = pick(source['templateOptions'] ?? source['props'], (_, value) => typeof value === 'string');
  const kept = hasSafeKey(source['key']) ? pick(source, name => /^(key|defaultValue|hide.*)$/.test(name)) : null;
  return kept && depth < MAX_GROUPS && Array.isArray(source['fieldGroup'])
    ? { ...kept, fieldGroup: source['fieldGroup'] }
    : { ...kept, type: 'unsupported', props: { label } };
}

function namesOf(key: unknown): string[] {
  return [key]
    .flat()
    .filter(name => typeof name === 'number' || (typeof name === 'string' && name !== ''))
    .map(String);
}

function hasSafeKey(key: unknown): boolean {
  return !namesOf(key).some(name => INHERITED.includes(name));
}

function isPattern(pattern: unknown): boolean {
  try {
    return !!new RegExp(String(pattern ?? ''));
  } catch {
    return false;
  }
}

function toProps(source: unknown, depth: number): JsonRecord {
  const props = tidy(pick(source, name => !HOOKS.test(name))) as JsonRecord;
  if ('attributes' in props) {
    props['attributes'] = pick(props['attributes'], name => PLAIN_ATTRIBUTE.test(name));
  }
  if ('fields' in props) {
    props['fields'] = toFields(props['fields'], depth + 1);
  }
  return props;
}

/** Wherever in the props they stand: lists are lists, and pictures and documents lie in the web or in the client itself. */
function tidy(value: unknown): unknown {
  if (Array.isArray(value)) {
    return value.map(tidy);
  }
  if (!isRecord(value)) {
    return value;
  }
  const tidyMember = (name: string, member: unknown) =>
    name === 'url' ? toWebAddress(member) : tidy(LISTS.includes(name) ? recordsIn(member) : member);
  // A record that can't be turned into a text would stop whoever shows it.
  const members = Object.entries(pick(value, name => name !== 'toString'));
  return Object.fromEntries(members.map(([name, member]) => [name, tidyMember(name, member)]));
}

function toWebAddress(url: unknown): unknown {
  if (Array.isArray(url)) {
    return url.map(toWebAddress).filter(Boolean);
  }
  const { protocol } = (typeof url === 'string' && URL.parse(url, 'https://client')) || {};
  return protocol === 'https:' || protocol === 'http:' || (protocol && /^data:image\//.test(url as string)) ? url : '';
}

/** Named ones, and those whose expression has been prepared. */
function toValidators({ validation, ...others }: JsonRecord): FormlyFieldConfig['validators'] {
  return {
    ...pick(others, (_, validator) => isRecord(validator) && typeof validator['expression'] === 'function'),
    ...(Array.isArray(validation) && { validation }),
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

function pick(record: unknown, isWanted: (name: string, value: unknown) => boolean): JsonRecord {
  return Object.fromEntries(Object.entries(record ?? {}).filter(([name, value]) => !INHERITED.includes(name) && isWanted(name, value)));
}

function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
