/** Behind a price of one kilowatt hour. */
export enum Label {
  CENT_PER_KWH = 'Cent/kWh',
  OERE_PER_KWH = 'Öre/kWh',
  RAPPEN_PER_KWH = 'Rp./kWh',
}

/** At the axis of a chart. */
export enum Unit {
  CENT = 'Cent',
  OERE = 'Öre',
  RAPPEN = 'Rp.',
}

interface Currency {
  label: Label;
  unit: Unit;
}

const CENT: Currency = { label: Label.CENT_PER_KWH, unit: Unit.CENT };

/** By the code in the "currency" property of the component "_meta". Every other currency counts in cents. */
const CURRENCIES = new Map<string | null | undefined, Currency>([
  ['SEK', { label: Label.OERE_PER_KWH, unit: Unit.OERE }],
  ['CHF', { label: Label.RAPPEN_PER_KWH, unit: Unit.RAPPEN }],
]);

export function getCurrencyLabelByCurrency(currency: string | null | undefined): Label {
  return (CURRENCIES.get(currency) ?? CENT).label;
}

export function getChartCurrencyUnitLabel(currency: string | null | undefined): Unit {
  return (CURRENCIES.get(currency) ?? CENT).unit;
}
