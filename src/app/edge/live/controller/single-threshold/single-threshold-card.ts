/*
 * Shows the state and mode of a relay and, in automatic mode, the input it depends on and the
 * value at which it switches next. The controller's properties hold the rule, while the values of
 * the output and input channels tell the present situation. The lines are computed from these two
 * sources, so nothing has to be updated by hand. For an input outside the known list, the unit has
 * to be fetched from the site before amounts can be shown in full.
 */
import { Component, computed } from '@angular/core';
import apertureOutline from 'ionicons-svg/aperture-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputState } from '@shared/edge/modes';
import { inputOf, isSwitchedOn, outputOf } from '@shared/edge/outputs';
import { exactValue } from '@shared/format/exact-value';
import { CONVERT_TO_PERCENT, CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { lastKnown } from '../last-known';
import { ModeLineComponent } from '../mode-line';
import { unitOfInput } from './input-unit';
import { getInputMode, INPUTS, nextSwitch, otherInputText, type ThresholdProperties } from './threshold-rule';

/** A relay that follows one channel, and the value at which it will switch next. */
@Component({
  selector: 'ax-single-threshold-card',
  imports: [CARD_COMPONENTS, ModeLineComponent],
  template: `
    <ax-flat-widget
      [title]="component()?.alias"
      [icon]="{ name: state()?.meaning === 'running' ? 'aperture-outline' : 'radio-button-off-outline', color: 'normal' }"
      [popup]="openPopup"
    >
      <ax-flat-widget-line [name]="'General.state' | translate" [state]="state()" value="-" />
      <ax-mode-line [mode]="mode()" />
      @if (mode() === 'AUTOMATIC') {
        <ax-flat-widget-line
          class="address"
          [name]="'Edge.Index.Widgets.Singlethreshold.dependendOn' | translate"
          [value]="dependendOn()"
        />
        @if (isOtherInputAddress()) {
          <ax-flat-widget-line [name]="'General.currentValue' | translate" [value]="otherValue()" />
        }
        @if (switching(); as switching) {
          <ax-flat-widget-line [name]="switching.text | translate" [value]="switching.value" />
        }
      }
    </ax-flat-widget>
  `,
  styles: `
    /* A channel's address is one long word: it gets a line of its own. */
    .address ::ng-deep .value {
      max-width: 100%;
    }
  `,
})
export class Controller_Io_ChannelSingleThresholdComponent extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./single-threshold-popup'));

  /**
   * The empty object covers the time in which no component is known, so that the fields below
   * needn't check for it.
   */
  private readonly properties = computed((): ThresholdProperties => this.component()?.properties ?? {});
  private readonly output = computed(() => this.values()[String(outputOf(this.component()))]);

  protected readonly state = lastKnown(() => outputState(this.output()));
  /**
   * Comes from a channel, unlike the rest of the rule, so getChannelIds has to list it.
   */
  protected readonly mode = computed(() => this.textAt(this.own('_PropertyMode')));
  private readonly inputMode = computed(() => getInputMode(this.properties()) ?? 'OTHER');
  /**
   * Only an input outside the list has to be asked about. For the others the address is undefined,
   * and unitOfInput gives an empty unit without a request. It injects a service, so it has to be
   * called while the component is being constructed.
   */
  private readonly unit = unitOfInput(computed(() => (this.inputMode() === 'OTHER' ? inputOf(this.component())?.toString() : undefined)));
  /** The grid with a threshold of 0 is neither bought nor sold power, but no other channel either. */
  protected readonly isOtherInputAddress = computed(
    () => this.inputMode() === 'OTHER' && this.properties().inputChannelAddress !== INPUTS.GRIDBUY.address,
  );
  protected readonly dependendOn = computed(() => {
    const { translate } = this.service;
    const mode = this.inputMode();
    if (mode !== 'OTHER') {
      return translate.instant(INPUTS[mode].text);
    }
    // The grid with a threshold of 0 gets no text, as neither buying nor selling describes it.
    return this.isOtherInputAddress() ? otherInputText(translate, this.properties()) : '';
  });
  /**
   * Until the site has told the unit, the value is shown without one.
   */
  protected readonly otherValue = computed(() => exactValue(this.values()[String(inputOf(this.component()))], this.unit() ?? ''));
  protected readonly switching = computed(() => {
    const isOn = isSwitchedOn(this.output());
    // An unknown output isn't the same as one that is off: with undefined, no next switch is
    // worked out, and the template leaves out its line.
    const next = isOn === undefined ? undefined : nextSwitch(this.properties(), isOn);
    return next && { text: next.text, value: this.format(next.amount) };
  });

  constructor() {
    super();
    addIcons({ apertureOutline, radioButtonOffOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    // The input is listed so that otherValue finds its value. Either address can be undefined,
    // hence the filter.
    return [outputOf(this.component()), inputOf(this.component())].filter(channel => !!channel);
  }

  protected override getChannelIds(): string[] {
    return ['_PropertyMode'];
  }

  private format(amount: number): string {
    // An amount means nothing without its input: 50 is a percentage for SOC, but watts for the
    // grid or production, which are converted to kilowatts.
    switch (this.inputMode()) {
      case 'SOC':
        return CONVERT_TO_PERCENT(amount);
      case 'OTHER':
        return exactValue(amount, this.unit() ?? '');
      default:
        return CONVERT_WATT_TO_KILOWATT(amount);
    }
  }
}
