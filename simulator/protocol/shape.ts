import { isObject, type Json } from '../json.ts';

/** What a record must look like: names with "?" may be missing, names that are not listed are refused. */
export type Shape = 'text' | 'number' | 'flag' | 'record' | 'any' | [Shape] | { [name: string]: Shape };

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
  if (Array.isArray(shape)) {
    return Array.isArray(value)
      ? (value.map((entry, index) => faultOf(entry, shape[0], `${path}[${index}]`)).find(fault => fault !== null) ?? null)
      : `${path} must be a list`;
  }
  if (!isObject(value)) {
    return `${path} must be a record`;
  }
  const unknown = Object.keys(value).find(name => !(name in shape) && !(`${name}?` in shape));
  if (unknown !== undefined) {
    return `${path}.${unknown} is unknown`;
  }
  for (const [name, member] of Object.entries(shape)) {
    const isOptional = name.endsWith('?');
    const key = isOptional ? name.slice(0, -1) : name;
    const fault = isOptional && value[key] === undefined ? null : faultOf(value[key], member, `${path}.${key}`);
    if (fault) {
      return fault;
    }
  }
  return null;
}
