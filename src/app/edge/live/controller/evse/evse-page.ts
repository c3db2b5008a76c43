import { Component } from '@angular/core';
import closeCircleOutline from 'ionicons-svg/close-circle-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import radioButtonOnOutline from 'ionicons-svg/radio-button-on-outline.svg' with { loader: 'text' };
import sunnyOutline from 'ionicons-svg/sunny-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import { AbstractControllerPage, ControllerPageComponent } from '../controller-page';

/** The mode of one charge point, and for administrators what its controller plans. */
@Component({
  selector: 'ax-evse-page',
  imports: [ControllerPageComponent, MODAL_COMPONENTS],
  template: `
    <ax-controller-page [component]="component()" [settings]="settings()">
      @if (settings(); as settings) {
        <ax-modal-buttons [formGroup]="settings.group" controlName="mode" [buttons]="modes" />
      }
    </ax-controller-page>
  `,
})
export class EvsePage extends AbstractControllerPage {
  protected readonly factoryId = 'Evse.Controller.Single';
  protected readonly modes = [
    { name: 'Aus', value: 'ZERO', icon: { name: 'close-circle-outline', color: 'primary' } },
    { name: 'Minimal', value: 'MINIMUM', icon: { name: 'radio-button-off-outline', color: 'primary' } },
    { name: 'PV', value: 'SURPLUS', icon: { name: 'sunny-outline', color: 'primary' } },
    { name: 'Schnell', value: 'FORCE', icon: { name: 'radio-button-on-outline', color: 'primary' } },
  ];

  constructor() {
    super();
    addIcons({ closeCircleOutline, radioButtonOffOutline, radioButtonOnOutline, sunnyOutline });
  }
}
