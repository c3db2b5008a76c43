import type { Value } from '../type/value';

/** Whether each word of a search stands in at least one of the texts. */
export function matchAll(words: readonly string[], texts: readonly string[]): boolean {
  return words.every(word => texts.some(text => text.includes(word)));
}

/** Whether the answer to a chart's query holds no single value. */
export function isDataEmpty(response: {
  readonly result: { readonly data: Readonly<Record<string, readonly Value[] | null | undefined>> };
}): boolean {
  return Object.values(response.result.data).every(series => series == null || series.every(value => value == null));
}
