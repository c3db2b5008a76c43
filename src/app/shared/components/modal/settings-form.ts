import { signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';

/** For whoever lets a form follow its channels: the first two arrivals after a change may still hold the old property values. */
export const ARRIVALS_TO_SKIP = 2;

export type Values = Readonly<Record<string, unknown>>;

/** A form whose controls are the properties of a component. It knows what the site holds beneath the user's changes. */
export class SettingsForm {
  readonly isDirty;
  readonly hasControls;
  /** The controls' values as they stand. */
  readonly values;
  /** Whether a progress bar takes the place of the form until the site has answered. */
  readonly isLockedWhileWriting: boolean = false;
  /** All values from before the user's changes. Those that are being sent count as held until the site refuses them. */
  private held: Values;

  /** In place of a former form it goes on with what the site holds. */
  constructor(
    readonly group: FormGroup,
    former?: SettingsForm,
  ) {
    group.patchValue(former?.held ?? {});
    this.held = group.getRawValue();
    this.hasControls = Object.keys(group.controls).length > 0;
    this.isDirty = signal(group.dirty);
    this.values = signal<Values>(group.value);
    group.events.subscribe(() => {
      if (group.pristine) {
        this.held = group.getRawValue();
      }
      this.isDirty.set(group.dirty);
      this.values.set(group.value);
    });
  }

  /** Sets a control as the user would. */
  change(name: string, value: unknown): void {
    this.group.controls[name].markAsDirty();
    this.group.controls[name].setValue(value);
  }

  /**
   * Takes over what somebody else has changed on the site. A control that the user is at keeps his entry, and the others change unheard by
   * those who answer a change of the user with another one.
   */
  takeOver(before: Values, now: Values): void {
    const changed = Object.keys(this.group.controls).flatMap(name => {
      const [former, latest] = [before, now].map(properties => this.fieldValue(name, properties) ?? null);
      return former !== latest && former === (this.held[name] ?? null) ? [[name, latest] as const] : [];
    });
    for (const [name, latest] of changed) {
      this.held = { ...this.held, [name]: latest };
      const control = this.group.controls[name];
      if (control.pristine) {
        control.setValue(latest, { emitEvent: false });
      }
    }
    if (changed.length > 0) {
      this.group.updateValueAndValidity();
    }
  }

  /** A template that asks follows the form. */
  isChanged(name: string): boolean {
    this.values();
    return this.isDirty() && this.group.controls[name].dirty;
  }

  /** The key of the text that tells why the form can't be sent. */
  objection(_edge: Edge): string | null {
    return Object.values(this.group.controls).some(({ dirty, invalid }) => dirty && invalid) ? 'General.inputNotValid' : null;
  }

  /**
   * Sends the controls that the user has changed, in the order of the form, and tells him how it went.
   * If the site refuses them, the whole form goes back to what it holds. If they may not have reached it, they can be sent again.
   * The changes count as done at once, or only after the answer.
   */
  async write(send: (changes: Property[]) => Promise<unknown>, reporter: ChangeReporter, areDoneAtOnce: boolean): Promise<void> {
    const controls = Object.entries(this.group.controls);
    const changed = controls.filter(([, control]) => control.dirty);
    // A second tap may come before the button is gone.
    if (changed.length === 0) {
      return;
    }
    const { held } = this;
    const sent = (this.held = this.group.getRawValue());
    const answer = send(changed.map(([name]) => this.toProperty(name, sent)));
    if (areDoneAtOnce) {
      this.group.markAsPristine();
    }
    const isAccepted = await reporter.report(answer);
    if (!isAccepted) {
      this.held = held;
    }
    for (const [name, control] of isAccepted === false ? controls : changed) {
      // Whoever has changed it again meanwhile goes on from there.
      if (control.value !== sent[name] || (areDoneAtOnce && control.dirty)) {
        continue;
      }
      if (isAccepted === null) {
        control.markAsDirty();
      } else if (isAccepted) {
        control.markAsPristine();
      } else if (!this.staysWhenRefused(name)) {
        // Unheard by those who answer a change of the user with another one.
        control.reset(this.valueToRestore(name, held), { emitEvent: false });
      }
    }
    this.group.updateValueAndValidity();
  }

  /** What a control shows of these properties. */
  protected fieldValue(name: string, properties: Values): unknown {
    return properties[name];
  }

  protected toProperty(name: string, values: Values): Property {
    return { name, value: values[name] };
  }

  /** Whether the user's entry stays on the screen, to be corrected. */
  protected staysWhenRefused(_name: string): boolean {
    return false;
  }

  protected valueToRestore(name: string, held: Values): unknown {
    return held[name];
  }
}
