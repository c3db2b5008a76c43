export interface DefaultValueCase {
  case: unknown;
  defaultValue: unknown;
}

/** Another field of the same form, and what this one becomes for its values. */
export interface DefaultValueOption {
  field: string;
  cases?: DefaultValueCase[];
}

/** What decides after `changed` has got a new value: its own fitting case, else that of the first field that holds a fitting value. */
export function findCase(
  options: readonly DefaultValueOption[],
  changed: DefaultValueOption,
  valueOf: (field: string) => unknown,
): DefaultValueCase | undefined {
  const others = options.filter(({ field }) => valueOf(field));
  return [changed, ...others].map(option => caseOf(option, valueOf(option.field))).find(Boolean);
}

/** Sites write numbers as numbers or as texts. */
export function caseOf({ cases = [] }: DefaultValueOption, value: unknown): DefaultValueCase | undefined {
  return cases.find(({ case: expected }) => expected == value);
}
