import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import type { Property } from '@shared/jsonrpc/edge';
import { Role } from '@shared/type/role';
import { SettingsForm, type Values } from './settings-form';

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

/** What must hold between valid values, changed or not, and the key of the text that says so. */
export interface Relation {
  readonly holds: (values: Values) => boolean;
  readonly message: string;
}

export interface FormRules {
  /** In the order in which they are sent. */
  readonly controls: Readonly<Record<string, ControlRule>>;
  readonly relation?: Relation | readonly Relation[];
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
    if (!edge.roleIsAtLeast(Role.OWNER)) {
      return 'General.insufficientRights';
    }
    const invalid = this.entries().filter(({ control, rule }) => control.invalid && (control.dirty || !rule.isCheckedOnlyWhenChanged));
    if (invalid.length > 0) {
      invalid.forEach(({ control }) => control.markAsTouched());
      return 'General.inputNotValid';
    }
    const relations = [this.rules.relation ?? []].flat();
    return relations.find(({ holds }) => !holds(this.group.getRawValue()))?.message ?? null;
  }

  protected override fieldValue(name: string, properties: Values): unknown {
    return fieldValue(name, this.rules.controls[name], properties);
  }

  protected override toProperty(name: string, values: Values): Property {
    const { property = name, toWire } = this.rules.controls[name];
    return { name: property, value: toWire ? toWire(values[name], values) : values[name] };
  }

  protected override staysWhenRefused(name: string): boolean {
    return !!this.rules.controls[name].keepsEntry;
  }

  /** The site may have told another value since the dialog was opened. */
  protected override valueToRestore(name: string): unknown {
    return this.fieldValue(name, this.stored());
  }

  private entries() {
    return Object.entries(this.rules.controls).map(([name, rule]) => ({ rule, control: this.group.controls[name] }));
  }
}

function fieldValue(name: string, { property = name, toField }: ControlRule, properties: Values): unknown {
  return toField ? toField(properties) : properties[property];
}
