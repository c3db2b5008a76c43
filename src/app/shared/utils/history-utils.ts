import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';

/** Also watt hours to kilowatt hours. */
export function CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(series: readonly Value[] | null | undefined): (number | null)[] | null {
  return series?.map(value => (value == null ? null : value / 1000)) ?? null;
}

/** What a chart shows while it has nothing to show. */
export function createEmptyDataset(translate: Translate): { label: string; data: Value[]; hidden: boolean }[] {
  return [{ label: translate.instant('Edge.History.noData'), data: [], hidden: false }];
}

/** Split a signed series into the parts that a chart draws. Gaps stay gaps, unless it says otherwise. */
export const ValueConverter = {
  NEGATIVE_AS_ZERO: (value: Value) => (value == null ? null : Math.max(value, 0)),

  POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE: (value: Value) => (value == null ? null : Math.max(-value, 0)),

  /** Fills gaps with 0. */
  NON_NULL_OR_NEGATIVE: (value: Value) => Math.max(value ?? 0, 0),

  /** Fills gaps with 0. */
  ONLY_NEGATIVE_AND_NEGATIVE_AS_POSITIVE: (value: Value) => Math.max(-(value ?? 0), 0),
};
