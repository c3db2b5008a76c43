/*
 * Opens three pages of the movara settings directly by address; the analysis takes its price of 33
 * from the query.
 */
import type { Screen } from './screen.ts';

const START = '/device/edge66/settings/movara';

export default [
  { name: 'start', path: START, shows: 'ax-movara .action' },
  { name: 'price', path: `${START}/batteryExtension/electricityPriceChoice`, shows: 'ax-electricity-price-selection input' },
  { name: 'analysis', path: `${START}/batteryExtension?electricityPrice=33`, shows: 'ax-grid-buy-chart .legend button' },
] satisfies Screen[];
