import { computed, linkedSignal, type Signal } from '@angular/core';

export enum DelayChargeState {
  UNDEFINED = -1,
  ACTIVE_LIMIT = 0,
  NO_REMAINING_TIME = 1,
  NO_REMAINING_CAPACITY = 2,
  TARGET_MINUTE_NOT_CALCULATED = 3,
  NO_FEASABLE_SOLUTION = 4,
  NO_CHARGE_LIMIT = 5,
  DISABLED = 6,
  NOT_STARTED = 7,
  AVOID_LOW_CHARGING = 8,
}

enum SellToGridLimitState {
  ACTIVE_LIMIT_FIXED = 0,
  ACTIVE_LIMIT_CONSTRAINT = 3,
}

const DELAY_TEXTS = new Map<unknown, string>([
  [DelayChargeState.UNDEFINED, 'Edge.Index.Widgets.GridOptimizedCharge.State.notDefined'],
  [DelayChargeState.ACTIVE_LIMIT, 'Edge.Index.Widgets.GridOptimizedCharge.State.chargeLimitActive'],
  [DelayChargeState.NO_REMAINING_TIME, 'Edge.Index.Widgets.GridOptimizedCharge.State.passedEndTime'],
  [DelayChargeState.NO_REMAINING_CAPACITY, 'Edge.Index.Widgets.GridOptimizedCharge.State.storageAlreadyFull'],
  [DelayChargeState.TARGET_MINUTE_NOT_CALCULATED, 'Edge.Index.Widgets.GridOptimizedCharge.State.endTimeNotCalculated'],
  [DelayChargeState.NO_FEASABLE_SOLUTION, 'Edge.Index.Widgets.GridOptimizedCharge.State.noLimitPossible'],
  [DelayChargeState.NO_CHARGE_LIMIT, 'Edge.Index.Widgets.GridOptimizedCharge.State.noLimitActive'],
  [DelayChargeState.NOT_STARTED, 'Edge.Index.Widgets.GridOptimizedCharge.State.noLimitActive'],
  [DelayChargeState.AVOID_LOW_CHARGING, 'Edge.Index.Widgets.GridOptimizedCharge.chargingDelayed'],
]);

export const STATE_CHANNELS = [
  'DelayChargeState',
  'SellToGridLimitState',
  'DelayChargeMaximumChargeLimit',
  'SellToGridLimitMinimumChargeLimit',
];

export interface ChargeState {
  /** Whether the storage takes what the site may not sell. That counts more than the delay. */
  readonly isAvoided: boolean;
  /** The key of the text. There is none until the controller has told a state that has one. */
  readonly text: string | undefined;
  readonly limit: { readonly name: string; readonly power: number | null } | null;
}

/** What the controller does, by its channels. A delay state without a text of its own leaves the former one. */
export function chargeState(read: (channelId: string) => number | null): Signal<ChargeState> {
  const delayText = linkedSignal<number | null, string | undefined>({
    source: () => read('DelayChargeState'),
    computation: (state, former) => DELAY_TEXTS.get(state) ?? former?.value,
  });
  return computed(() => {
    const [delay, sellLimit, maximum, minimum] = STATE_CHANNELS.map(read);
    const text = delayText();
    const isAvoided =
      sellLimit === SellToGridLimitState.ACTIVE_LIMIT_FIXED ||
      (sellLimit === SellToGridLimitState.ACTIVE_LIMIT_CONSTRAINT && delay !== DelayChargeState.ACTIVE_LIMIT && (minimum ?? 0) > 0);
    return isAvoided
      ? {
          isAvoided,
          text: 'Edge.Index.Widgets.GridOptimizedCharge.State.gridFeedInLimitationIsAvoided',
          limit: { name: 'Edge.Index.Widgets.GridOptimizedCharge.minimumCharge', power: minimum },
        }
      : {
          isAvoided,
          text,
          limit: maximum === null ? null : { name: 'Edge.Index.Widgets.GridOptimizedCharge.maximumCharge', power: maximum },
        };
  });
}
