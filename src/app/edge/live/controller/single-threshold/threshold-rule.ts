import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';

/** The properties of a relay that follows one channel. */
export interface ThresholdProperties {
  readonly inputChannelAddress?: string;
  /** In the unit of the input. On the grid's power alone, a negative one watches what is sold. */
  readonly threshold?: number;
  readonly switchedLoadPower?: number;
  readonly invert?: boolean;
}

/** The inputs that the user can choose, in the order of the list. */
export const INPUTS = {
  SOC: { address: '_sum/EssSoc', text: 'General.soc' },
  PRODUCTION: { address: '_sum/ProductionActivePower', text: 'General.production' },
  GRIDSELL: { address: '_sum/GridActivePower', text: 'General.gridSell' },
  GRIDBUY: { address: '_sum/GridActivePower', text: 'General.gridBuy' },
} as const;

export type InputMode = keyof typeof INPUTS | 'OTHER';

export function isInList(input: string | undefined): input is keyof typeof INPUTS {
  return !!input && Object.hasOwn(INPUTS, input);
}

export function getInputMode({ inputChannelAddress, threshold }: ThresholdProperties): InputMode | undefined {
  switch (inputChannelAddress) {
    case INPUTS.SOC.address:
      return 'SOC';
    case INPUTS.PRODUCTION.address:
      return 'PRODUCTION';
    case INPUTS.GRIDBUY.address:
      return !threshold ? 'OTHER' : threshold < 0 ? 'GRIDSELL' : 'GRIDBUY';
    default:
      return inputChannelAddress ? 'OTHER' : undefined;
  }
}

/** Names an input by its address. */
export function otherInputText(translate: Translate, { inputChannelAddress = '-' }: ThresholdProperties): string {
  return `${translate.instant('Edge.Index.Widgets.Singlethreshold.other')} (${inputChannelAddress})`;
}

/** What the input reads in the user's terms: what is sold and what is bought are both amounts. */
export function amountOf(mode: keyof typeof INPUTS, value: Value): Value {
  return value == null || !mode.startsWith('GRID') ? value : Math.max(0, mode === 'GRIDSELL' ? -value : value);
}

/** When the relay will switch next: the key of the words, and the amount. Nothing for the grid's power without a direction. */
export function nextSwitch(properties: ThresholdProperties, isOn: boolean): { text: string; amount: number } | undefined {
  const { inputChannelAddress, threshold, switchedLoadPower = 0, invert = false } = properties;
  const isGrid = inputChannelAddress === INPUTS.GRIDBUY.address;
  if (threshold == null || (isGrid && threshold === 0)) {
    return undefined;
  }
  // The words speak of the amount: below a negative power of the grid, more than that is sold.
  const isOnAbove = (isGrid && threshold < 0) === invert;
  const action = isOn ? (isOnAbove ? 'switchOffBelow' : 'switchOffAbove') : isOnAbove ? 'switchOnAbove' : 'switchOnBelow';
  // A running load shows in the grid's power.
  const amount = isGrid ? Math.abs(threshold) - (isOn ? switchedLoadPower : 0) : threshold;
  return { text: `Edge.Index.Widgets.Singlethreshold.${action}`, amount };
}
