/*
 * Draws the two thresholds as a band on a track and the state of charge as a marker over it. The
 * inputs reach the styles as percentages and custom properties, and CSS does the placing. The
 * marker's position is scaled by 0.99, so at 100 % it starts at 99 % and leaves room for its own
 * width. The labels are centred under the band: from 20 to 80 % they begin at 20 % and are 60 %
 * wide.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import type { Value } from '@shared/type/value';

/** The range between two thresholds on a scale from 0 to 100 %, and where the state of charge stands. */
@Component({
  selector: 'ax-threshold-bar',
  imports: [TranslatePipe, UnitvaluePipe],
  template: `
    <div class="track">
      <div class="band" [style.left.%]="low()" [style.width.%]="span()"></div>
      @if (soc()) {
        <div
          class="marker"
          role="img"
          [style.--at]="soc()"
          [attr.aria-label]="('General.soc' | translate) + ' ' + (soc() | unitvalue: '%')"
        ></div>
      }
    </div>
    @if (span() > 15) {
      <div class="ends" [style.--low]="low()" [style.--span]="span()">
        <span>{{ low() | unitvalue: '%' }}</span>
        <span>{{ high() | unitvalue: '%' }}</span>
      </div>
    }
  `,
  styles: `
    .track {
      position: relative;
      height: 22px;
      margin: 8px 0 4px;
      border-radius: 7px;
      background: var(--ax-well);
    }
    .band {
      position: absolute;
      inset-block: 0;
      box-sizing: border-box;
      background: var(--ax-bar-storage);
      clip-path: inset(2px round 6px);
    }
    .marker {
      position: absolute;
      inset-block: -3px;
      left: calc(clamp(0, var(--at), 100) * 0.99%);
      width: max(1%, 3px);
      border-radius: 2px;
      background: var(--ion-text-color);
    }
    /* Below the band, where the marker can't cover them. They keep room for themselves, and stay within the card. */
    .ends {
      --width: max(var(--span) * 1%, 5.5em);
      display: flex;
      justify-content: space-between;
      width: var(--width);
      margin-left: clamp(0%, (var(--low) + var(--span) / 2) * 1% - var(--width) / 2, 100% - var(--width));
      color: var(--ion-text-color);
      font-size: 0.8125rem;
      font-weight: 700;
    }
  `,
})
export class ThresholdBarComponent {
  readonly low = input.required<Value>();
  readonly high = input.required<Value>();
  readonly soc = input.required<Value>();

  /**
   * Thresholds of 20 and 80 give 60. A missing one counts as the far end, so a missing low with a
   * high of 80 gives -20, which becomes 0, as do thresholds in reverse order: no band and no
   * labels.
   */
  protected readonly span = computed(() => Math.max(0, (this.high() ?? 0) - (this.low() ?? 100)));
}
