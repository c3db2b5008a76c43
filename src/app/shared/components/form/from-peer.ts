import type { FormlyFieldConfig } from '@ngx-formly/core';
import { isRecord, type JsonRecord, recordsIn } from '@shared/utils/records';
import { toWebAddress } from '@shared/utils/web-address';
import { FieldExpression, plain } from './expression';
import { variablesOf } from './expression-texts';
import { FIELD_TYPES, FIELD_VALIDATORS, FIELD_WRAPPERS } from './names';
import { type Pattern, toPattern } from './pattern';
import { settling } from './settling';

/** Where in a form a field stands. */
interface Place {
  readonly depth: number;
  /** The keys that lead to the record with its value. */
  readonly path: readonly string[];
  /** What the fields before it have made of each path. */
  readonly shapes: Map<string, 'group' | 'list' | 'value'>;
}

/** What a site may say about a field as it likes: no markup, hooks, parsers or identifiers. */
const MEMBERS = ['defaultValue', 'hide', 'resetOnHide', 'initialModel'];
const CLASSES = ['className', 'fieldGroupClassName'];
/** Called or trusted by the form generator and the fields: for the client's own forms alone. */
const HOOKS = /^(safeHtml|click|keyup|keydown|keypress|focus|blur|change|wheel|on[A-Z].*)$/;
const PLAIN_ATTRIBUTE = /^(?!on|style$|src|href|pattern$)[a-z][\w-]*$/i;
/** The fields go through these props entry by entry. */
const LISTS = ['options', 'selectOptions', 'steps', 'defaultValueOptions', 'cases'];
/** These are checked when the form arrives. An expression could put anything there later, such as definitions out of the model. */
const CHECKED_PROPS = [...LISTS, 'fields', 'attributes', 'url'];
const SWITCHES = ['hide', 'required', 'disabled', 'readonly'];
/** The wrappers that leave the value to the fields inside them. */
const GROUP_WRAPPERS = ['form-field', 'panel', 'input-with-unit', 'formly-safe-input-wrapper'];
const NO_MATCH = toPattern('(?!)');

/** No form for people has more groups in groups. The records that describe one take up to three levels for each. */
const MAX_GROUPS = 8;
const MAX_LEVELS = 3 * MAX_GROUPS + 12;
/** A text that is made of itself doubles each time it is read. */
const MAX_TEXT = 10_000;

/**
 * Makes a form that a site describes safe to draw. Every definition that came over the wire passes here, after its validators were prepared;
 * what could run or change anything outside the form is left out. A field that the client can't draw says so and keeps its value.
 * Throws if an expression is unreadable: without its rules the whole form would mean something else.
 */
export function fromPeer(fields: readonly unknown[]): FormlyFieldConfig[] {
  return toFields(shallowEnough(fields), newForm(0));
}

/**
 * A copy that ends where nothing sensible is left, so that whoever walks through it comes to an end too. Its records keep what every
 * record can do, such as becoming a text.
 */
export function shallowEnough<T>(value: T, level = 0): T {
  if (typeof value !== 'object' || value === null) {
    return value;
  }
  const members = level < MAX_LEVELS ? Object.entries(pick(value)).map(([name, member]) => [name, shallowEnough(member, level + 1)]) : [];
  return Array.isArray(value) ? (members.map(([, member]) => member) as T) : Object.fromEntries(members);
}

/** Sites send them under either name. */
export function propsOf(field: object): JsonRecord {
  const { templateOptions, props } = field as JsonRecord;
  return recordsIn([templateOptions ?? props])[0] ?? {};
}

function newForm(depth: number): Place {
  return { depth, path: [], shapes: new Map() };
}

function toFields(sources: unknown, place: Place): FormlyFieldConfig[] {
  return recordsIn(sources).map(source => toField(source, place));
}

function toField(given: JsonRecord, place: Place): FormlyFieldConfig {
  const { depth } = place;
  const drawable = depth < MAX_GROUPS && isDrawable(given) ? given : standInFor(given, depth);
  const source = takeKey(drawable, place) ? drawable : noticeFor(given);
  const names = namesOf(source['key']);
  const props = toProps(propsOf(source), depth);
  const field: FormlyFieldConfig = {
    ...pick(source, (name, value) => MEMBERS.includes(name) || (CLASSES.includes(name) && typeof value === 'string')),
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
  if (isRecord(source['validation'])) {
    field.validation = source['validation'];
  }
  if (isRecord(source['validators'])) {
    field.validators = toValidators(source['validators']);
  }
  if (Array.isArray(source['fieldGroup'])) {
    field.fieldGroup = toFields(source['fieldGroup'], { ...place, depth: depth + 1, path: [...place.path, ...names] });
    if (field.wrappers?.includes('formly-safe-input-wrapper')) {
      // Its dialog needs definitions that no form has taken into use yet.
      props['fields'] = toFields(source['fieldGroup'], newForm(depth + 1));
    }
  }
  if (source['type'] === 'repeat' && isRecord(source['fieldArray'])) {
    field.fieldArray = toField(source['fieldArray'], newForm(depth + 1));
  }
  return field;
}

function isDrawable(source: JsonRecord): boolean {
  const { key, type, wrappers, fieldGroup } = source;
  // A type with a group is never drawn where a dialog shows the group.
  const isPlainGroup = () =>
    areAmong(wrappers, GROUP_WRAPPERS) && (type == null || [wrappers].flat().includes('formly-safe-input-wrapper'));
  return (
    hasSafeKey(key) &&
    (type == null || areAmong([type], FIELD_TYPES)) &&
    (type !== 'repeat' || (namesOf(key).length > 0 && !Array.isArray(fieldGroup))) &&
    areAmong(wrappers, FIELD_WRAPPERS) &&
    (!Array.isArray(fieldGroup) || isPlainGroup()) &&
    areAmong(namedChecksOf(source), FIELD_VALIDATORS) &&
    !!readPattern(propsOf(source)['pattern'] ?? '')
  );
}

/**
 * The same value under the same key, so that saving the form doesn't lose it. It is hidden, asked for and checked as the field would be.
 * The fields of a group can still be drawn, unless a check on them is unknown.
 */
function standInFor(source: JsonRecord, depth: number): JsonRecord {
  if (!hasSafeKey(source['key'])) {
    return noticeFor(source);
  }
  const { label, required, disabled } = propsOf(source);
  const [checks, group] = [namedChecksOf(source), source['fieldGroup']];
  const isCheckable = areAmong(checks, FIELD_VALIDATORS);
  const kept = {
    ...pick(source, name => /^(key|defaultValue|resetOnHide|hide.*|expression.*)$/.test(name)),
    validators: pick(source['validators'], name => name !== 'validation' || isCheckable),
  };
  if (depth >= MAX_GROUPS || !Array.isArray(group)) {
    return { ...kept, type: 'unsupported', props: pick({ label, required, disabled }, (_, value) => value != null) };
  }
  const withChecks = (field: JsonRecord) => ({ ...field, validators: { ...pick(field['validators']), validation: checks } });
  return { ...kept, fieldGroup: isCheckable ? group : recordsIn(group).map(withChecks) };
}

/** For a field that can't even hold a value. */
function noticeFor(source: JsonRecord): JsonRecord {
  return { type: 'unsupported', props: pick(propsOf(source), name => name === 'label') };
}

/** Several fields may share a key, but not as a value here and as a group or a list there. */
function takeKey(source: JsonRecord, { path, shapes }: Place): boolean {
  const shape = Array.isArray(source['fieldGroup']) ? 'group' : source['type'] === 'repeat' ? 'list' : 'value';
  const wanted = namesOf(source['key']).map(
    (_, index, names) => [JSON.stringify([...path, ...names.slice(0, index + 1)]), index < names.length - 1 ? 'group' : shape] as const,
  );
  const isFree = wanted.every(([at, own]) => (shapes.get(at) ?? own) === own);
  if (isFree) {
    wanted.forEach(([at, own]) => shapes.set(at, own));
  }
  return isFree;
}

function areAmong(names: unknown, known: readonly unknown[]): boolean {
  return !Array.isArray(names) || names.every(name => known.includes(name));
}

function namedChecksOf({ validators }: JsonRecord): unknown {
  return pick(validators)['validation'];
}

function namesOf(key: unknown): string[] {
  return [key]
    .flat()
    .filter(name => typeof name === 'number' || (typeof name === 'string' && name !== ''))
    .map(String);
}

function hasSafeKey(key: unknown): boolean {
  return !namesOf(key).some(isInherited);
}

function readPattern(pattern: unknown): Pattern | undefined {
  try {
    return typeof pattern === 'string' ? toPattern(pattern) : undefined;
  } catch {
    return undefined;
  }
}

function toProps({ fields, ...source }: JsonRecord, depth: number): JsonRecord {
  const props = tidy(pick(source, name => !HOOKS.test(name))) as JsonRecord;
  if ('attributes' in props) {
    props['attributes'] = pick(props['attributes'], name => PLAIN_ATTRIBUTE.test(name));
  }
  if (props['pattern']) {
    props['pattern'] = readPattern(props['pattern']);
  }
  if (fields !== undefined) {
    props['fields'] = toFields(fields, newForm(depth + 1));
  }
  if (typeof props['label'] !== 'string' || !props['label']) {
    // There is no text to look up.
    delete props['translate'];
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
    name === 'url' ? toFileAddress(member) : tidy(LISTS.includes(name) ? recordsIn(member) : member);
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, tidyMember(name, member)]));
}

/** A file may also lie beside the client, and a small picture in its own address. */
function toFileAddress(url: unknown): unknown {
  if (Array.isArray(url)) {
    return url.map(toFileAddress).filter(Boolean);
  }
  return toWebAddress(url, 'https://client') || /^data:image\//.test(String(url)) ? url : '';
}

/** Named ones, and those whose expression has been prepared. */
function toValidators({ validation, ...others }: JsonRecord): FormlyFieldConfig['validators'] {
  const prepared = Object.entries(pick(others, (_, validator) => isRecord(validator) && typeof validator['expression'] === 'function'));
  // The form generator would look a "name" up among the named ones.
  const isUsable = (name: string, value: unknown) => name !== 'name' && (name !== 'errorPath' || typeof value === 'string');
  return {
    ...Object.fromEntries(prepared.map(([name, validator]) => [name, pick(validator, isUsable)])),
    ...(Array.isArray(validation) && { validation }),
  };
}

/** An expression may hide the field, and set its switches, numbers and texts. */
function toExpressions(source: unknown): FormlyFieldConfig['expressions'] {
  const texts = Object.entries(pick(source, (target, text) => typeof text === 'string' && maySet(target)));
  return Object.fromEntries(
    texts.map(([target, text]) => {
      const { evaluate } = new FieldExpression(text as string);
      const run = (field: FormlyFieldConfig) => fitFor(target.split('.').at(-1)!, evaluate(variablesOf(field)));
      return [target, target === 'hide' ? settling(run) : run];
    }),
  );
}

function maySet(target: string): boolean {
  const [, prop] = /^(?:props|templateOptions)\.(\w+)$/.exec(target) ?? [];
  return prop ? !CHECKED_PROPS.includes(prop) && !HOOKS.test(prop) && !isInherited(prop) : target === 'hide' || target === 'className';
}

/** No list or record of the site's: an expression can get hold of the model, and of the form itself. */
function fitFor(name: string, value: unknown): unknown {
  if (name === 'pattern' && value) {
    return readPattern(value) ?? NO_MATCH;
  }
  const simple = SWITCHES.includes(name) ? !!value : plain(value);
  return typeof simple === 'string' ? simple.slice(0, MAX_TEXT) : simple;
}

/** Through these names a form would reach objects of the whole client, or take from a record what all rely on. */
function isInherited(name: string): boolean {
  return name === 'prototype' || name in Object.prototype;
}

function pick(record: unknown, isWanted: (name: string, value: unknown) => boolean = () => true): JsonRecord {
  return Object.fromEntries(Object.entries(record ?? {}).filter(([name, value]) => !isInherited(name) && isWanted(name, value)));
}
