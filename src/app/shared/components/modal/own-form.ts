import { Validators } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import { Role } from '@shared/type/role';
import { type ControlRule, type ControlRules, createFormGroup, SettingsForm, type Values } from './settings-form';

/** What must hold between valid values, changed or not, and the key of the text that says so. */
export interface Relation {
  readonly holds: (values: Values) => boolean;
  readonly message: string;
  /** Checked only if one of these was changed: what is stored may be older than the check. */
  readonly ifChanged?: readonly string[];
}

export interface FormRules {
  readonly controls: ControlRules;
  readonly relation?: Relation | readonly Relation[];
}

export const WHOLE_WATTS: ControlRule = { validators: [Validators.required, Validators.pattern(/^(?:[1-9][0-9]*|0)$/)] };

/** The form of a dialog that checks before it writes: the user's role, each entry, and how the entries stand to each other. */
export class OwnForm extends SettingsForm {
  override readonly isLockedWhileWriting = true;

  constructor(
    private readonly formRules: FormRules,
    stored: Values,
  ) {
    super(createFormGroup(formRules.controls), formRules.controls, stored);
  }

  override objection(edge: Edge): string | null {
    const { controls, relation } = this.formRules;
    if (!edge.roleIsAtLeast(Role.OWNER)) {
      return 'General.insufficientRights';
    }
    const invalid = Object.entries(this.group.controls).filter(
      ([name, control]) => control.invalid && !(controls[name].isCheckedOnlyWhenChanged && this.isAsBelow(name)),
    );
    if (invalid.length > 0) {
      invalid.forEach(([, control]) => control.markAsTouched());
      return 'General.inputNotValid';
    }
    const relations = [relation ?? []].flat();
    const isDue = ({ ifChanged }: Relation) => !ifChanged || ifChanged.some(name => !this.isAsBelow(name));
    return relations.find(relation => isDue(relation) && !relation.holds(this.group.getRawValue()))?.message ?? null;
  }
}
