import { Component } from '@angular/core';
import { FieldWrapper } from '@ngx-formly/core';

@Component({
  selector: 'ax-panel-wrapper',
  template: `
    <span class="label">{{ props.label }}</span>
    <ng-container #fieldComponent />
  `,
})
export class PanelWrapperComponent extends FieldWrapper {}
