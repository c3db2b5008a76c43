/*
 * Frames a ComponentForm in a panel with the factory's name, description and icon. The buttons
 * projected by the parent stand inside the form element, so a submit button among them triggers
 * its submit event. The browser's own submission and validation are switched off; the parent hears
 * submitted and does the checking and sending.
 */
import { Component, input, output } from '@angular/core';
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { CATEGORY_ICONS } from '@shared/components/status-single/category-icons';
import type { ComponentForm } from './component-form';

/** The factory, its fields, and below them the buttons that are put inside. */
@Component({
  selector: 'ax-component-form-panel',
  imports: [GeneratedForm, Panel],
  template: `
    @let shown = form();
    <ax-panel [heading]="shown.factory.name" [note]="shown.factory.description" [icon]="shown.icon">
      <form novalidate (submit)="$event.preventDefault(); submitted.emit()">
        <ax-form [form]="shown.group" [fields]="shown.content.fields" [model]="shown.draft.model()" />
        <div class="buttons"><ng-content /></div>
      </form>
    </ax-panel>
  `,
})
export class ComponentFormPanel {
  readonly form = input.required<ComponentForm>();
  readonly submitted = output();

  /**
   * The panel is given the icon by name only, so the icons of the categories have to be registered
   * here.
   */
  constructor() {
    addIcons(CATEGORY_ICONS);
  }
}
