import type { Prepared, PreparedField } from './prepare';

/** An option of a picker, or a choice of a list, as a site describes it. */
export interface OptionConfig {
  value: unknown;
  title?: string;
  label?: string;
  hide?: boolean;
  disabled?: boolean;
  expressions?: Partial<Record<'hide' | 'disabled' | 'title' | 'locked', Prepared>>;
}

export interface OptionGroupConfig {
  title?: string;
  options?: OptionConfig[];
}

export interface OptionGroup {
  readonly title: string;
  readonly options: readonly { value: unknown; title: string; disabled: boolean }[];
}

/** What the option's expression of that name says now. One that was never prepared says nothing. */
export function stateOf(option: OptionConfig, name: keyof NonNullable<OptionConfig['expressions']>, field: PreparedField): unknown {
  const expression = option.expressions?.[name];
  return typeof expression === 'function' ? expression(field) : undefined;
}

export function getTitleFromOptionConfig(option: OptionConfig | undefined, field: PreparedField): string {
  return String((option && (stateOf(option, 'title', field) ?? option.title ?? option.value)) ?? '');
}

/** Without the hidden options, and without the groups that have no others. */
export function getOptionGroups(field: PreparedField, groups: readonly OptionGroupConfig[] = []): OptionGroup[] {
  const holds = (option: OptionConfig, name: 'hide' | 'disabled') => !!(stateOf(option, name, field) ?? option[name]);
  return groups
    .map(({ title, options = [] }) => ({
      title: String(title ?? ''),
      options: options
        .filter(option => !holds(option, 'hide'))
        .map(option => ({ value: option.value, title: getTitleFromOptionConfig(option, field), disabled: holds(option, 'disabled') })),
    }))
    .filter(({ options }) => options.length > 0);
}

/** The titles of the chosen options, hidden ones too. */
export function getValueOfOptionGroup(field: PreparedField, groups: readonly OptionGroupConfig[] = [], value: unknown): string {
  const options = groups.flatMap(group => group.options ?? []);
  const titleOf = (chosen: unknown) =>
    getTitleFromOptionConfig(
      options.find(option => option.value === chosen),
      field,
    );
  return [value].flat().map(titleOf).join(', ');
}
