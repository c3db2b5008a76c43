import type { Value } from '@shared/type/value';

/** Also watt hours to kilowatt hours. */
export function CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(series: readonly Value[]): (number | null)[] {
  return series.map(value => (value == null ? null : value / 1000));
}

/** Split a signed series into the parts that a chart draws. Gaps stay gaps. */
export const ValueConverter = {
  NEGATIVE_AS_ZERO: (value: Value) => (value == null ? null : Math.max(value, 0)),

  POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE: (value: Value) => (value == null ? null : Math.max(-value, 0)),
};
