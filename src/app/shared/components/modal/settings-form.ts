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
  /** When the site refuses, the entry stays on the screen instead of going back to what is stored. */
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

/** A form whose controls are the properties of a component. It follows the site, and leaves alone what the user is at. */
export class SettingsForm {
  readonly isDirty;
  readonly hasControls;
  /** The controls' values as they stand. */
  readonly values;
  /** Whether the user is in the middle of a change. One that was sent is over, even if it may have to be sent again. */
  readonly isBeingChanged = signal(false);
  /** Whether a progress bar takes the place of the form until the site has answered. */
  readonly isLockedWhileWriting: boolean = false;

  /** What the controls would show of the site, and what of it they have taken over. */
  private told: Values;
  private readonly taken: Record<string, unknown>;
  private sent: readonly string[] = [];

  /** Without stored properties, the controls have their values already. */
  constructor(
    readonly group: FormGroup,
    private readonly rules: ControlRules = {},
    stored?: Values,
  ) {
    if (stored) {
      group.reset(this.toFields(stored), { emitEvent: false });
    }
    this.told = group.getRawValue();
    this.taken = { ...this.told };
    this.hasControls = Object.keys(group.controls).length > 0;
    this.isDirty = signal(group.dirty);
    this.values = signal<Values>(group.value);
    group.events.subscribe(event => {
      // Back at what the site holds, a change is over too.
      this.isBeingChanged.update(isBeingChanged => (isBeingChanged || event instanceof ValueChangeEvent) && !this.isAsTold());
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
    names.forEach(name => this.show(name));
    this.refresh();
  }

  /** Follows what the site holds now. */
  takeOver(stored: Values): void {
    this.told = this.toFields(stored);
    // A change whose answer was lost may have reached the site after all.
    if (this.isAsTold()) {
      this.group.markAsPristine();
    }
    this.catchUp();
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
   * If the site refuses them, they go back to what it holds. If they may not have reached it, they can be sent again.
   * The changes count as done at once, or only after the answer.
   */
  async write(send: (changes: Property[]) => Promise<unknown>, reporter: ChangeReporter, areDoneAtOnce: boolean): Promise<void> {
    const changed = this.dirtyNames();
    // A second tap may come before the button is gone.
    if (changed.length === 0) {
      return;
    }
    const values: Values = this.group.getRawValue();
    const { told } = this;
    const properties = changed.map(name => this.toProperty(name, values));
    const answer = send(properties.filter(({ value }) => value !== undefined));
    this.sent = changed;
    this.isBeingChanged.set(false);
    if (areDoneAtOnce) {
      this.group.markAsPristine();
    }
    const isAccepted = await reporter.report(answer);
    this.sent = [];
    for (const [index, name] of changed.entries()) {
      const control = this.group.controls[name];
      // Whoever has changed it again meanwhile goes on from there.
      if (control.value !== values[name] || (areDoneAtOnce && control.dirty)) {
        continue;
      }
      if (isAccepted === null) {
        control.markAsDirty();
      } else if (isAccepted ? properties[index].value === undefined : !this.rules[name]?.keepsEntry) {
        this.show(name);
      } else if (isAccepted) {
        control.markAsPristine();
        // Whoever follows channels hears of it some arrivals later.
        if (this.told[name] === told[name]) {
          this.told = { ...this.told, [name]: values[name] };
        }
      }
    }
    this.catchUp();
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

  private dirtyNames(): string[] {
    return Object.keys(this.group.controls).filter(name => this.group.controls[name].dirty);
  }

  private isAsTold(): boolean {
    return this.dirtyNames().every(name => this.group.controls[name].value === this.told[name]);
  }

  private catchUp(): void {
    const { controls } = this.group;
    const news = Object.keys(controls).filter(name => {
      if (controls[name].value === this.told[name]) {
        this.taken[name] = this.told[name];
      }
      return this.taken[name] !== this.told[name];
    });
    const reliedOn = (name: string) => this.rules[name]?.reliesOn ?? [];
    for (const name of this.dirtyNames()) {
      if (reliedOn(name).some(other => news.includes(other))) {
        reliedOn(name).forEach(other => controls[other].markAsDirty());
      }
    }
    const inUse = [...this.dirtyNames(), ...this.sent].flatMap(name => [name, ...reliedOn(name)]);
    news.filter(name => !inUse.includes(name)).forEach(name => this.show(name));
    this.refresh();
  }

  /** Unheard by those who answer a change of the user with another one. */
  private show(name: string): void {
    this.taken[name] = this.told[name];
    this.group.controls[name].reset(this.told[name], { emitEvent: false });
  }

  private refresh(): void {
    this.isDirty.set(this.group.dirty);
    this.values.set(this.group.value);
  }
}
