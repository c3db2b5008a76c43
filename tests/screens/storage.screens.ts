/*
 * Lists screens of one device and its neighbours, each as a name, an address, steps to take there
 * and a selector to wait for. Popups start from a card on the live page, charts are opened
 * straight by their address, and the scrolled pages bring one card into view first.
 */
import type { Screen } from './screen.ts';

const FARM = '/device/edge20';
/**
 * Matches a legend button only inside an element whose aria-busy is false, so a chart still
 * loading does not count as drawn.
 */
const DRAWN = 'ax-chart-view [aria-busy=false] .legend button';
const card = (alias: string) => `.card:has(h2:text-is("${alias}"))`;

/**
 * The card is the first step, and further steps follow in the order given. A chart inside needs
 * its own selector, because the default accepts any child of the popup body.
 */
const popup = (name: string, alias: string, shows = '.popup-body > *', ...steps: string[]): Screen => ({
  name,
  path: `${FARM}/live`,
  steps: [card(alias), ...steps],
  shows,
});

const chart = (name: string, path: string): Screen => ({ name: `chart of ${name}`, path: `/device/${path}`, shows: DRAWN });

const scrolledTo = (name: string, page: string, alias: string): Screen => ({
  name,
  path: `${FARM}/${page}`,
  // The inner page is the browser page and hides the string of the same name.
  steps: page => page.locator(card(alias)).evaluate(element => element.scrollIntoView()),
  shows: `${card('Dynamischer Stromtarif')} .value:not(.idle)`,
});

export default [
  scrolledTo('cards', 'live', 'Modbus/TCP'),
  scrolledTo('tiles', 'history', 'Modbus/TCP'),
  popup('peak shaving', 'Lastspitzenkappung'),
  popup('peak shaving by phase', 'Phasengenaue Kappung'),
  popup('peak shaving in a time slot', 'Kappung am Abend'),
  popup('delayed selling', 'Verzögerte Einspeisung'),
  popup('tariff', 'Dynamischer Stromtarif', `.popup ${DRAWN}`),
  popup('optimized charge', 'Netzdienliche Beladung', `.popup ${DRAWN}`),
  popup('optimized charge by hand', 'Netzdienliche Beladung', 'ion-picker-column', '.popup ion-segment-button', 'ax-time-field button'),
  popup('modbus', 'Modbus/TCP'),
  chart('tariff', 'edge23/history/ctrlEssTimeOfUseTariff0/scheduleChart'),
  chart('optimized charge', 'edge0/history/ctrlGridOptimizedCharge0/gridOptimizedChargeChart'),
  chart('modbus', 'edge20/history/ctrlApiModbusTcp0/modbusTcpApi'),
  chart('peak shaving', 'edge21/history/ctrlPeakShaving0/symmetricpeakshavingchart'),
  chart('peak shaving by phase', 'edge20/history/ctrlAsymmetricPeakShaving0/asymmetricpeakshavingchart'),
  chart('peak shaving in a time slot', 'edge20/history/ctrlTimeslotPeakshaving0/timeslotpeakshavingchart'),
  chart('delayed selling', 'edge22/history/ctrlDelayedSellToGrid0/delayedselltogridchart'),
] satisfies Screen[];
