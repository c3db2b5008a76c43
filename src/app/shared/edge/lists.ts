import type { EdgeComponent } from './edge-config';

/** A site tells a list as such, as a text with its JSON or, where it has a single entry, as that alone. An empty text is an empty list. */
export function readList(value: unknown): readonly unknown[] {
  if (Array.isArray(value)) {
    return value;
  }
  if (value == null || value === '') {
    return [];
  }
  return (typeof value === 'string' && value.startsWith('[') && fromJson(value)) || [value];
}

/** The ids or addresses that a property of a component lists. */
export function listIn(component: Pick<EdgeComponent, 'properties'> | undefined, property: string): string[] {
  return readList(component?.properties[property]).filter(entry => typeof entry === 'string' && entry !== '') as string[];
}

function fromJson(text: string): unknown[] | null {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
