import { Validators } from '@angular/forms';
import { type FormRules, WHOLE_WATTS } from '@shared/components/modal/own-form';
import { getInputMode, INPUTS, type InputMode, type ThresholdProperties } from './threshold-rule';

/** What the dialog holds. Its threshold is an amount: the sign for what is sold is added on the way to the site. */
export interface ThresholdEntries {
  readonly switchedLoadPower?: number | null;
  readonly threshold?: number | null;
  readonly inputMode?: InputMode;
}

const wholeFrom = (least: number) => [Validators.required, Validators.min(least), Validators.pattern(/^[1-9][0-9]*$/)];

export const THRESHOLD_FORM: FormRules = {
  controls: {
    minimumSwitchingTime: { validators: wholeFrom(5) },
    switchedLoadPower: WHOLE_WATTS,
    threshold: {
      validators: wholeFrom(1),
      toField: stored => (getInputMode(stored) === 'GRIDSELL' ? -Number(stored['threshold']) : stored['threshold']),
      toWire: (amount, { inputMode }) => (inputMode === 'GRIDSELL' ? -Number(amount) : amount),
    },
    inputMode: { property: 'inputChannelAddress', toField: getInputMode, toWire: mode => INPUTS[mode as keyof typeof INPUTS].address },
    // Buttons have texts as their values.
    invert: { toField: ({ invert }) => String(invert), toWire: invert => invert === 'true' },
  },
  relation: {
    holds: ({ threshold, switchedLoadPower }) => Number(threshold) > Number(switchedLoadPower),
    message: 'Edge.Index.Widgets.Singlethreshold.relationError',
  },
};

const MIDDLE_SOC = 50;

/** What has to be written along with a newly chosen input: its load, and the threshold where its sign or its size no longer fits. */
export function consequencesOfInput(entries: ThresholdEntries, stored: ThresholdProperties): ThresholdEntries {
  const { inputMode, threshold, switchedLoadPower } = entries;
  const storedThreshold = stored.threshold ?? 0;
  const load = { switchedLoadPower: inputMode === 'SOC' || inputMode === 'PRODUCTION' ? 0 : switchedLoadPower };
  if (inputMode === 'SOC' && Math.max(Math.abs(storedThreshold), threshold ?? 0) > 100) {
    return { ...load, threshold: MIDDLE_SOC };
  }
  return inputMode === 'GRIDSELL' || storedThreshold < 0 ? { ...load, threshold } : load;
}
