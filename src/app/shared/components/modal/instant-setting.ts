import { effect, inject, signal } from '@angular/core';
import type { FormControl } from '@angular/forms';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { Property } from '@shared/jsonrpc/edge';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { assertIsDefined } from '@shared/utils/assertion-utils';

/** A control that is written as soon as it is moved. The user sees his last choice until it is answered, and then what the site holds. */
export class InstantSetting<T> {
  private readonly openAnswers = signal(0);
  private readonly service = inject(Service);
  /** Also for what is written while the popup closes. */
  private readonly edge = this.service.currentEdge();
  private readonly changes = inject(ChangeReporter);

  constructor(
    private readonly control: FormControl<T>,
    private readonly stored: () => T,
  ) {
    effect(() => {
      const value = this.stored();
      // One that is still being moved is not taken out of the hand.
      if (!this.isUnderWay() && this.control.pristine) {
        this.control.setValue(value, { emitEvent: false });
      }
    });
  }

  isUnderWay(): boolean {
    return this.openAnswers() > 0;
  }

  async write(component: EdgeComponent | undefined, changes: readonly Property[]): Promise<void> {
    assertIsDefined(this.edge);
    assertIsDefined(component);
    this.control.markAsPristine();
    this.openAnswers.update(count => count + 1);
    await this.changes.report(this.edge.changeProperties(this.service.websocket, component.id, [...changes]));
    this.openAnswers.update(count => count - 1);
  }
}
