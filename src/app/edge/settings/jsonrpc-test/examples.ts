/*
 * Offers the examples of one side in a select and prints the value of the chosen one as JSON.
 */
import { JsonPipe } from '@angular/common';
import { Component, input, signal } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { Message } from './endpoint';

/** The examples of a request or a response, one at a time. */
@Component({
  selector: 'ax-examples',
  imports: [IonSelect, IonSelectOption, JsonPipe],
  template: `
    <ion-select
      interface="popover"
      labelPlacement="stacked"
      [label]="'Example ' + side()"
      [placeholder]="'Select example ' + side() + '...'"
      (ionChange)="selectedExample.set($event.detail.value)"
    >
      @for (example of examples(); track $index) {
        <ion-select-option [value]="example">{{ example.key }}</ion-select-option>
      }
    </ion-select>
    @if (selectedExample(); as example) {
      <pre class="code">{{ example.value | json }}</pre>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--ax-space-2);
    }
  `,
})
export class Examples {
  readonly side = input.required<string>();
  /**
   * The type allows undefined because a message may come without examples; the loop in the
   * template then shows no options.
   */
  readonly examples = input.required<Message['examples']>();

  /**
   * Null until the user chooses, so nothing is printed at first. It holds the example itself and
   * not its key, so two examples with the same key can still be told apart.
   */
  protected readonly selectedExample = signal<{ value: unknown } | null>(null);
}
