import { Component, computed, input } from '@angular/core';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import type { Value } from '@shared/type/value';

/** A bar filled to a percentage, with the figure across it. Children with the class "mark" stand on it. */
@Component({
  selector: 'ax-percentagebar',
  imports: [UnitvaluePipe],
  template: `
    <div class="fill" [style.translate.%]="shift()"></div>
    <ng-content />
    <b>{{ value() | unitvalue: '%' }}</b>
  `,
  host: { class: 'percent' },
})
export class PercentageBarComponent {
  readonly value = input.required<Value>();

  /** The filling is moved, not sized: so a new value needs no new layout. */
  protected readonly shift = computed(() => Math.min(Math.max(this.value() ?? 0, 0), 100) - 100);
}
