import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';

/** Also watt hours to kilowatt hours. */
export function CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(series: readonly Value[]): (number | null)[];
export function CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(series: readonly Value[] | null | undefined): (number | null)[] | null;
export function CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(series: readonly Value[] | null | undefined): (number | null)[] | null {
  return series?.map(value => (value == null ? null : value / 1000)) ?? null;
}

/** What stands in for the datasets of a chart without data. */
export function createEmptyDataset(translate: Translate): { label: string; data: Value[]; hidden: boolean }[] {
  return [{ label: translate.instant('Edge.History.noData'), data: [], hidden: false }];
}

/** Split a signed series into the parts that a chart draws. Gaps stay gaps, except where the converter says otherwise. */
export const ValueConverter = {
  NEGATIVE_AS_ZERO: (value: Value) => (value == null ? null : Math.max(value, 0)),

  NON_NEGATIVE: (value: Value) => (value != null && value >= 0 ? value : null),

  /** A gap becomes 0 too. */
  NON_NULL_OR_NEGATIVE: (value: Value) => Math.max(value ?? 0, 0),

  POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE: (value: Value) => (value == null ? null : Math.max(-value, 0)),

  /** A gap becomes 0 too. */
  ONLY_NEGATIVE_AND_NEGATIVE_AS_POSITIVE: (value: Value) => Math.max(-(value ?? 0), 0),
};
