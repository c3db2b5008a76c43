/*
 * Shows the state of the storage system as one line and opens a popup with the same title. The
 * state is read from the fixed channel system0/StateMachine and not from the id of the card's
 * component, and a converter built with the translations turns it into text.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import squareOutline from 'ionicons-svg/square-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import { CONVERT_GRAVOR_STATE } from '../../../../shared/components/shared/converter';
import { popup } from '../../../../shared/components/shared/popup';
import { addIcons } from '../../../../shared/components/icon/icon';

/** A storage system as a whole: whether it runs. */
@Component({
  selector: 'ax-gravor',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, TranslatePipe],
  template: `
    @if (isInitialized()) {
      <ax-flat-widget [title]="title()" [icon]="{ name: 'square-outline', color: 'success' }" [popup]="openPopup">
        <ax-flat-widget-line
          [name]="'General.state' | translate"
          channelAddress="system0/StateMachine"
          [converter]="toState"
          [isState]="true"
        />
      </ax-flat-widget>
    }
  `,
})
export class GravorCard extends AbstractFlatWidget {
  /**
   * Angular throws when a required input is read before it is bound, so title() must not be called
   * in a field initializer or the constructor. Inside the function below it is read later.
   */
  readonly title = input.required<string>();

  protected readonly openPopup = popup(
    () => import('./gravor-popup'),
    () => ({ component: this.component, title: this.title() }),
  );
  protected readonly toState = CONVERT_GRAVOR_STATE(this.service.translate);

  constructor() {
    super();
    addIcons({ squareOutline });
  }
}
