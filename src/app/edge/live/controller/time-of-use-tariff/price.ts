/*
 * Puts a price into words with the label of the currency that the site's configuration names, so
 * that card and popup show it alike.
 */
import type { EdgeConfig } from '@shared/edge/edge-config';
import { CONVERT_PRICE_TO_CENT_PER_KWH } from '@shared/format/value-texts';
import { getCurrencyLabelByCurrency } from '@shared/type/currency';
import type { Value } from '@shared/type/value';

export function priceWithCurrency(price: Value, config: EdgeConfig): string {
  return CONVERT_PRICE_TO_CENT_PER_KWH(2, getCurrencyLabelByCurrency(config.currency))(price);
}
