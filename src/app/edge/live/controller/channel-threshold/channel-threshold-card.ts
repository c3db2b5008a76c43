import { Component, computed } from '@angular/core';
import helpOutline from 'ionicons-svg/help-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import radioButtonOnOutline from 'ionicons-svg/radio-button-on-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputOf } from '@shared/edge/outputs';
import type { ChannelAddress } from '@shared/type/channel-address';
import { lastKnown } from '../last-known';
import { outputText } from '../load-texts';

/** A relay that the site switches between two thresholds. There is nothing to set. */
@Component({
  selector: 'ax-channel-threshold-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget
      [title]="alias() || ('Edge.Index.Widgets.Channeltreshold.TITLE' | translate)"
      [icon]="{ name: icon() ?? 'help-outline', color: 'normal' }"
    >
      <ax-flat-widget-line
        [name]="'Edge.Index.Widgets.Channeltreshold.output' | translate"
        [value]="state() ?? '?' | translate"
        [isState]="!!state()"
      />
    </ax-flat-widget>
  `,
})
export class Controller_ChannelthresholdComponent extends AbstractFlatWidget {
  private readonly output = computed(() => this.values()[String(outputOf(this.component()))]);
  /** A component that nobody has named bears its id as its alias. */
  protected readonly alias = computed(() => this.component()?.alias !== this.componentId() && this.component()?.alias);
  protected readonly state = lastKnown(() => outputText(this.output()));
  protected readonly icon = lastKnown(() =>
    this.output() == null ? 'help-outline' : outputText(this.output(), 'radio-button-on-outline', 'radio-button-off-outline'),
  );

  constructor() {
    super();
    addIcons({ helpOutline, radioButtonOffOutline, radioButtonOnOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return [outputOf(this.component())].filter(channel => !!channel);
  }
}
