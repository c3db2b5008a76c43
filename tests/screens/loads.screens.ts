/*
 * Visits the cards, popups and charts of charging stations on edge30 and of relays and heating
 * devices on edge32. `popup` opens a card by its alias, `chart` goes straight to a history page,
 * and `set` changes the properties of a component before the page opens. Cards further down are
 * scrolled to, which takes a function because it is not a tap.
 */
import type { Site } from '../site.ts';
import type { Screen } from './screen.ts';

/**
 * Copies the properties into the nested form that the peer expects: edge, config, components,
 * component, properties.
 */
const set = (edgeId: string, componentId: string, properties: object) => (site: Site) =>
  site.peer('set', { edges: { [edgeId]: { config: { components: { [componentId]: { properties: { ...properties } } } } } } });

/**
 * The heading must equal the alias as a whole, so 'Hof' does not match a longer name, and the tap
 * waits until the card has a pill that is not idle. `taps` follow the tap on the card, whereas
 * `steps` in `more` would replace that tap, because `more` is spread last.
 */
const popup = (name: string, edgeId: string, alias: string, more: Partial<Screen> & { taps?: string[] } = {}): Screen => ({
  name,
  path: `/device/${edgeId}/live`,
  steps: [`.card:has(h2:text-is("${alias}")):has(.pill:not(.idle))`, ...(more.taps ?? [])],
  shows: 'ion-modal .popup-body .pill:not(.idle)',
  ...more,
});

/**
 * The page may hold the component before or after the chart:
 * 'digitaloutputchart/ctrlIoThreshold0', but 'ctrlChpSoc0/chpsocchart'.
 */
const chart = (name: string, page: string): Screen => ({ name, path: `/device/edge32/history/${page}`, shows: '.legend button' });

export default [
  {
    name: 'station cards',
    path: '/device/edge30/live',
    // `last()` is needed because there are several such cards and scrolling accepts only one
    // match.
    steps: page => page.locator('ax-evcs-card').last().scrollIntoViewIfNeeded(),
    shows: 'ax-evcs-card .line:nth-child(1) .pill:not(.idle)',
  },
  popup('station on surplus', 'edge30', 'Hof', {
    before: set('edge30', 'ctrlEvcs0', { defaultChargeMinPower: 4200, energySessionLimit: 60_000 }),
  }),
  popup('station forced', 'edge30', 'Rollerplatz', {
    // Changes the current value of a channel and not a property of the configuration, so `set`
    // does not fit here.
    before: site => site.peer('set', { edges: { edge30: { values: { 'ctrlEvcs1/AwaitingHysteresis': 1 } } } }),
    taps: ['ion-modal ion-segment-button'],
    shows: 'ion-range',
  }),
  popup('station without controller', 'edge30', 'Gästeparkplatz'),
  popup('charge mode explained', 'edge30', 'Hof', { taps: ['ax-mode-info button'], shows: 'ion-popover h2' }),
  popup('car administration', 'edge30', 'Hof', { taps: ['ion-modal [button]'], shows: 'ax-administration-popup ion-toggle' }),

  {
    name: 'relay and heat cards',
    path: '/device/edge32/live',
    steps: page => page.locator('ax-single-threshold-card').last().scrollIntoViewIfNeeded(),
    shows: 'ax-threshold-bar .marker',
  },
  popup('fixed output', 'edge32', 'Poolpumpe', { shows: 'ion-modal ion-segment' }),
  popup('relay on sold power', 'edge32', 'Brunnenpumpe'),
  popup('relay on state of charge', 'edge32', 'Teichfilter'),
  popup('relay on another channel', 'edge32', 'Dachlüfter'),
  popup('heating element', 'edge32', 'Heizstab'),
  popup('heat pump', 'edge32', 'Wärmepumpe'),
  popup('heat pump by hand', 'edge32', 'Wärmepumpe', { before: set('edge32', 'ctrlIoHeatPump0', { mode: 'MANUAL' }) }),
  popup('combined heat and power', 'edge32', 'Blockheizkraftwerk'),
  { name: 'room heating', path: '/device/edge32/live/io-heating-room/ctrlIoHeatingRoom0', shows: '.schedule .value' },
  { name: 'charge point', path: '/device/edge32/live/evse/ctrlEvseSingle0', shows: 'ax-schedule-chart:last-of-type .legend button' },
  { name: 'unknown charge point', path: '/device/edge32/live/evse/ctrlEvseSingle9', shows: 'ax-controller-page .state' },

  {
    name: 'tiles',
    path: '/device/edge32/history',
    // Needs no `last()` as long as the page has a single tile of this kind; a second one would
    // make the call fail.
    steps: page => page.locator('ax-chp-tile').scrollIntoViewIfNeeded(),
    shows: 'ax-chp-tile .value:not(.idle)',
  },
  chart('digital outputs', 'digitaloutputchart'),
  chart('one digital output', 'digitaloutputchart/ctrlIoThreshold0'),
  chart('channel thresholds', 'channelthresholdchart'),
  chart('levels of the heating element', 'ctrlIoHeatingElement0/heatingelementchart'),
  chart('states of the heat pump', 'ctrlIoHeatPump0/heatpumpchart'),
  chart('chart of combined heat and power', 'ctrlChpSoc0/chpsocchart'),
] satisfies Screen[];
