import { Validators } from '@angular/forms';
import { type FormRules, WHOLE_WATTS } from '@shared/components/modal/own-form';
import type { SettingsForm } from '@shared/components/modal/settings-form';
import { getInputMode, INPUTS, type InputMode, type ThresholdProperties } from './threshold-rule';

/**
 * What the dialog holds: the rule as its user reads it. Its threshold is an amount, and the relay switches on above or below it.
 * What is sold is negative at the site, where the threshold then has a sign and "above" is the inverted rule.
 */
export interface ThresholdEntries {
  readonly switchedLoadPower?: number | null;
  readonly threshold?: number | null;
  readonly inputMode?: InputMode;
  readonly invert?: 'above' | 'below';
}

const wholeFrom = (least: number) => [Validators.required, Validators.min(least), Validators.pattern(/^[1-9][0-9]*$/)];

const isSold = (inputMode: unknown) => inputMode === 'GRIDSELL';

/** Only these inputs can feel the load that the relay switches. */
export function mayMeasureLoad(inputMode: InputMode | undefined): boolean {
  return inputMode !== 'SOC' && inputMode !== 'PRODUCTION';
}

/** `unit` is that of the threshold. */
export function thresholdForm(unit: () => string): FormRules {
  return {
    controls: {
      minimumSwitchingTime: { validators: wholeFrom(5) },
      switchedLoadPower: WHOLE_WATTS,
      threshold: {
        validators: wholeFrom(1),
        toField: stored => (isSold(getInputMode(stored)) ? -Number(stored['threshold']) : stored['threshold']),
        toWire: (amount, { inputMode }) => (isSold(inputMode) ? -Number(amount) : amount),
      },
      inputMode: { property: 'inputChannelAddress', toField: getInputMode, toWire: mode => INPUTS[mode as keyof typeof INPUTS].address },
      invert: {
        toField: stored => (Boolean(stored['invert']) === isSold(getInputMode(stored)) ? 'above' : 'below'),
        toWire: (side, { inputMode }) => (side === 'above') === isSold(inputMode),
      },
    },
    relation: {
      holds: ({ inputMode, threshold, switchedLoadPower }) =>
        unit() !== 'W' || !mayMeasureLoad(inputMode as InputMode) || Number(threshold) > Number(switchedLoadPower),
      message: 'Edge.Index.Widgets.Singlethreshold.relationError',
    },
  };
}

/** A newly chosen input takes along what has to be written with it. */
export function followInput(settings: SettingsForm, stored: () => ThresholdProperties): void {
  settings.group.controls['inputMode'].valueChanges.subscribe(() => {
    for (const [name, value] of Object.entries(consequencesOfInput(settings.group.getRawValue(), stored()))) {
      settings.change(name, value);
    }
  });
}

const MIDDLE_SOC = 50;

/** The load, the threshold where its sign or its size no longer fits, and the side where the site calls the same one by its opposite. */
function consequencesOfInput(entries: ThresholdEntries, stored: ThresholdProperties): ThresholdEntries {
  const { inputMode, threshold, switchedLoadPower, invert } = entries;
  const storedThreshold = stored.threshold ?? 0;
  const isTooLarge = inputMode === 'SOC' && Math.max(Math.abs(storedThreshold), threshold ?? 0) > 100;
  return {
    switchedLoadPower: mayMeasureLoad(inputMode) ? switchedLoadPower : 0,
    ...(isTooLarge ? { threshold: MIDDLE_SOC } : (isSold(inputMode) || storedThreshold < 0) && { threshold }),
    ...(isSold(inputMode) !== isSold(getInputMode(stored)) && { invert }),
  };
}
