/*
 * Derives from four channels of the controller which state to show and which charge limit goes
 * with it. The caller passes the function that reads a channel; if that reads signals, the result
 * follows them. A linked signal remembers the last delay state that has words, and a computed lets
 * avoided feed-in take its place.
 */
import { computed, linkedSignal, type Signal } from '@angular/core';
import { quiet, running, type ShownState } from '@shared/type/state';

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

export enum SellToGridLimitState {
  UNDEFINED = -1,
  ACTIVE_LIMIT_FIXED = 0,
  NO_LIMIT = 1,
  NO_FEASABLE_SOLUTION = 2,
  ACTIVE_LIMIT_CONSTRAINT = 3,
  DISABLED = 4,
  NOT_STARTED = 5,
}

/**
 * DISABLED has no entry, so it leaves the former state standing, just as null does.
 */
const DELAY_STATES = new Map<unknown, ShownState>([
  [DelayChargeState.UNDEFINED, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.notDefined')],
  [DelayChargeState.ACTIVE_LIMIT, running('Edge.Index.Widgets.GridOptimizedCharge.State.chargeLimitActive')],
  [DelayChargeState.NO_REMAINING_TIME, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.passedEndTime')],
  [DelayChargeState.NO_REMAINING_CAPACITY, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.storageAlreadyFull')],
  [DelayChargeState.TARGET_MINUTE_NOT_CALCULATED, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.endTimeNotCalculated')],
  [DelayChargeState.NO_FEASABLE_SOLUTION, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.noLimitPossible')],
  [DelayChargeState.NO_CHARGE_LIMIT, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.noLimitActive')],
  [DelayChargeState.NOT_STARTED, quiet('Edge.Index.Widgets.GridOptimizedCharge.State.noLimitActive')],
  [DelayChargeState.AVOID_LOW_CHARGING, running('Edge.Index.Widgets.GridOptimizedCharge.chargingDelayed')],
]);

/**
 * chargeState takes the values apart by position, so a change of this order must be made there
 * too.
 */
export const STATE_CHANNELS = [
  'DelayChargeState',
  'SellToGridLimitState',
  'DelayChargeMaximumChargeLimit',
  'SellToGridLimitMinimumChargeLimit',
];

export interface ChargeState {
  /** Whether the storage takes what the site may not sell. That counts more than the delay. */
  readonly isAvoided: boolean;
  /** There is none until the controller has told one that has words. */
  readonly shown: ShownState | undefined;
  /**
   * Null if no most charge is known. While feed-in is avoided there is a limit even when its power
   * is null.
   */
  readonly limit: { readonly name: string; readonly power: number | null } | null;
}

/** What the controller does, by its channels. A delay state without words of its own leaves the former one. */
export function chargeState(read: (channelId: string) => number | null): Signal<ChargeState> {
  // A 0 gives chargeLimitActive; a 6 after it finds no words, and former.value keeps them. With
  // nothing before, the result is undefined.
  const delayState = linkedSignal<number | null, ShownState | undefined>({
    source: () => read('DelayChargeState'),
    computation: (state, former) => DELAY_STATES.get(state) ?? former?.value,
  });
  return computed(() => {
    const [delay, sellLimit, maximum, minimum] = STATE_CHANNELS.map(read);
    // Read even if feed-in is avoided: a linked signal computes only when read, and would
    // otherwise miss the delay states told meanwhile.
    const shown = delayState();
    // A fixed limit counts at once, a constraint only if the delay sets no limit and the least
    // charge is above 0. With sell state 3 and 500 W, delay state 5 means avoided, while 0 leaves
    // the delay's limit in place.
    const isAvoided =
      sellLimit === SellToGridLimitState.ACTIVE_LIMIT_FIXED ||
      (sellLimit === SellToGridLimitState.ACTIVE_LIMIT_CONSTRAINT && delay !== DelayChargeState.ACTIVE_LIMIT && (minimum ?? 0) > 0);
    return isAvoided
      ? {
          isAvoided,
          shown: running('Edge.Index.Widgets.GridOptimizedCharge.State.gridFeedInLimitationIsAvoided'),
          limit: { name: 'Edge.Index.Widgets.GridOptimizedCharge.minimumCharge', power: minimum },
        }
      : {
          isAvoided,
          shown,
          limit: maximum === null ? null : { name: 'Edge.Index.Widgets.GridOptimizedCharge.maximumCharge', power: maximum },
        };
  });
}
