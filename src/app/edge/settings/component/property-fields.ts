import type { FormlyFieldConfig } from '@ngx-formly/core';
import { fromPeer } from '@shared/components/form/from-peer';
import type { FactoryProperty } from '@shared/edge/edge-config';
import { readList } from '@shared/edge/lists';
import { deepCopy } from '@shared/utils/deep-copy';

/** The form for a component's properties. */
export interface PropertyFields {
  readonly fields: FormlyFieldConfig[];
  readonly model: Record<string, unknown>;
  /** By the keys of their fields, in their order. No rule leads back from a key to an id: "a.b" and "a_b" are both in use. */
  readonly properties: ReadonlyMap<string, FactoryProperty>;
}

interface Entry {
  readonly property: FactoryProperty;
  readonly value: unknown;
  readonly isRequired: boolean;
}

/** For a new component: the defaults, and an id that is free. */
export function fieldsToCreate(properties: readonly FactoryProperty[], componentIds: readonly string[]): PropertyFields {
  return toFields(
    properties.map(property => {
      const value = isList(property) ? readList(property.defaultValue) : property.defaultValue;
      const isId = property.id === 'id' && typeof value === 'string' && !isList(property);
      return { property, value: isId ? proposeId(value, componentIds) : value, isRequired: value === null };
    }),
  );
}

/** For a component that exists. Its id can't be changed. */
export function fieldsToUpdate(properties: readonly FactoryProperty[], values: Readonly<Record<string, unknown>>): PropertyFields {
  return toFields(
    properties
      .filter(({ id }) => id !== 'id')
      .map(property => {
        const value = values[property.id];
        return { property, value: value != null && isList(property) ? readList(value) : value, isRequired: property.isRequired };
      }),
  );
}

/** One above the highest number in use. Gaps stay: the history of a former component lies under its id. */
export function proposeId(defaultId: string, componentIds: readonly string[]): string {
  const split = (id: string) => /^(.*?)(\d+)$/.exec(id)?.slice(1) ?? [];
  const [prefix, least] = split(defaultId);
  if (least === undefined) {
    return defaultId;
  }
  const next = componentIds.map(split).flatMap(([other, number]) => (other === prefix ? [Number(number) + 1] : []));
  return prefix + Math.max(Number(least), ...next);
}

function toFields(entries: readonly Entry[]): PropertyFields {
  const properties = new Map<string, FactoryProperty>();
  const values: [string, unknown][] = [];
  const definitions = entries.map(entry => {
    // The expressions of a schema know the other fields by this name.
    let key = entry.property.id.replace('.', '_');
    while (properties.has(key)) {
      key += '_';
    }
    properties.set(key, entry.property);
    if (entry.value != null) {
      values.push([key, toModelValue(entry)]);
    }
    return { ...toDefinition(entry), key };
  });
  return { fields: fromPeer(definitions), model: Object.fromEntries(values), properties };
}

function toDefinition({ property, value, isRequired }: Entry): object {
  const { name: label, description, schema } = property;
  const field = { type: 'input', templateOptions: { label, description, required: isRequired } };
  if (holdsRecords(value)) {
    return { ...field, type: 'textarea' };
  }
  const rows = isList(property) && { fieldArray: { type: 'input', templateOptions: { attributes: { 'aria-label': label } } } };
  return deepCopy(schema ?? {}, { ...field, ...rows });
}

function toModelValue({ value }: Entry): unknown {
  // The copy is for the form, which edits in place.
  return holdsRecords(value) ? JSON.stringify(value) : deepCopy(value);
}

function isList({ schema }: FactoryProperty): boolean {
  return schema?.['type'] === 'repeat';
}

/** No field can show these, but their JSON text. */
function holdsRecords(value: unknown): boolean {
  return Array.isArray(value) ? value.length > 0 && value.every(element => typeof element === 'object') : value instanceof Object;
}
