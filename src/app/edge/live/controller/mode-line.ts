/*
 * Translates the mode of a controller into one line for its card, with a dash until a first known
 * mode arrives.
 */
import { Component, input } from '@angular/core';
import { CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { modeState } from '@shared/edge/modes';
import { lastKnown } from './last-known';

/** The mode of a load on its card. */
@Component({
  selector: 'ax-mode-line',
  imports: [CARD_COMPONENTS],
  template: `<ax-flat-widget-line [name]="'General.mode' | translate" [value]="text() ?? '-' | translate" />`,
})
export class ModeLineComponent {
  readonly mode = input.required<string | null>();

  /**
   * A mode that `modeState` doesn't know keeps the former text too, just as null does.
   */
  protected readonly text = lastKnown(() => modeState(this.mode())?.text);
}
