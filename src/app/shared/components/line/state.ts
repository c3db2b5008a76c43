import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ShownState } from '@shared/type/state';

/** A state in words, which stand in a pill. Its colour tells whether something runs. */
@Component({
  selector: 'ax-state',
  imports: [TranslatePipe],
  template: '{{ state().text | translate }}',
  host: { '[class]': "'value pill ' + state().meaning" },
})
export class StateComponent {
  readonly state = input.required<ShownState>();
}
