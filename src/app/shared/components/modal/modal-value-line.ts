/*
 * Shows a line whose value a callback works out from several channels. The class names those
 * channels to its base class and receives their data in onCurrentData. The callback's result is
 * kept in a signal, which the template draws either as plain text or as a state.
 */
import { Component, computed, input, signal } from '@angular/core';
import { StateComponent } from '@shared/components/line/state';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ShownState } from '@shared/type/state';
import type { CurrentValues } from '@shared/open-site/data-service';
import { AbstractModalLine, TextIndentation } from './abstract-modal-line';

/** A value that is calculated from several channels. */
@Component({
  selector: 'ax-modal-value-line',
  imports: [StateComponent],
  template: `
    @if (isAllowedToBeSeen() && show()) {
      <div class="line" [style.padding-inline-start]="textIndent()">
        <span [style.width.%]="leftColumnWidth()">{{ displayName() }}</span>
        @let value = calculated();
        @if (typeof value === 'object') {
          <ax-state [state]="value" />
        } @else {
          <span class="value" [class.idle]="isIdle()">{{ value }}</span>
        }
      </div>
    }
  `,
})
export class ModalValueLineComponent extends AbstractModalLine {
  readonly leftColumnWidth = input<number>();
  readonly textIndent = input<TextIndentation>(TextIndentation.NONE);
  /**
   * Text is drawn just as it is returned, so rounding and units are up to the callback.
   */
  readonly valueCallback = input.required<(currentData: CurrentValues) => string | ShownState>();
  readonly channelsToSubscribe = input.required<readonly ChannelAddress[]>();

  /**
   * Empty until the first data arrive; the line then has a name but no value.
   */
  protected readonly calculated = signal<string | ShownState>('');
  /**
   * A state has no text form here and gives an empty string; the template reads the calculated
   * signal itself to draw it.
   */
  override readonly displayValue = computed(() => {
    const value = this.calculated();
    return typeof value === 'string' ? value : '';
  });

  protected override getChannelAddresses(): readonly ChannelAddress[] {
    return this.channelsToSubscribe();
  }

  protected override onCurrentData(currentData: CurrentValues): void {
    this.calculated.set(this.valueCallback()(currentData));
  }
}
