import type { FormlyFieldConfig } from '@ngx-formly/core';
import { isRecord, type JsonRecord } from '@shared/utils/records';

interface Place {
  readonly path: readonly string[];
  readonly isHidden: boolean;
}

/**
 * What a form would send: all that its model holds but the values of hidden fields. So it keeps what is disabled, what none of its fields
 * knows, and what was entered in a dialog.
 */
export function withoutHidden(fields: readonly FormlyFieldConfig[], model: JsonRecord): JsonRecord {
  const values = structuredClone(model);
  const places = placesOf(fields, model);
  const shown = new Set(places.filter(({ isHidden }) => !isHidden).map(({ path }) => JSON.stringify(path)));
  for (const { path } of places.filter(({ path }) => !shown.has(JSON.stringify(path)))) {
    const owner = at(values, path.slice(0, -1));
    if (isRecord(owner)) {
      delete owner[path.at(-1)!];
    }
  }
  return values;
}

/** Of each field with a value. Several may share one: only one of them is shown then. */
function placesOf(fields: readonly FormlyFieldConfig[], model: JsonRecord, owner: Place = { path: [], isHidden: false }): Place[] {
  return fields.flatMap(field => {
    const names = [field.key ?? []].flat().map(String);
    const isHidden = owner.isHidden || isHiddenField(field, at(model, owner.path));
    const place = { path: [...owner.path, ...names], isHidden };
    const inner = field.fieldGroup
      ? placesOf(field.fieldGroup, model, place)
      : // The fields of a dialog stand beside the one that opens it.
        placesOf(field.props?.['fields'] ?? [], model, { ...owner, isHidden });
    return names.length > 0 ? [place, ...inner] : inner;
  });
}

/** By its rule, not by what is drawn: the form may be gone, or not have this model yet. The fields of a dialog belong to none before it opens. */
function isHiddenField(field: FormlyFieldConfig, model: unknown): boolean {
  const rule = field.expressions?.['hide'];
  return !!(typeof rule === 'function' ? rule(copyWith(field, 'parent', copyWith(field.parent ?? {}, 'model', model))) : field.hide);
}

/** The form generator hides most members of its fields from a plain copy. */
function copyWith<T extends object>(record: T, name: keyof T, value: unknown): T {
  return Object.defineProperties({} as T, { ...Object.getOwnPropertyDescriptors(record), [name]: { value } });
}

function at(record: unknown, path: readonly string[]): unknown {
  return path.reduce<unknown>((inner, name) => (inner as JsonRecord | undefined)?.[name], record);
}
