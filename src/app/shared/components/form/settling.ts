import type { FormlyFieldConfig } from '@ngx-formly/core';

type Rule = (field: FormlyFieldConfig) => unknown;

/** The form generator asks all rules again until none changes anything. After 100 rounds it gives up, and with it the whole form. */
const MAX_ROUNDS = 40;

/**
 * A rule that hides its field. With the field goes its value, which may be the very reason why it is hidden: then it would come and go
 * for ever. So a field that doesn't settle stays hidden with its value, and all others follow their rules.
 */
export function settling(isHidden: Rule): Rule {
  const rounds = new WeakMap<FormlyFieldConfig, number>();
  return field => {
    const round = (rounds.get(field) ?? 0) + 1;
    rounds.set(field, round);
    if (round === 1) {
      // All rounds that follow one change run without a pause.
      queueMicrotask(() => rounds.delete(field));
    }
    const hides = isHidden(field);
    if (hides && !field.hide && round > MAX_ROUNDS) {
      keepValue(field);
    }
    return hides;
  };
}

function keepValue(field: FormlyFieldConfig): void {
  field.resetOnHide = false;
  field.fieldGroup?.forEach(keepValue);
}
