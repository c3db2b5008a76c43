import { Validators } from '@angular/forms';
import { type FormRules, WHOLE_WATTS } from '@shared/components/modal/own-form';
import type { SettingsForm } from '@shared/components/modal/settings-form';
import { getInputMode, INPUTS, isInList, type ThresholdProperties } from './threshold-rule';

/**
 * What the dialog holds: the rule as its user reads it. Its threshold is an amount, and the relay switches on above or below it.
 * What is sold is negative at the site, where the threshold then has a sign and "above" is the inverted rule.
 */
export interface ThresholdEntries {
  readonly switchedLoadPower?: number | null;
  readonly threshold?: number | null;
  /** One of the list, or the address of another one. */
  readonly inputMode?: string;
  readonly invert?: 'above' | 'below';
}

const isSold = (inputMode: unknown) => inputMode === 'GRIDSELL';

/** Only these inputs can feel the load that the relay switches. */
export function mayMeasureLoad(inputMode: unknown): boolean {
  return inputMode !== 'SOC' && inputMode !== 'PRODUCTION';
}

/** Together they are one rule. */
const RULE = { reliesOn: ['switchedLoadPower', 'threshold', 'inputMode', 'invert'] };

function inputIn(stored: ThresholdProperties): string | undefined {
  const mode = getInputMode(stored);
  return mode === 'OTHER' ? stored.inputChannelAddress : mode;
}

/** `unit` is that of the threshold. While nobody knows it, it may be that of the load. */
export function thresholdForm(unit: () => string | undefined): FormRules {
  return {
    controls: {
      minimumSwitchingTime: { validators: [Validators.required, Validators.min(5), Validators.pattern(/^[1-9][0-9]*$/)] },
      switchedLoadPower: { ...RULE, ...WHOLE_WATTS },
      threshold: {
        ...RULE,
        validators: [Validators.required],
        toField: stored => (isSold(getInputMode(stored)) ? -Number(stored['threshold']) : stored['threshold']),
        toWire: (amount, { inputMode }) => (isSold(inputMode) ? -Number(amount) : amount),
      },
      inputMode: {
        ...RULE,
        property: 'inputChannelAddress',
        toField: inputIn,
        toWire: input => (isInList(input as string) ? INPUTS[input as keyof typeof INPUTS].address : input),
      },
      invert: {
        ...RULE,
        toField: stored => (Boolean(stored['invert']) === isSold(getInputMode(stored)) ? 'above' : 'below'),
        toWire: (side, { inputMode }) => (side === 'above') === isSold(inputMode),
      },
    },
    relation: [
      {
        // What the client doesn't know may well be below zero, such as a temperature.
        holds: ({ inputMode, threshold }) => !isInList(inputMode as string) || Number(threshold) >= 1,
        message: 'General.inputNotValid',
      },
      {
        holds: ({ inputMode, threshold, switchedLoadPower }) =>
          (unit() ?? 'W') !== 'W' || !mayMeasureLoad(inputMode) || Math.abs(Number(threshold)) > Number(switchedLoadPower),
        message: 'Edge.Index.Widgets.Singlethreshold.relationError',
      },
    ],
  };
}

/** A newly chosen input takes along what has to be written with it. Back at the stored one, all is as it was. */
export function followInput(settings: SettingsForm, stored: () => ThresholdProperties): void {
  let former: unknown;
  settings.group.controls['inputMode'].valueChanges.subscribe(input => {
    if (input === inputIn(stored())) {
      settings.takeBack(RULE.reliesOn);
    } else {
      if (former === 'SOC') {
        // Per cent are no watts.
        settings.takeBack(['threshold']);
      }
      const consequences = consequencesOfInput(settings.group.getRawValue(), stored());
      Object.entries(consequences).forEach(([name, value]) => settings.change(name, value));
    }
    former = input;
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
