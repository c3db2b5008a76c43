import { signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { Property } from '../../jsonrpc/edge';
import type { ChangeReporter } from '../../service/change-reporter';

/** For whoever lets a form follow its channels: the first two arrivals after a change may still hold the old property values. */
export const ARRIVALS_TO_SKIP = 2;

/** A form whose controls are the properties of a component. It knows what the site holds beneath the user's changes. */
export class SettingsForm {
  readonly isDirty;
  /** The controls' values as they stand. */
  readonly values;
  private readonly held = new Map<string, unknown>();

  constructor(readonly group: FormGroup) {
    this.isDirty = signal(group.dirty);
    this.values = signal<Record<string, unknown>>(group.value);
    this.note();
    group.events.subscribe(() => {
      this.note();
      this.isDirty.set(group.dirty);
      this.values.set(group.value);
    });
  }

  /**
   * Sends the controls that the user has changed, in the order of the form, and tells him how it went.
   * Refused values give way to what the site holds. If nobody knows, they can be sent again.
   * The changes count as done at once, or only after the answer.
   */
  async write(send: (changes: Property[]) => Promise<unknown>, reporter: ChangeReporter, areDoneAtOnce: boolean): Promise<void> {
    const held = new Map(this.held);
    const changed = Object.entries(this.group.controls).filter(([, control]) => control.dirty);
    const changes = changed.map(([name, control]) => ({ name, value: control.value }));
    const answer = send(changes);
    if (areDoneAtOnce) {
      this.group.markAsPristine();
    }
    const isAccepted = await reporter.report(answer);
    changed.forEach(([name, control], index) => {
      // Whoever has changed it again meanwhile goes on from there.
      if (control.value !== changes[index].value) {
        return;
      }
      if (isAccepted === null) {
        control.markAsDirty();
      } else if (isAccepted) {
        control.markAsPristine();
      } else {
        control.reset(held.get(name));
      }
    });
  }

  private note(): void {
    for (const [name, control] of Object.entries(this.group.controls)) {
      if (!control.dirty) {
        this.held.set(name, control.value);
      }
    }
  }
}
