/*
 * Visits the service assistants, with the device chosen to fit the assistant and the state wanted.
 * Rows on the same device and page differ in their taps or in a fault set beforehand. Where a
 * chart belongs to the screen, the selector joins a sign of the right content with `CHART`, so
 * neither alone is enough.
 */
import type { Screen } from './screen.ts';

const at = (edgeId: string, page: string) => `/device/${edgeId}/settings/${page}`;
/**
 * A canvas counts only inside an element that says it is no longer busy, so a chart that is still
 * loading does not match.
 */
const CHART = '[aria-busy=false] canvas';

export default [
  { name: 'brana', path: at('edge60', 'branaServiceAssistant'), shows: `.assistant:has(ion-select + ion-select) ${CHART}` },
  {
    name: 'brana module',
    path: at('edge60', 'branaServiceAssistant'),
    steps: [
      'ion-select',
      'ion-radio:has-text("Tower1")',
      '.choices:has(.select-text:text("Tower1")) ion-select + ion-select:has-text(" - ")',
      'ion-radio:has-text("Module3 - ")',
    ],
    shows: 'ion-app:not(:has(ion-popover)) [aria-busy=false] .legend :text("Cell013Voltage")',
  },
  { name: 'brana without a battery', path: at('edge64', 'branaServiceAssistant'), shows: '.nothing' },
  { name: 'gravor', path: at('edge62', 'gravorLAssistant'), shows: `.assistant:has-text("FW:") ${CHART}` },
  { name: 'batteries', path: at('edge61', 'serviceAssistant'), shows: `ax-battery-dashboard:has-text("2700 mV") ${CHART}` },
  {
    name: 'battery list',
    path: at('edge61', 'serviceAssistant'),
    steps: ['button.card', 'button.card:has-text("battery2")'],
    shows: 'p[lang=de]',
  },
  {
    name: 'battery without its channels',
    path: at('edge61', 'serviceAssistant'),
    // Set before the address is opened, so the first getChannelsOfComponent request already meets
    // the error.
    before: site =>
      site.peer('fault', { id: 'refused', on: { method: 'getChannelsOfComponent' }, error: { code: 1, message: 'Component not found' } }),
    shows: 'ax-battery-dashboard ax-loading-failure',
  },
  { name: 'battery actions', path: at('edge61', 'serviceAssistant'), steps: ['ax-battery-action ion-toggle'], shows: '.toggle-checked' },
  { name: 'power', path: at('edge60', 'powerAssistant'), shows: 'dd:has-text("mV")' },
] satisfies Screen[];
