/*
 * Lets the user start or stop the storage system through two buttons bound to the form control
 * `startStop`. Nothing is drawn until the modal is initialized and its settings exist, since the
 * buttons need the form group in them. It is the default export, which the card's dynamic import
 * loads.
 */
import { Component, input } from '@angular/core';
import power from 'ionicons-svg/power.svg' with { loader: 'text' };
import sunny from 'ionicons-svg/sunny.svg' with { loader: 'text' };
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { ControlRules } from '@shared/components/modal/settings-form';
import { addIcons } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-gravor-popup',
  imports: [MODAL_COMPONENTS],
  template: `
    @if (isInitialized() && settings(); as settings) {
      <ax-modal [title]="title()" color="success" [component]="component()" [settings]="settings">
        <ax-modal-line [name]="'Edge.Index.Widgets.SYSTEM.OVERALL_SYSTEM' | translate" />
        <ax-modal-buttons [formGroup]="settings.group" controlName="startStop" [buttons]="commands" />
        <ax-modal-info-line [info]="'Edge.Index.Widgets.SYSTEM.GRAVOR.NOTE' | translate" />
      </ax-modal>
    }
  `,
})
export default class GravorPopup extends AbstractModal {
  readonly title = input.required<string>();

  /**
   * `value` is what a button stands for in the `startStop` control, while `name` and `icon`
   * concern its looks.
   */
  protected readonly commands = [
    { name: 'START', value: 'START', icon: { name: 'sunny', color: 'success' } },
    { name: 'STOP', value: 'STOP', icon: { name: 'power', color: 'danger' } },
  ];

  constructor() {
    super();
    addIcons({ power, sunny });
  }

  /**
   * The key must equal the `controlName` in the template, or the buttons find no control in the
   * group.
   */
  protected override getControlRules(): ControlRules {
    return { startStop: {} };
  }
}
