import { Component, input } from '@angular/core';
import squareOutline from 'ionicons-svg/square-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_GRAVOR_STATE } from '@shared/format/converter';
import { addIcons } from '@shared/components/icon/icon';

/** A storage system as a whole: whether it runs. */
@Component({
  selector: 'ax-gravor-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="title()" [icon]="{ name: 'square-outline', color: 'success' }" [popup]="openPopup">
      <ax-flat-widget-line
        [name]="'General.state' | translate"
        channelAddress="system0/StateMachine"
        [converter]="toState"
        [isState]="true"
      />
    </ax-flat-widget>
  `,
})
export class GravorCard extends AbstractFlatWidget {
  readonly title = input.required<string>();

  protected readonly openPopup = this.popup(
    () => import('./gravor-popup'),
    () => ({ title: this.title() }),
  );
  protected readonly toState = CONVERT_GRAVOR_STATE(this.service.translate);

  constructor() {
    super();
    addIcons({ squareOutline });
  }
}
