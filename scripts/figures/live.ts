import { setTimeout as sleep } from 'node:timers/promises';
import type { Simulator } from '../../simulator/client.ts';
import type { Figure, Measurement } from '../measuring/measurement.ts';
import { BARE_PAGE, type Cost, type Phone, type Tab } from '../measuring/phone.ts';

const LIVE = '/device/edge0/live';
const VALUE = 'ax-live .value, ax-live b';
// The page tells them before the live screen is there.
const FIRST_VALUE = `#ring b, ${VALUE}`;
const FIGURE = { text: /[1-9]/ };
const STAY_S = 8;

/** What a change of values may cost, against the bare texts on the same machine. Ours takes three to four times as much. */
const TIMES_BARE = 5;

type StartAims = Partial<Record<'paint' | 'figure' | 'kB' | 'again', number>>;

/** A first visit, and a second one with the files in the cache. What a bare page takes, the machine and the line take from ours too. */
async function start(phone: Phone, path: string, shows: string, aims: StartAims = {}): Promise<Figure[]> {
  const bare = await phone.open(BARE_PAGE, 'b', FIGURE);
  await bare.page.close();
  const first = await phone.open(path, shows, FIGURE);
  await first.page.close();
  const second = await phone.open(path, shows, FIGURE);
  return [
    { name: 'to the first paint', value: first.start.firstPaintMs, unit: 'ms', aim: aims.paint },
    { name: 'to the first figure', value: first.start.ms, unit: 'ms', aim: aims.figure },
    { name: 'to that of a page that shows nothing else', value: bare.start.ms, unit: 'ms' },
    { name: 'until then', value: first.start.kB, unit: 'kB', aim: aims.kB },
    { name: 'to the first figure on a second visit', value: second.start.ms, unit: 'ms', aim: aims.again },
  ];
}

/** Each second gives every power and the state of charge another value, large enough to change its text. */
async function stir(peer: Simulator['peer'], seconds: number): Promise<void> {
  const { values } = (await peer('get')).edges['edge0'];
  const powers = Object.keys(values).filter(address => /\/\w*(Active|Actual|Charge|Discharge)Power(L\d)?$/.test(address));
  for (let second = 0; second < seconds; second++) {
    const step = second % 10;
    const stirred = Object.fromEntries(
      powers.map(address => [address, (/Consumption|Production/.test(address) ? 9000 : 1000) + step * 300]),
    );
    // Buying and selling in turn move both ratios.
    stirred['_sum/GridActivePower'] = second % 2 ? -300 : 300;
    await peer('set', { edges: { edge0: { values: { ...stirred, '_sum/EssSoc': 40 + step, 'ess0/Soc': 40 + step } } } });
    await sleep(1000);
  }
}

/** What the machine itself takes for changing values: a page that does nothing else writes as many at each message. */
async function changingTexts(phone: Phone, count: number): Promise<Cost> {
  const tab = await phone.open(BARE_PAGE, 'b', FIGURE);
  await tab.page.evaluate(count => {
    document.body.innerHTML = '<p><b></b></p>'.repeat(count);
    const socket = new WebSocket(`ws://${location.host}/websocket`);
    socket.addEventListener('message', () => document.querySelectorAll('b').forEach(text => (text.textContent = `${Date.now()}`)));
    setInterval(() => socket.dispatchEvent(new Event('message')), 1000);
  }, count);
  const cost = await tab.during(() => sleep(STAY_S * 1000));
  await tab.page.close();
  return cost;
}

async function changingValues(phone: Phone, tab: Tab, peer: Simulator['peer'], timesBare = NaN): Promise<Figure[]> {
  const texts = () => tab.page.locator(`${VALUE}, ax-live text`).allTextContents();
  // Each change is sent at once. With the site's own beat there would be two messages a second.
  await peer('set', { edges: { edge0: { everyMs: 1e9 } } });
  await stir(peer, 3);
  const before = await texts();
  const { ms, mainThreadMs, layouts, updates, messageToScreenMs } = await tab.during(() => stir(peer, STAY_S));
  const changed = (await texts()).filter((text, index) => text !== before[index]).length;
  const bare = await changingTexts(phone, changed);
  const bareBusy = bare.mainThreadMs / (bare.ms / 1000);
  return [
    { name: 'shown values change', value: changed, unit: '' },
    { name: 'of the main thread', value: mainThreadMs / (ms / 1000), unit: 'ms/s', aim: timesBare * bareBusy || undefined },
    { name: 'of that in a page that does nothing else', value: bareBusy, unit: 'ms/s' },
    { name: 'layouts an update', value: layouts / updates, unit: '', aim: 1 },
    { name: 'from a message to the screen', value: messageToScreenMs, unit: 'ms', aim: timesBare * bare.messageToScreenMs || undefined },
    { name: 'of that in a page that does nothing else', value: bare.messageToScreenMs, unit: 'ms' },
    { name: 'of heap', value: await tab.heapMB(), unit: 'MB' },
  ];
}

export default [
  { name: 'start of the list of sites', user: 'installer@example.com', take: phone => start(phone, '/overview', 'ax-overview a') },
  {
    name: 'start',
    user: 'owner@example.com',
    take: phone => start(phone, LIVE, FIRST_VALUE, { paint: 300, figure: 550, kB: 200, again: 550 }),
  },
  {
    name: 'changing values',
    user: 'owner@example.com',
    take: async (phone, peer) => changingValues(phone, await phone.open(LIVE, VALUE, FIGURE), peer, TIMES_BARE),
  },
  {
    name: '500 cards',
    scenario: 'cards-500',
    user: 'owner@example.com',
    async take(phone, peer) {
      const tab = await phone.open(LIVE, VALUE, FIGURE);
      return [{ name: 'to the first figure', value: tab.start.ms, unit: 'ms' }, ...(await changingValues(phone, tab, peer))];
    },
  },
] satisfies Measurement[];
