import { Language } from '@shared/type/language';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { type Digits, formatNumber } from '@shared/format/format-number';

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

/** One line of a schedule chart's tooltip. Null leaves the line out, while undefined would bring the chart's own text. */
export function getLabel(value: Value, label: string, translate: Translate, currencyLabel = ''): string | null {
  if (value == null || !Number.isFinite(value)) {
    return null;
  }
  const line = (digits: Digits, unit: string) => `${label}: ${formatNumber(value, digits, Language.numberLocale())} ${unit}`;
  if (label === translate.instant('General.soc')) {
    return line('1.0-0', '%');
  }
  const isPrice = Object.values(STATE_TEXTS).some(key => label === translate.instant(key));
  return isPrice ? line('1.0-4', currencyLabel) : line('1.0-2', 'kW');
}

export function getChartHeight(isSmartphoneResolution: boolean): number {
  return window.innerHeight / (isSmartphoneResolution ? 3 : 4);
}
