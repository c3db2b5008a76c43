import { Component } from '@angular/core';
import { FieldType } from '@ngx-formly/core';
import { FormattedText } from '@shared/components/marked-text/formatted-text';

/** Something to read between the fields. */
@Component({
  selector: 'ax-text-type',
  imports: [FormattedText],
  template: `<ax-formatted-text [text]="props.description ?? ''" />`,
  styles: `
    :host {
      display: block;
      padding: var(--ax-space-1);
      overflow-wrap: anywhere;
    }
  `,
})
export class FormlyTextComponent extends FieldType {}
