/*
 * Lets a user edit the rule by which a relay follows a channel. The form's entries drive the
 * display: the chosen input decides the unit, the current value and the labels of both switching
 * directions, even before anything is written. thresholdForm converts between the stored
 * properties and these entries, and followInput adjusts the other entries when the input changes.
 * That subscription needs a finished form, so it is made in onIsInitialized.
 */
import { Component, computed } from '@angular/core';
import arrowDownOutline from 'ionicons-svg/arrow-down-outline.svg' with { loader: 'text' };
import arrowUpOutline from 'ionicons-svg/arrow-up-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { AbstractModal, MODAL_COMPONENTS } from '@shared/components/modal/modal-components';
import type { FormRules } from '@shared/components/modal/own-form';
import { outputState } from '@shared/edge/modes';
import { inputOf, outputOf } from '@shared/edge/outputs';
import { exactValue } from '@shared/format/exact-value';
import { unitvalue } from '@shared/format/unitvalue';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { modeButtons } from '../mode-buttons';
import { StateLineComponent } from '../state-line';
import { unitOfInput } from './input-unit';
import { followInput, mayMeasureLoad, type ThresholdEntries, thresholdForm } from './threshold-form';
import { amountOf, INPUTS, isInList, otherInputText } from './threshold-rule';

@Component({
  selector: 'ax-single-threshold-popup',
  imports: [MODAL_COMPONENTS, StateLineComponent],
  templateUrl: './single-threshold-popup.html',
  styles: `
    .sentences ::ng-deep ion-label {
      line-height: 1.25;
      white-space: normal;
    }
  `,
})
export default class Controller_Io_ChannelSingleThresholdModalComponent extends AbstractModal {
  protected readonly modes = modeButtons(this.service.translate, { on: 'ON', automatic: 'AUTOMATIC', off: 'OFF' });
  /**
   * The keys of INPUTS become the form's values for inputMode. They contain no slash, by which
   * otherInput recognises an address.
   */
  protected readonly inputs = Object.entries(INPUTS).map(([value, { text }]) => ({ value, name: this.service.translate.instant(text) }));

  private readonly entries = computed((): ThresholdEntries => this.settings()?.values() ?? {});

  /**
   * Looks at the stored mode, not at the form, so a choice that hasn't been written yet has no
   * effect here.
   */
  protected readonly isAutomatic = computed(() => this.component()?.properties['mode'] === 'AUTOMATIC');
  protected readonly state = computed(() => outputState(this.values()[String(outputOf(this.component()))]));
  protected readonly inputMode = computed(() => this.entries().inputMode);
  /** The address of one that isn't in the list. */
  private readonly otherInput = computed(() => (this.inputMode()?.includes('/') ? this.inputMode() : undefined));
  protected readonly otherText = computed(() => {
    const inputChannelAddress = this.otherInput();
    return inputChannelAddress && otherInputText(this.service.translate, { inputChannelAddress });
  });
  protected readonly hasLoad = computed(() => mayMeasureLoad(this.inputMode()));
  private readonly otherUnit = unitOfInput(this.otherInput);
  /**
   * Undefined for another input until the site has answered. Meanwhile thresholdForm compares the
   * threshold with the load as if it were in watts, and shownUnit stays empty.
   */
  private readonly unit = computed(() => (this.inputMode() === 'SOC' ? '%' : this.otherInput() ? this.otherUnit() : 'W'));
  protected readonly shownUnit = computed(() => this.unit() ?? '');
  protected readonly threshold = computed(() => this.format(this.entries().threshold));
  protected readonly currentValue = computed(() => {
    const mode = this.inputMode();
    // Buying and selling share one grid channel, so amountOf needs the mode besides the number.
    // For another input, the mode is the address itself and thus the key of its value.
    return this.format(isInList(mode) ? amountOf(mode, this.numberAt(INPUTS[mode].address)) : this.values()[mode ?? '']);
  });

  protected readonly behaviours = computed(() => {
    // The label contains the entered threshold, so it follows that field while the user types.
    const name = (key: string) => `${this.service.translate.instant(key)} ${this.threshold()}`;
    return [
      { name: name('Edge.Index.Widgets.Singlethreshold.switchOnAbove'), value: 'above', icon: { name: 'arrow-up-outline' } },
      { name: name('Edge.Index.Widgets.Singlethreshold.switchOnBelow'), value: 'below', icon: { name: 'arrow-down-outline' } },
    ];
  });

  constructor() {
    super();
    addIcons({ arrowDownOutline, arrowUpOutline });
  }

  /** All that can be chosen, so that a new choice shows its value at once. */
  protected override getChannelAddresses(): ChannelAddress[] {
    // GRIDSELL is left out because it has the same address as GRIDBUY.
    const choices = [INPUTS.SOC, INPUTS.PRODUCTION, INPUTS.GRIDBUY].map(({ address }) => ChannelAddress.fromString(address));
    return [outputOf(this.component()), inputOf(this.component()), ...choices].filter(channel => !!channel);
  }

  protected override getFormRules(): FormRules {
    // Passes the signal, not its present value: the relation reads the unit at each check and so
    // notices one that arrives after the form was built.
    return thresholdForm(this.unit);
  }

  protected override onIsInitialized(): void {
    // The properties go in as a function, so that each new choice is compared with what is stored
    // at that moment. The settings and the component both have to exist by now.
    followInput(this.settings()!, () => this.component()!.properties);
  }

  private format(value: ChannelValue): string {
    return (this.otherInput() ? exactValue : unitvalue)(value, this.shownUnit());
  }
}
