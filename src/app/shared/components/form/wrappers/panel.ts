/*
 * Sets a label above a field or a group, and draws a box only around a single field.
 */
import { Component } from '@angular/core';
import { FieldWrapper } from '@ngx-formly/core';

@Component({
  selector: 'ax-panel-wrapper',
  template: `
    <span class="label">{{ props.label }}</span>
    <div [class.box]="isAlone && field.wrappers?.at(-1) === 'panel'"><ng-container #fieldComponent /></div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 6px;
    }
    .label {
      font: 700 0.8125rem/1.125rem var(--ion-font-family);
    }
  `,
  host: { '[class.alone]': 'isAlone' },
})
export class PanelWrapperComponent extends FieldWrapper {
  /**
   * The template also asks that 'panel' is the last wrapper, which is the innermost: a wrapper
   * further inside keeps the box away.
   */
  protected get isAlone(): boolean {
    return !this.field.fieldGroup;
  }
}
