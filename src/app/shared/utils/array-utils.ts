import type { Value } from '@shared/type/value';

export function findSmallestNumber(values: readonly unknown[]): number | null {
  return findExtreme(values, -1);
}

export function findBiggestNumber(values: readonly unknown[]): number | null {
  return findExtreme(values, 1);
}

/** A year of quarter hours passes through here a dozen times, before the code is compiled: no copy, no iterator, no call for each value. */
function findExtreme(values: readonly unknown[], sign: 1 | -1): number | null {
  let most = -Infinity;
  for (let index = 0; index < values.length; index++) {
    const value = values[index];
    if (typeof value === 'number' && sign * value > most && Number.isFinite(value)) {
      most = sign * value;
    }
  }
  return most === -Infinity ? null : sign * most;
}

/** Sorts the list itself, "a" beside "A". Elements without a text come last. */
export function sortedAlphabetically<T>(list: T[], getText: (element: T) => string | null | undefined): T[] {
  const { compare } = new Intl.Collator(undefined, { sensitivity: 'accent' });
  return list.sort((a, b) => {
    const [textA, textB] = [getText(a), getText(b)];
    return textA && textB ? compare(textA, textB) : Number(!textA) - Number(!textB);
  });
}

/** 0, 1, 2, ... */
export function getArrayOfLength(length: number): number[] {
  return Array.from({ length }, (_, index) => index);
}

/** The list without its gaps. */
export function sanitize<T>(list: readonly T[]): NonNullable<T>[] {
  return list.filter(element => element != null);
}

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
