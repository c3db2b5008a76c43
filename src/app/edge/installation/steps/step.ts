import { Directive, input, output } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { AbstractIbn } from '../abstract-ibn';
import type { View } from '../enums';
import type { StorageSystemIbn } from '../systems/storage-system-ibn';

/** What a step holds and a new visit would begin anew. It outlives a reload and a lost connection, but not the step. */
export interface Draft {
  typed?: object;
  /** Whoever has it can claim the site: it outlives only a lost connection. */
  setupKey?: string;
}

/** What the assistant gives every step, and hears from it. A step is built anew each time it is shown. */
@Directive()
export abstract class Step<Ibn extends AbstractIbn = StorageSystemIbn> {
  readonly ibn = input.required<Ibn>();
  /** The assistant stores it, and gives the next step an empty one. */
  readonly draft = input.required<Draft>();
  /** The first step finds it; all others have it. */
  readonly edge = input.required<Edge>();
  /** With a step that lies further back if the way leads there. */
  readonly previousViewEvent = output<View | void>();
  /** With the model if the step has changed or replaced it. */
  readonly nextViewEvent = output<AbstractIbn | void>();

  onPreviousClicked(): void {
    this.previousViewEvent.emit();
  }
}
