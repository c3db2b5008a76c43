import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';
import { Role } from '@shared/type/role';
import { SettingsForm } from './settings-form';

type Values = Readonly<Record<string, unknown>>;

/** One control of a dialog. By itself it shows and changes the property of its own name, as that is. */
export interface ControlRule {
  readonly validators?: readonly ValidatorFn[];
  /** What is stored may be of an older form: it shall not stand in the way of other changes. */
  readonly isCheckedOnlyWhenChanged?: boolean;
  /** When the site refuses, the entry stays on the screen instead of going back to what is stored. */
  readonly keepsEntry?: boolean;
  readonly property?: string;
  readonly toField?: (properties: Values) => unknown;
  readonly toWire?: (value: unknown, values: Values) => unknown;
}

export interface FormRules {
  /** In the order in which they are sent. */
  readonly controls: Readonly<Record<string, ControlRule>>;
  /** What must hold between valid values, changed or not, and the key of the text that says so. */
  readonly relation?: { readonly holds: (values: Values) => boolean; readonly message: string };
}

export const WHOLE_WATTS: ControlRule = { validators: [Validators.required, Validators.pattern(/^(?:[1-9][0-9]*|0)$/)] };

/** The form of a dialog that checks before it writes: the user's role, each entry, and how the entries stand to each other. */
export class OwnForm extends SettingsForm {
  override readonly isLockedWhileWriting = true;

  constructor(
    private readonly rules: FormRules,
    private readonly stored: () => Values,
  ) {
    const controls = Object.entries(rules.controls).map(
      ([name, rule]) => [name, new FormControl(fieldValue(name, rule, stored()), [...(rule.validators ?? [])])] as const,
    );
    super(new FormGroup(Object.fromEntries(controls)));
  }

  override objection(edge: Edge): string | null {
    const { relation } = this.rules;
    if (!edge.roleIsAtLeast(Role.OWNER)) {
      return 'General.insufficientRights';
    }
    const invalid = this.entries().filter(({ control, rule }) => control.invalid && (control.dirty || !rule.isCheckedOnlyWhenChanged));
    if (invalid.length > 0) {
      invalid.forEach(({ control }) => control.markAsTouched());
      return 'General.inputNotValid';
    }
    return relation && !relation.holds(this.group.getRawValue()) ? relation.message : null;
  }

  override async write(send: (changes: Property[]) => Promise<unknown>, reporter: ChangeReporter): Promise<void> {
    const values: Values = this.group.getRawValue();
    const changed = this.entries().filter(({ control }) => control.dirty);
    const answer = send(
      changed.map(({ name, rule: { property = name, toWire } }) => ({
        name: property,
        value: toWire ? toWire(values[name], values) : values[name],
      })),
    );
    this.group.markAsPristine();
    const isAccepted = await reporter.report(answer);
    if (isAccepted === null) {
      changed.forEach(({ control }) => control.markAsDirty());
    } else if (!isAccepted) {
      for (const { name, rule, control } of this.entries().filter(({ rule }) => !rule.keepsEntry)) {
        // Unheard by those who answer a change of the user with another one.
        control.reset(fieldValue(name, rule, this.stored()), { emitEvent: false });
      }
      this.group.updateValueAndValidity();
    }
  }

  private entries() {
    return Object.entries(this.rules.controls).map(([name, rule]) => ({ name, rule, control: this.group.controls[name] }));
  }
}

function fieldValue(name: string, { property = name, toField }: ControlRule, properties: Values): unknown {
  return toField ? toField(properties) : properties[property];
}
