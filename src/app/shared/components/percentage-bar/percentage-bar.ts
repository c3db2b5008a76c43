import { Component, computed, input, linkedSignal } from '@angular/core';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import type { Value } from '@shared/type/value';

// Gliding costs as much as all else that an update draws. A smaller step is a few pixels, and looks the same without.
const LEAST_GLIDE_PERCENT = 5;

/** A bar filled to a percentage, with the figure across it. Children with the class "mark" stand on it. */
@Component({
  selector: 'ax-percentage-bar',
  imports: [UnitvaluePipe],
  template: `
    <div class="fill" [class.gliding]="isGliding()" [style.transform]="'translateX(' + shift() + '%)'"></div>
    <ng-content />
    <b>{{ value() | unitvalue: '%' }}</b>
  `,
  host: { class: 'percent' },
})
export class PercentageBarComponent {
  readonly value = input.required<Value>();

  /** The filling is moved, not sized: so a new value needs no new layout. */
  protected readonly shift = computed(() => Math.min(Math.max(this.value() ?? 0, 0), 100) - 100);
  protected readonly isGliding = linkedSignal<number, boolean>({
    source: this.shift,
    computation: (shift, former) => Math.abs(shift - (former?.source ?? shift)) >= LEAST_GLIDE_PERCENT,
  });
}
