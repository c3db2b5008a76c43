import { signal } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, ValueChangeEvent } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import type { Property } from '@shared/jsonrpc/edge';
import type { ChangeReporter } from '@shared/service/change-reporter';

export type Values = Readonly<Record<string, unknown>>;

/** One control of a form. By itself it shows and changes the property of its own name, as that is. */
export interface ControlRule {
  readonly validators?: readonly ValidatorFn[];
  /** What is stored may be of an older form: it shall not stand in the way of other changes. */
  readonly isCheckedOnlyWhenChanged?: boolean;
  /** When the site refuses, the entry stays, to be sent again, instead of going back to what is stored. */
  readonly keepsEntry?: boolean;
  readonly property?: string;
  readonly toField?: (properties: Values) => unknown;
  /** What gives nothing is never sent: it only stands on the screen. */
  readonly toWire?: (value: unknown, values: Values) => unknown;
  /** The controls that say what an entry here means. They stay with it, whatever the site tells, and are sent with it. */
  readonly reliesOn?: readonly string[];
}

/** In the order in which they are sent. */
export type ControlRules = Readonly<Record<string, ControlRule>>;

export function createFormGroup(rules: ControlRules): FormGroup {
  return new FormGroup(
    Object.fromEntries(Object.entries(rules).map(([name, { validators = [] }]) => [name, new FormControl<unknown>(null, [...validators])])),
  );
}

/**
 * A form whose controls are the properties of a component. Each shows what the site holds; above that what was sent, until the site has
 * answered; and on top what the user is at: the changed controls, and those that say what they mean.
 */
export class SettingsForm {
  readonly isDirty;
  /** The controls' values as they stand. */
  readonly values;
  /** Whether the user is in the middle of a change. One that was sent is over, even if it may have to be sent again. */
  readonly isBeingChanged = signal(false);
  /** Whether a progress bar takes the place of the form until the site has answered. */
  readonly isLockedWhileWriting: boolean = false;

  /** By control. */
  private stored: Values;
  private sent: Values = {};

  /** Without stored properties, the controls have their values already. */
  constructor(
    readonly group: FormGroup,
    private readonly rules: ControlRules = {},
    stored?: Values,
  ) {
    if (stored) {
      group.reset(this.toFields(stored), { emitEvent: false });
    }
    this.stored = group.getRawValue();
    this.isDirty = signal(group.dirty);
    this.values = signal<Values>(group.value);
    group.events.subscribe(event => {
      const isChange = event instanceof ValueChangeEvent;
      if (isChange && this.forgetTakenBack()) {
        this.show();
      }
      this.isBeingChanged.update(isBeingChanged => (isBeingChanged || isChange) && group.dirty);
      this.refresh();
    });
  }

  /** Sets a control as the user would. */
  change(name: string, value: unknown): void {
    this.group.controls[name].markAsDirty();
    this.group.controls[name].setValue(value);
  }

  /** Gives up what the user has entered there. */
  takeBack(names: readonly string[]): void {
    names.forEach(name => this.reset(name));
    this.refresh();
  }

  /** Follows what the site holds now. */
  takeOver(stored: Values): void {
    this.stored = this.toFields(stored);
    this.show();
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
   * Sends what the user has changed, in the order of the form, and tells him how it went. If the site refuses it, its own values are back.
   * If it may not have reached the site, it can be sent again.
   */
  async write(send: (changes: Property[]) => Promise<unknown>, reporter: ChangeReporter): Promise<void> {
    const [byUser, changed] = [this.changedNames(), this.namesToSend()];
    // A second tap may come before the button is gone.
    if (changed.length === 0) {
      return;
    }
    const values: Values = this.group.getRawValue();
    const answer = send(changed.map(name => this.toProperty(name, values)).filter(({ value }) => value !== undefined));
    this.sent = Object.fromEntries(changed.map(name => [name, values[name]]));
    this.isBeingChanged.set(false);
    this.group.markAsPristine();
    const isAccepted = await reporter.report(answer);
    this.sent = {};
    if (!isAccepted) {
      byUser.filter(name => isAccepted === null || this.rules[name]?.keepsEntry).forEach(name => this.group.controls[name].markAsDirty());
    }
    this.show();
  }

  private toProperty(name: string, values: Values): Property {
    const { property = name, toWire } = this.rules[name] ?? {};
    return { name: property, value: toWire ? toWire(values[name], values) : values[name] };
  }

  private toFields(stored: Values): Values {
    const toField = (name: string) => {
      const { property = name, toField } = this.rules[name] ?? {};
      return (toField ? toField(stored) : stored[property]) ?? null;
    };
    return Object.fromEntries(Object.keys(this.group.controls).map(name => [name, toField(name)]));
  }

  private changedNames(): string[] {
    return Object.keys(this.group.controls).filter(name => this.group.controls[name].dirty);
  }

  /** With a change goes what says what it means, if the site holds something else there by now. */
  private namesToSend(): string[] {
    const changed = this.changedNames();
    const meanings = changed
      .map(name => this.reliedOn(name))
      .filter(names => names.some(name => !changed.includes(name) && !this.isAsBelow(name)));
    return Object.keys(this.group.controls).filter(name => [changed, ...meanings].some(names => names.includes(name)));
  }

  private reliedOn(name: string): readonly string[] {
    return this.rules[name]?.reliesOn ?? [];
  }

  /** What the control shows when the user leaves it alone. */
  private below(name: string): unknown {
    return name in this.sent ? this.sent[name] : this.stored[name];
  }

  protected isAsBelow(name: string): boolean {
    return this.group.controls[name].value === this.below(name);
  }

  /**
   * Back at what stands below it, a control is untouched again, unless another change needs it: it may mean something else with that.
   * Tells whether there was one.
   */
  private forgetTakenBack(): boolean {
    const isBack = (name: string) => this.isAsBelow(name);
    const changed = this.changedNames();
    const needed = changed.filter(name => !isBack(name)).flatMap(name => this.reliedOn(name));
    const takenBack = changed.filter(name => isBack(name) && !needed.includes(name));
    takenBack.forEach(name => this.group.controls[name].markAsPristine());
    return takenBack.length > 0;
  }

  private show(): void {
    // A change whose answer was lost may have reached the site after all.
    this.forgetTakenBack();
    const inHand = this.changedNames().flatMap(name => [name, ...this.reliedOn(name)]);
    Object.keys(this.group.controls)
      .filter(name => !inHand.includes(name) && !this.isAsBelow(name))
      .forEach(name => this.reset(name));
    this.refresh();
  }

  /** Unheard by those who answer a change of the user with another one. */
  private reset(name: string): void {
    this.group.controls[name].reset(this.below(name), { emitEvent: false });
  }

  private refresh(): void {
    this.isDirty.set(this.group.dirty);
    this.values.set(this.group.value);
  }
}
