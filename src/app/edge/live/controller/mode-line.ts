import { Component, input } from '@angular/core';
import { CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { lastKnown } from './last-known';
import { modeText } from './load-texts';

/** The mode of a load on its card. */
@Component({
  selector: 'ax-mode-line',
  imports: [CARD_COMPONENTS],
  template: `<ax-flat-widget-line [name]="'General.mode' | translate" [value]="text() ?? '-' | translate" />`,
})
export class ModeLineComponent {
  readonly mode = input.required<string | null>();

  protected readonly text = lastKnown(() => modeText(this.mode()));
}
