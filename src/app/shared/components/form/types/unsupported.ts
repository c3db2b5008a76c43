import { Component } from '@angular/core';
import { FieldType } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands where a site has described a field that this client can't draw. */
@Component({
  selector: 'ax-unsupported-type',
  imports: [TranslatePipe],
  template: `
    {{ props.label }}
    <p class="note">{{ 'GENERAL.FORMLY.UNSUPPORTED' | translate }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--ax-space-2) var(--ax-space-4);
      border: 1px dashed var(--ax-care-text);
      border-radius: var(--ax-radius-inner);
      overflow-wrap: anywhere;
    }
  `,
})
export class UnsupportedTypeComponent extends FieldType {}
