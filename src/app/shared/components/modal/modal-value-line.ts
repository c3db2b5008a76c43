import { Component, effect, input, signal, untracked } from '@angular/core';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { CurrentValues } from '@shared/open-site/data-service';
import { AbstractModalLine, TextIndentation } from './abstract-modal-line';

/** A value that is calculated from several channels. */
@Component({
  selector: 'ax-modal-value-line',
  template: `
    @if (isAllowedToBeSeen() && show()) {
      <div class="line" [style.padding-inline-start]="textIndent()">
        <span [style.width.%]="leftColumnWidth()">{{ displayName() }}</span>
        <span class="value" [class.idle]="isIdle()" [class.pill]="isState()" [class.off]="isOff()">{{ displayValue() }}</span>
      </div>
    }
  `,
})
export class ModalValueLineComponent extends AbstractModalLine {
  readonly leftColumnWidth = input<number>();
  readonly textIndent = input<TextIndentation>(TextIndentation.NONE);
  readonly valueCallback = input.required<(currentData: CurrentValues) => string>();
  readonly channelsToSubscribe = input.required<readonly ChannelAddress[]>();

  override readonly displayValue = signal('');

  constructor() {
    super();
    effect(onCleanup => {
      const edge = this.edge();
      const channels = this.channelsToSubscribe();
      if (edge && this.isAllowed(edge)) {
        onCleanup(untracked(() => this.follow(edge, channels, values => this.displayValue.set(this.valueCallback()(values)))));
      }
    });
  }
}
