/*
 * Checks the line between client and server: login and token, new connections after broken ones,
 * frames that make no sense, a server out of reach, and secrets kept out of console and log.
 * Faults, pushed frames and dropped connections come from site.peer, and site.log tells what
 * passed, where "in" is what the client sent, "out" what it was sent and "open" a new connection.
 * A test that counts after a disturbance takes the log's last position first, since earlier
 * entries would be counted too.
 */
import { expect, test } from './site.ts';

const EDGE = 'edge0';

/** What the site was last asked to send. */
function channelsOf(text: string): string[] {
  // A request to a site is wrapped in an outer one: the outer params carry the payload, whose own
  // params hold the channels.
  return JSON.parse(text).params.payload.params.channels;
}

test('a new user logs in and sees live values arrive, and the way back leads out again', async ({ page, site }) => {
  // As in the oldest browsers.
  await page.addInitScript(() => Object.assign(URL, { canParse: undefined, parse: undefined }));
  // An init script acts on pages loaded after it was added, so the visit has to come second.
  await site.visit();
  // Capitals and a trailing blank are typed on purpose, and the login has to succeed in spite of
  // them.
  await page.getByLabel(/Benutzer/).fill('Owner@Example.com ');
  await page.getByLabel('Passwort').first().fill('demo');
  await page.keyboard.press('Enter');
  // The only site of this owner opens by itself.
  await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  // One step back must leave the client altogether. If the login or the automatic opening had left
  // an entry of its own, the step would end there instead of on the blank page.
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('ten broken connections in a row: one connection, one exact subscription and fresh values after each', async ({ page, site }) => {
  await site.open(`/device/${EDGE}/live`);
  // The grid's value comes before the cards have subscribed theirs. This card is the last to do so.
  await expect(page.locator('ax-evcs-cluster-card')).toContainText(/\d\sk?W/);
  const subscribed = async (after: number) => {
    // Takes the first subscription after the given position. A client that subscribes piece by
    // piece after a reconnect therefore fails the comparison, even if it gets complete later.
    const entries = await site.log({ dir: 'in', method: 'subscribeChannels', after, count: 1, waitMs: 5000 });
    return { seq: entries[0].seq, channels: [...channelsOf(entries[0].text)].sort() };
  };
  // The cards subscribe one after another, so the last request is the complete one. Sorting makes
  // the order of the channels irrelevant.
  const before = channelsOf((await site.log({ dir: 'in', method: 'subscribeChannels' })).at(-1)!.text).sort();
  for (let round = 1; round <= 10; round++) {
    const { last } = await site.peer('log', {});
    // Odd rounds reset the connection, even ones close it in an orderly way, so each kind comes
    // five times.
    await site.peer('connection', { drop: round % 2 ? 'rst' : 'fin' });
    const [opened] = await site.log({ dir: 'open', after: last, count: 1, waitMs: 5000 });
    expect((await subscribed(last)).channels).toEqual(before);
    const [fresh] = await site.log({ dir: 'out', method: 'currentData', after: last, count: 1, waitMs: 5000 });
    // Both times are taken from the log, so waits in the test itself don't enter the difference.
    expect(fresh.ms - opened.ms).toBeLessThan(3000);
    // Counted once fresh values have come. A second connection or a doubled subscription would
    // make the length 2.
    expect(await site.log({ dir: 'open', after: last })).toHaveLength(1);
    expect(await site.log({ dir: 'in', method: 'subscribeEdges', after: last })).toHaveLength(1);
  }
  await site.peer('set', { edges: { [EDGE]: { values: { '_sum/GridActivePower': 4200 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');
});

test('a connection that breaks during the login keeps the token, and the login goes on', async ({ page, site }) => {
  // The first two logins break off and the third gets through. A client that dropped its token at
  // a break would end on the login page and show no figure.
  await site.peer('fault', { id: 'break', on: { method: 'authenticateWithToken' }, times: 2, drop: 'rst' });
  await site.open(`/device/${EDGE}/live`);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
});

test('a refused token leads to the login and is forgotten', async ({ page, site }) => {
  await site.peer('fault', { id: 'refuse', on: { method: 'authenticateWithToken' }, error: { code: 1003, message: 'no' } });
  await site.open('/overview');
  await expect(page).toHaveURL(/\/login$/);
  // Unlike a broken connection, an answer that refuses the token has to remove it from the
  // cookies. The login page is awaited first, so that the client is done with the refusal.
  expect((await page.context().cookies()).filter(({ name }) => name === 'token')).toEqual([]);
});

test('odd frames cost nothing, and a frame that is no JSON costs one new connection', async ({ page, site }) => {
  await site.open(`/device/${EDGE}/live`);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  const { last } = await site.peer('log', {});
  // All of these are valid JSON, but none is a usable message: bare values, an unknown method, and
  // answers to questions that nobody asked.
  const odd: unknown[] = [null, 5, 'text', [], {}, { id: 1 }, { method: 'x' }, { result: {}, id: 'nobody' }, { error: null, id: 'nobody' }];
  const inner: unknown[] = [
    null,
    {},
    { method: 'currentData' },
    { method: 'edgeConfig', params: {} },
    { method: 'edgeConfig', params: null },
  ];
  // Here the wrapper is right and names the open site, so the client gets as far as the broken
  // payload inside.
  const hostile = inner.map(payload => ({ method: 'edgeRpc', params: { edgeId: EDGE, payload } }));
  // Sites that the client doesn't know. Two of the names exist on any plain object by inheritance,
  // so a careless lookup would find something there instead of nothing.
  const strangers = ['edge99', '__proto__', 'constructor', ''].map(edgeId => ({
    method: 'edgeRpc',
    params: { edgeId, payload: { method: 'currentData', params: {} } },
  }));
  const frames = [...odd, ...hostile, ...strangers, { method: 'edgeRpc', params: null }, { method: 'unknown', params: {}, id: 'x' }];
  // The list has 20 frames (9 odd, 5 with a broken payload, 4 for strange sites, 2 more), so 100
  // rounds send each one five times.
  for (let i = 0; i < 100; i++) {
    await site.peer('push', { text: JSON.stringify(frames[i % frames.length]) });
  }
  // This value is sent behind the odd frames. Once it is shown the client has come past them, and
  // only then does an empty list of new connections mean anything.
  await site.peer('set', { edges: { [EDGE]: { values: { '_sum/GridActivePower': 3300 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('3,3 kW');
  expect(await site.log({ dir: 'open', after: last })).toEqual([]);

  await site.peer('push', { text: 'no { JSON' });
  await site.peer('set', { edges: { [EDGE]: { values: { '_sum/GridActivePower': 1100 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('1,1 kW');
  // The position is still that from before the odd frames, so this is the one new connection of
  // the whole test.
  expect(await site.log({ dir: 'open', after: last })).toHaveLength(1);
});

test('while the server cannot be reached, the start page says so, and leads on as soon as it is back', async ({ page, site }) => {
  await page.clock.install();
  await site.open(`/device/${EDGE}/live`);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  // Refusing new connections along with the drop keeps the client out. With the drop alone it
  // could be back at once.
  await site.peer('connection', { accept: false, drop: 'rst' });
  await expect(page.getByText('Verbindung wird aufgebaut')).toBeVisible();
  await expect(page).toHaveURL(/\/live$/);
  // Eleven seconds of the page's clock pass at once. Before them the live address stays with a
  // note about connecting, after them the start page takes over.
  await page.clock.fastForward('00:11');
  await expect(page.getByRole('heading', { name: 'Server nicht erreichbar' })).toBeVisible();
  await site.peer('connection', { accept: true });
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
});

test('no secret reaches the console or the server log', async ({ page, site }) => {
  // The first is what somebody has who logged in before.
  const secrets = ['token of owner@example.com', 'wrong "password"'];
  const written: string[] = [];
  page.on('console', message => written.push(message.text()));
  await page.addInitScript(() => localStorage.setItem('DEBUGMODE', 'true'));
  for (const [index, method] of ['authenticateWithToken', 'authenticateWithPassword'].entries()) {
    // Each refusal quotes the secret that was just sent, the token for index 0 and the password
    // for index 1. As it strikes once, the second password gets through.
    await site.peer('fault', { id: method, on: { method }, times: 1, error: { code: 1003, message: `No: ${secrets[index]}` } });
  }
  await site.open('/login');
  await expect(page.locator('ion-toast')).toContainText('Authentifizierung fehlgeschlagen');
  for (const password of [secrets[1], 'demo']) {
    await page.getByLabel(/Benutzer/).fill('owner@example.com');
    await page.getByLabel('Passwort').first().fill(password);
    await page.getByRole('button', { name: 'Anmelden' }).click();
  }
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  // The last answer is that of the accepted login. Its token is new, so it can be added to the
  // search only now.
  const [{ text }] = (await site.log({ dir: 'out', method: 'authenticateWithPassword' })).slice(-1);
  const { token } = JSON.parse(text).result;

  await site.peer('fault', { id: 'echo', on: { method: 'updateUserLanguage' }, error: { code: 1, message: `Not with ${token}` } });
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'owner@example.com' }).click();
  await page.locator('ion-select', { hasText: 'German' }).last().click();
  await page.locator('ion-popover').getByText('English').click();
  await expect(page.locator('ion-toast').last()).toContainText('Not with ***');

  // The client reports an error about a frame that it doesn't know.
  await site.peer('push', { message: { odd: [...secrets, token] } });
  const [report] = await site.log({ dir: 'in', method: 'logMessage', count: 1, waitMs: 5000 });
  // Shows that the client did write about the login. With an empty console the search below would
  // pass without having looked at anything.
  expect(written.join()).toContain('authenticateWithPassword');
  // Parts are searched instead of whole secrets: the quotation marks in the password are escaped
  // within JSON, so the full text would not be found there even if it had leaked.
  for (const secret of ['token of', 'wrong', token]) {
    expect(written.join() + report.text).not.toContain(secret);
  }
});

test.describe("a partner's site that serves its own client", () => {
  test.use({ client: 'edge', scenario: 'edge-mode' });

  test('asks for a password alone, and opens itself', async ({ page, site }) => {
    await site.visit();
    await expect(page).toHaveTitle('Lumbrel');
    await page.getByRole('button', { name: 'Login' }).click();
    await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
    const [{ text }] = await site.log({ dir: 'in', method: 'authenticateWithPassword' });
    // The test types no password, so this one comes from the client itself. The exact comparison
    // also rules out a user name sent along.
    expect(JSON.parse(text).params).toEqual({ password: 'user' });
  });

  test('has a history only while it records one, and else points to the monitoring', async ({ page, site }) => {
    await site.visit();
    await page.getByLabel('Passwort').click();
    await page.keyboard.type('installer');
    await page.getByRole('button', { name: 'Login' }).click();
    await page.getByRole('button', { name: 'Historie' }).click();
    await expect(page.locator('ax-energy-tile')).toBeVisible();
    const [id] = Object.keys((await site.peer('get', {})).edges);
    await site.peer('set', { edges: { [id]: { config: { components: { timedata0: { properties: { enabled: false } } } } } } });
    // While the answer about the site is held back, the client can't know yet whether there is a
    // history, and must show that it waits.
    await site.peer('fault', { id: 'late', on: { method: 'getEdge' }, times: 1, hold: true });
    await page.reload();
    await expect(page.getByRole('progressbar')).toBeVisible();
    await site.peer('release', { id: 'late' });
    await expect(page.getByRole('link', { name: 'https://monitoring.example.com' })).toBeVisible();
    await expect(page.locator('ax-energy-tile')).toHaveCount(0);
  });
});
