import type { Value } from '@shared/type/value';

/** What the controller plans for a quarter of an hour. No device knows a state 2. */
export enum State {
  DelayDischarge = 0,
  Balancing = 1,
  ChargeGrid = 3,
}

export const STATE_TEXTS: Record<State, string> = {
  [State.DelayDischarge]: 'Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.DELAY_DISCHARGE',
  [State.Balancing]: 'Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.BALANCING',
  [State.ChargeGrid]: 'Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.CHARGE_GRID',
};

/** From the price of a megawatt hour to hundredths for a kilowatt hour. */
export function formatPrice(price: Value): number | null {
  return price == null || isNaN(price) ? null : Math.round(price * 1000) / 10_000;
}

export function getChartHeight(isSmartphoneResolution: boolean): number {
  return window.innerHeight / (isSmartphoneResolution ? 3 : 4);
}
