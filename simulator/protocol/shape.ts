/*
 * Checks JSON values against small declarative shapes, at run time through faultOf and at compile
 * time through Shaped. The check descends through records and lists and hands a path down, so that
 * the answer names the spot, such as "params.edges[0] must be a text". One fault is reported even
 * if there are more.
 */
import { isObject, type Json, type JsonObject } from '../json.ts';

/** What a record must look like: names with "?" may be missing, names that are not listed are refused. */
export type Shape = 'text' | 'number' | 'flag' | 'record' | 'any' | readonly [Shape] | { readonly [name: string]: Shape };

/** The type of a value that has a shape. */
export type Shaped<S> = S extends 'text'
  ? string
  : S extends 'number'
    ? number
    : S extends 'flag'
      ? boolean
      : S extends 'record'
        ? JsonObject
        : S extends 'any'
          ? Json
          : S extends readonly [infer Entry]
            ? Shaped<Entry>[]
            : { -readonly [Name in keyof S as Name extends `${string}?` ? never : Name]: Shaped<S[Name]> } & {
                /**
                 * The mark is cut off the name here: { 'size?': 'number' } becomes size?: number.
                 */
                -readonly [Name in keyof S as Name extends `${infer Optional}?` ? Optional : never]?: Shaped<S[Name]>;
              };

/** What is wrong with a value, or null. */
export function faultOf(value: Json | undefined, shape: Shape, path = 'params'): string | null {
  if (typeof shape === 'string') {
    const fits = {
      text: typeof value === 'string',
      number: typeof value === 'number',
      flag: typeof value === 'boolean',
      record: isObject(value),
      any: value !== undefined,
    }[shape];
    return fits ? null : `${path} must be a ${shape}`;
  }
  if (isList(shape)) {
    return Array.isArray(value)
      ? (value.map((entry, index) => faultOf(entry, shape[0], `${path}[${index}]`)).find(fault => fault !== null) ?? null)
      : `${path} must be a list`;
  }
  if (!isObject(value)) {
    return `${path} must be a record`;
  }
  // Surplus names are looked for before missing ones, so a misspelt required name is reported as
  // unknown and not as missing.
  const unknown = Object.keys(value).find(name => !(name in shape) && !(`${name}?` in shape));
  if (unknown !== undefined) {
    return `${path}.${unknown} is unknown`;
  }
  for (const [name, member] of Object.entries(shape)) {
    const isOptional = name.endsWith('?');
    const key = isOptional ? name.slice(0, -1) : name;
    // Absent is not the same as null: a null under an optional name still goes through the check,
    // and 'text' refuses it. A required name that is missing arrives as undefined, which even
    // 'any' refuses.
    const fault = isOptional && value[key] === undefined ? null : faultOf(value[key], member, `${path}.${key}`);
    if (fault) {
      return fault;
    }
  }
  return null;
}

function isList(shape: object): shape is readonly [Shape] {
  return Array.isArray(shape);
}
