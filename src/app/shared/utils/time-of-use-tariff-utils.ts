import { formatNumber } from '@shared/format/format-number';
import { Language } from '@shared/type/language';
import { quiet, running, type ShownState } from '@shared/type/state';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';

/** What the controller plans for a quarter of an hour. No device knows a state 2. */
export enum State {
  DelayDischarge = 0,
  Balancing = 1,
  ChargeGrid = 3,
}

/** While the storage balances, as it does without a tariff, the controller rests. */
export const TARIFF_STATES: Record<State, ShownState> = {
  [State.DelayDischarge]: running('Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.DELAY_DISCHARGE'),
  [State.Balancing]: quiet('Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.BALANCING'),
  [State.ChargeGrid]: running('Edge.Index.Widgets.TIME_OF_USE_TARIFF.STATE.CHARGE_GRID'),
};

/** A quarter of an hour in which the state changed holds a mean. */
export function tariffState(state: Value): ShownState | undefined {
  return state == null ? undefined : (TARIFF_STATES[Math.round(state) as State] ?? TARIFF_STATES[State.Balancing]);
}

/** From the price of a megawatt hour to hundredths for a kilowatt hour. */
export function formatPrice(price: Value): number | null {
  return price == null || isNaN(price) ? null : Math.round(price * 1000) / 10_000;
}

/** What a chart of plans says of one value. Its name tells what it is: a state of charge, the price in one of the states, or a power. */
export function getLabel(value: Value, label: string, translate: Translate, currencyLabel?: string): string | null {
  if (value == null || !Number.isFinite(value)) {
    return null;
  }
  const locale = Language.numberLocale();
  if (label === translate.instant('General.soc')) {
    return `${label}: ${formatNumber(value, '1.0-0', locale)} %`;
  }
  return Object.values(TARIFF_STATES).some(({ text }) => label === translate.instant(text))
    ? `${label}: ${formatNumber(value, '1.0-4', locale)} ${currencyLabel}`
    : `${label}: ${formatNumber(value, '1.0-2', locale)} kW`;
}

export function getChartHeight(isSmartphoneResolution: boolean): number {
  return window.innerHeight / (isSmartphoneResolution ? 3 : 4);
}
