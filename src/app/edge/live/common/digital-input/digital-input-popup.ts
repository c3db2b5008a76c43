/*
 * Lists the digital inputs below the name of their component, with the live state of each. Which
 * inputs there are is found out asynchronously after initialization; the states then come through
 * the channel address of each line, made of component id and channel id.
 */
import { Component, input, signal } from '@angular/core';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { TextIndentation } from '@shared/components/modal/abstract-modal-line';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { ON_OFF } from '@shared/format/converter';
import type { ValueToText } from '@shared/type/channel-value';
import { type DigitalInputs, getDigitalInputChannels } from './digital-inputs';

@Component({
  selector: 'ax-digital-input-popup',
  imports: [MODAL_COMPONENTS],
  template: `
    <ax-modal [title]="'General.digitalInputs' | translate">
      @for (component of components(); track component.componentId) {
        <ax-modal-line [name]="component.componentAlias" />
        @for (channel of component.channels; track channel.id) {
          <ax-modal-line
            [name]="channel.id"
            [textIndent]="indentation"
            [channelAddress]="component.componentId + '/' + channel.id"
            [converter]="toOnOff"
          />
        }
        <ax-modal-horizontal-line [components]="components()" [index]="$index" />
      }
    </ax-modal>
  `,
})
export default class Io_Api_DigitalInput_ModalComponent extends AbstractModal {
  readonly ioComponents = input.required<readonly EdgeComponent[]>();

  /**
   * Empty until the answer arrives, so the popup opens with its title alone.
   */
  protected readonly components = signal<readonly DigitalInputs[]>([]);
  protected readonly indentation = TextIndentation.SINGLE;
  /**
   * A state that is null or undefined reads '-', so an unknown input isn't mistaken for one that
   * is off.
   */
  protected readonly toOnOff: ValueToText = state => (state == null ? '-' : ON_OFF(this.service.translate)(state));

  protected override onIsInitialized(): void {
    // On failure the list stays empty and the reason goes to the console.
    getDigitalInputChannels(this.service.websocket, this.edge, this.ioComponents()).then(
      components => this.components.set(components),
      reason => console.warn('The digital inputs are unknown', reason),
    );
  }
}
