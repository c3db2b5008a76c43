import type { Value } from '@shared/type/value';
import { addSafely, getRandomInteger } from './arithmetic';

/** The same elements in the same order. */
export function equalsCheck<T>(a: readonly T[], b: readonly T[]): boolean {
  return a.length === b.length && a.every((element, index) => element === b[index]);
}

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

/** Adds up the lists place by place. What is absent everywhere stays absent. */
export function summarizeValuesByIndex(lists: Readonly<Record<string, readonly Value[]>>): (number | null)[] {
  const all = Object.values(lists);
  const length = Math.max(0, ...all.map(list => list.length));
  return getArrayOfLength(length).map(index => all.reduce<number | null>((sum, list) => addSafely(sum, list[index]), null));
}

/** Sorts the list itself, "a" beside "A". Elements without a text come last. */
export function sortedAlphabetically<T>(list: T[], getText: (element: T) => string | null | undefined): T[] {
  const { compare } = new Intl.Collator(undefined, { sensitivity: 'accent' });
  return list.sort((a, b) => {
    const [textA, textB] = [getText(a), getText(b)];
    return textA && textB ? compare(textA, textB) : Number(!textA) - Number(!textB);
  });
}

/** Whether the first list holds any of the others. */
export function containsStrings(list: readonly (string | null | undefined)[], others: readonly string[]): boolean {
  return others.some(other => list.includes(other));
}

/** Whether the first list holds all of the others. */
export function containsAllStrings(list: readonly (string | null | undefined)[], others: readonly string[]): boolean {
  return others.every(other => list.includes(other));
}

/** 0, 1, 2, ... */
export function getArrayOfLength(length: number): number[] {
  return Array.from({ length }, (_, index) => index);
}

/** The list without its gaps. */
export function sanitize<T>(list: readonly T[]): NonNullable<T>[] {
  return list.filter(element => element != null);
}

export function isLastElement<T>(element: T, list: readonly T[]): boolean {
  return element === list.at(-1);
}

/** Whether both hold the same elements, in whatever order and however often. Nobody knows while one of them is missing. */
export function compareArraysSafely<T>(a: readonly T[] | null | undefined, b: readonly T[] | null | undefined): boolean | null {
  return a == null || b == null ? null : a.every(element => b.includes(element)) && b.every(element => a.includes(element));
}

/** Mixes the list itself. */
export function shuffleArray<T>(list: T[]): T[] {
  for (let end = list.length; end > 1; end--) {
    const drawn = getRandomInteger(0, end);
    [list[end - 1], list[drawn]] = [list[drawn], list[end - 1]];
  }
  return list;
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
