import { matchAll } from '@shared/utils/array-utils';

/** Those of which each word of the query stands in one of their texts, in whatever case. */
export function search<T>(entries: readonly T[], query: string, textsOf: (entry: T) => string[]): T[] {
  const words = query.toLowerCase().split(' ');
  return entries.filter(entry =>
    matchAll(
      words,
      textsOf(entry).map(text => text?.toLowerCase() ?? ''),
    ),
  );
}
