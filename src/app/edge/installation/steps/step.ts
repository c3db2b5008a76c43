import { Directive, input, output } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { AbstractIbn } from '../abstract-ibn';

/** What the assistant gives every step, and hears from it. A step is built anew each time it is shown. */
@Directive()
export abstract class Step {
  readonly ibn = input.required<AbstractIbn>();
  /** The first step finds it; all others have it. */
  readonly edge = input.required<Edge>();
  readonly previousViewEvent = output();
  /** With the model if the step has changed or replaced it. */
  readonly nextViewEvent = output<AbstractIbn | void>();

  onPreviousClicked(): void {
    this.previousViewEvent.emit();
  }
}
