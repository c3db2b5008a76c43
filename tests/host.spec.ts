/*
 * Drives the settings pages of a site in a browser and checks them against the peer behind `site`.
 * The tests set the peer's state and faults through `site.peer`, act on the page, then compare the
 * text shown with what the peer holds and with its message log. Where durations matter,
 * `site.keepTime()` comes before the page is opened, and the test moves `page.clock` by hand.
 * Faults must be in place before the click that meets them, and a log count taken beforehand shows
 * whether anything more was sent.
 */
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';
import { leaveBy, moveTo } from './ways.ts';

const SETTINGS = '/device/edge50/settings';
const OWNER = 'apps@example.com';
const ADMIN = 'admin@example.com';
/**
 * Shown as plain text, the tags stay readable. If a page rendered them as HTML they would vanish
 * from its text, and the checks for this string would fail.
 */
const MARKUP = '<img src=x onerror="document.title=1"><b>fett</b>';
/**
 * As milliseconds this is about 11.5 days, far beyond the clock jumps made here, so a phase given
 * this length lasts until a test sets it to 0.
 */
const LONG = 1e9;

/**
 * Sends just the fields given and counts on the peer to keep the rest: after `{ updateMs: 0 }` an
 * earlier `awayMs` must still hold.
 */
const setHost = (site: Site, host: Record<string, number | boolean>, edgeId = 'edge50') =>
  site.peer('set', { edges: { [edgeId]: { host } } });
/**
 * Takes a new snapshot on each call, so a check for a save that is still on its way has to call it
 * again inside `expect.poll`.
 */
const held = async (site: Site, edgeId = 'edge50') => (await site.peer('get')).edges[edgeId];
/**
 * Counts what has arrived so far and doesn't wait for more. Compare two counts with a clock jump
 * between them, or use `site.log` with `count` to wait.
 */
const asked = async (site: Site, method: string) => (await site.log({ dir: 'in', method })).length;
/**
 * The fault is used up by one request, so the next try gets through. Its id is the method name.
 */
const refuse = (site: Site, method: string, message: string) =>
  site.peer('fault', { id: method, on: { method }, times: 1, error: { code: 1, message } });

async function confirm(page: Page, button: string, answer: string): Promise<void> {
  // A double tap is one question.
  await page.getByRole('button', { name: button }).dblclick();
  // An alert opened twice would fail here, because a locator that matches two elements breaks
  // strict mode.
  await expect(page.locator('ion-alert')).toContainText('Familie Apfel | edge50');
  await page.locator('ion-alert').getByRole('button', { name: answer }).click();
  // Waits for the alert to be gone, so that a following `confirm` can't find the old one.
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

/** Lets polls pass until the page shows a text. */
async function pollUntil(page: Page, text: string | RegExp): Promise<void> {
  // Each try jumps 30 seconds and then allows half a second of real time for the answer. With a
  // longer inner timeout, one try would sit waiting on a clock that nobody moves on.
  await expect(async () => {
    await page.clock.fastForward(30_000);
    await expect(page.locator('main').filter({ visible: true })).toContainText(text, { timeout: 500 });
  }).toPass();
}

test('an update is followed while the site goes away, stays away, and comes back', async ({ page, site }) => {
  await site.keepTime();
  // Both phases are held open, so the test can end them one at a time and look at the card in
  // between.
  await setHost(site, { updateMs: LONG, awayMs: LONG });
  await site.open(`${SETTINGS}/system`, OWNER);
  const card = page.locator('ax-system-update');
  await expect(card).toContainText(/2025\.4\.1.*2025\.6\.1/);
  await confirm(page, 'Neueste Version installieren', 'Abbrechen');
  expect(await asked(site, 'executeSystemUpdate')).toBe(0);
  await confirm(page, 'Neueste Version installieren', 'Systemupdate durchführen');
  await expect(card).toContainText('Update läuft.');

  await setHost(site, { updateMs: 0 });
  await pollUntil(page, 'Das Qimo startet neu');
  // While the site restarts the page must not poll: half an hour passes and the count stays the
  // same.
  const polls = await asked(site, 'getSystemUpdateState');
  await page.clock.fastForward('30:00');
  await expect(card).toContainText('Das Qimo startet neu');
  expect(await asked(site, 'getSystemUpdateState')).toBe(polls);

  await setHost(site, { awayMs: 0 });
  await pollUntil(page, /Installierte Version:\s*2025\.6\.1\s*Die Software ist auf dem neuesten Stand/);

  // The next version appears, and somebody else installs it.
  await site.peer('set', { edges: { edge50: { host: { latestVersion: '2025.7.0' } } } });
  await pollUntil(page, /2025\.6\.1.*2025\.7\.0/);
  // No clock jump follows, so the card has to pick up this change without waiting for its next
  // poll.
  await site.peer('set', { edges: { edge50: { record: { version: '2025.7.0' }, config: {} } } });
  await expect(card).toContainText(/2025\.7\.0\s*Die Software ist auf dem neuesten Stand/);
});

test('an update that is refused or lost is not called done and can be tried again, and the page that is left stops asking', async ({
  page,
  site,
}) => {
  await site.keepTime();
  await refuse(site, 'executeSystemUpdate', 'No space left');
  await site.open(`${SETTINGS}/system`, OWNER);
  const card = page.locator('ax-system-update');
  const install = page.getByRole('button', { name: 'Neueste Version installieren' });
  await expect(install).toBeEnabled();
  // Set after the first load has succeeded, as the install button is needed for the next step.
  // Without `times` the fault stays until the same id is sent again with `times: 0`.
  await site.peer('fault', { id: 'busy', on: { method: 'getSystemUpdateState' }, error: { code: 1, message: 'Busy' } });
  await confirm(page, 'Neueste Version installieren', 'Systemupdate durchführen');
  await expect(card).toContainText(/nicht gestartet.*No space left.*Laden ist fehlgeschlagen.*Busy/);
  await site.peer('fault', { id: 'busy', times: 0 });
  await card.getByRole('button', { name: 'Erneut versuchen' }).click();
  await expect(install).toBeEnabled();
  // Trying again reloads the state but must not wipe out the message that the update was refused.
  await expect(card).toContainText(/nicht gestartet.*No space left/);
  await expect(card).not.toContainText(/Update läuft|neuesten Stand/);

  // The request is neither carried out nor answered, and the line is cut. New connections are
  // turned away as well, or the page could reconnect before the lost connection is seen.
  await site.peer('fault', { id: 'cut', on: { method: 'executeSystemUpdate' }, times: 1, apply: false, drop: 'rst' });
  await site.peer('connection', { accept: false });
  await confirm(page, 'Neueste Version installieren', 'Systemupdate durchführen');
  await expect(card).toContainText('Keine Verbindung');
  await expect(install).toHaveCount(0);
  await site.peer('connection', { accept: true });
  await expect(install).toBeEnabled();

  const polls = await asked(site, 'getSystemUpdateState');
  await leaveBy(page, () => moveTo(page, '/changelog'));
  await page.clock.fastForward('02:00');
  // Hovering waits until the button is visible and stable, which gives the page time to run
  // whatever the jump made due before the requests are counted.
  await page.getByRole('button', { name: 'Zurück' }).hover();
  expect(await asked(site, 'getSystemUpdateState')).toBe(polls);
  await page.goBack();
  await expect(install).toBeEnabled();
  await confirm(page, 'Qimo neu starten', 'Neu starten');
  await expect(install).toBeDisabled();
});

test('a restart is refused, then lost with the line, then takes as long as the site is away; a site that cannot be updated says so', async ({
  page,
  site,
}) => {
  await site.keepTime();
  await setHost(site, { awayMs: LONG, isWindows: true });
  await refuse(site, 'executeSystemRestart', 'Not now');
  await site.open(`${SETTINGS}/system`, OWNER);
  await expect(page.locator('ax-system-update')).toContainText('Das System kann nicht aktualisiert werden!');
  // Pages that were left can stay in the DOM, so the card is narrowed to the visible one.
  const card = page.locator('ax-maintenance').filter({ visible: true });
  await confirm(page, 'Qimo neu starten', 'Neu starten');
  await expect(card).toContainText('Neustart von Qimo fehlgeschlagen.');

  await site.peer('fault', { id: 'cut', on: { method: 'executeSystemRestart' }, times: 1, apply: false, drop: 'rst' });
  await confirm(page, 'Qimo neu starten', 'Neu starten');
  await expect(card).toContainText('Es ist nicht bekannt, ob Qimo neu startet.');
  // The second configuration sent shows that the page has reconnected and loaded again. Before
  // that, the missing success message would prove nothing: a mere reconnect must not pass for a
  // finished restart.
  await site.log({ dir: 'out', method: 'getEdgeConfig', count: 2, waitMs: 10_000 });
  await expect(card).not.toContainText('wurde neu gestartet');

  await confirm(page, 'Qimo neu starten', 'Neu starten');
  await page.clock.fastForward('20:00');
  await expect(card).toContainText('Qimo startet neu.');
  // The running restart has to outlast the page: on return it is still shown, and there is no
  // button to start a second one.
  await leaveBy(page, () => moveTo(page, SETTINGS));
  await leaveBy(page, () => moveTo(page, `${SETTINGS}/system`));
  await expect(card).toContainText('Qimo startet neu.');
  await expect(card.getByRole('button')).toHaveCount(0);
  await setHost(site, { awayMs: 0 });
  await expect(card).toContainText('Qimo wurde neu gestartet.');
});

test('network settings come back as they were read; a refused save keeps what was typed', async ({ page, site }) => {
  const before = (await held(site)).host.interfaces;
  await site.open(`${SETTINGS}/network`, ADMIN);
  const card = page.locator('ax-panel', { hasText: 'eth1 (INTERNAL)' });
  const [dhcp, address, save] = [
    card.getByRole('checkbox', { name: 'DHCP' }),
    card.getByLabel('IP-Adresse*'),
    card.getByRole('button', { name: 'Übernehmen' }),
  ];
  // Earlier toasts with the same text may still be present, hence the last one.
  const toast = (text: string) => expect(page.locator('ion-toast', { hasText: text }).last()).toBeVisible();
  await expect(save).toBeDisabled();
  // Two clicks restore the value but leave the form changed, so it can be saved. What is written
  // must then equal what was read.
  await dhcp.click();
  await dhcp.click();
  await save.click();
  await toast('erfolgreich aktualisiert für[eth1].');
  expect((await held(site)).host.interfaces).toEqual(before);

  // 256 is above the 255 an octet can hold. The button stays enabled, and the fault is reported on
  // submitting.
  await address.fill('10.4.0.256');
  await expect(save).toBeEnabled();
  await address.press('Enter');
  await toast('Bitte füllen Sie die Pflichtfelder aus');
  await address.fill('10.4.0.7');
  await dhcp.click();
  await refuse(site, 'setNetworkConfig', MARKUP);
  await save.click();
  await toast(`[eth1].${MARKUP}`);
  // DHCP was on during the refused save. Turning it off must bring back the typed address, not the
  // stored one.
  await dhcp.click();
  await expect(address).toHaveValue('10.4.0.7');

  await card.getByRole('switch').click();
  await card.getByRole('button', { name: 'Hinzufügen' }).last().click();
  // A prefix has at most 32 bits, so 33 is turned down before anything is sent.
  await card.getByRole('group').getByRole('textbox').last().fill('10.9.0.1/33');
  await save.click();
  await toast('eine gültige IP-Adresse mit Subnetzmaske');
  await card.getByRole('group').getByRole('textbox').last().fill('10.9.0.1/20');
  // Two rounds show that the form can be saved again after a successful save.
  for (const metric of [511, 512]) {
    await card.getByLabel('Metric').fill(String(metric));
    await save.click();
    await expect.poll(async () => (await held(site)).host.interfaces['eth1']).toMatchObject({ metric });
  }
  await expect(card.getByLabel('Metric')).toBeVisible();
  await card.getByRole('switch').click();
  await dhcp.click();
  await save.click();
  // The first entry is expected just as it was read. The new one gets an empty label, and its /20
  // becomes a mask of 20 set bits: 255.255.240.0.
  const further = [(before['eth1']['addresses'] as object[])[0], { label: '', address: '10.9.0.1', subnetmask: '255.255.240.0' }];
  await expect
    .poll(async () => (await held(site)).host.interfaces['eth1'])
    .toEqual({ dhcp: true, linkLocalAddressing: false, gateway: null, dns: null, metric: 512, addresses: further });
  // Five answers: the unchanged save, the refused one, metrics 511 and 512, and the DHCP save. The
  // rejected /33 sent nothing.
  await site.log({ dir: 'out', method: 'setNetworkConfig', count: 5, waitMs: 10_000 });
  // Each try flips DHCP, so if one leaves it on, the next turns it off. The address is then empty,
  // since saving with DHCP dropped it.
  await expect(async () => {
    await dhcp.click();
    await expect(address).toHaveValue('', { timeout: 500 });
  }).toPass();
});

test('an installer sets the LAN alone; the plain form sends untouched addresses back as they came', async ({ page, site }) => {
  await site.open('/device/edge0/settings/network', 'installer@example.com');
  await expect(page.locator('ax-panel h2')).toHaveText(['LAN']);
  await page.getByRole('switch').click();
  await expect(page.getByRole('button', { name: 'Übernehmen' })).toBeDisabled();
  await page.getByLabel('Metric').fill('100');
  await expect(page.getByRole('button', { name: 'Übernehmen' })).toBeEnabled();

  const { eth1 } = (await held(site)).host.interfaces;
  await site.open(`${SETTINGS}/network.old`, ADMIN);
  const card = page.locator('ax-panel', { hasText: 'Schnittstelle eth1' });
  await expect(card.getByRole('group').getByRole('textbox').last()).toHaveValue('10.4.0.1/16');
  // The trailing space must be trimmed. The edited address is saved as a string, while the
  // untouched second one keeps the object form it was read in.
  await card.getByRole('group').getByRole('textbox').first().fill('192.168.26.10/24 ');
  await card.getByRole('button', { name: 'Anwenden' }).click();
  await expect
    .poll(async () => (await held(site)).host.interfaces['eth1'])
    .toEqual({ ...eth1, addresses: ['192.168.26.10/24', (eth1['addresses'] as object[])[1]] });
});

test.describe('in debug mode', () => {
  let written: string[];
  test.beforeEach(async ({ page }) => {
    written = [];
    // Reads the arguments as values, so that text inside logged objects is searched too. An
    // argument that can't be read becomes an empty string instead of losing the whole message.
    page.on(
      'console',
      message =>
        void Promise.all(message.args().map(value => value.jsonValue().catch(() => ''))).then(values =>
          written.push(JSON.stringify(values)),
        ),
    );
    // Runs before the page's own scripts, so the flag is already set when the app starts.
    await page.addInitScript(() => localStorage.setItem('DEBUGMODE', 'true'));
  });
  test.afterEach(() => {
    // Proves that debug output was captured at all; otherwise the check for the password would
    // pass on an empty list.
    expect(written.join()).toContain('componentJsonApi');
    expect(written.join()).not.toContain('demo-root');
  });

  test('an old site is updated through its shell, with a password that is asked for and kept nowhere', async ({ page, site }) => {
    await site.keepTime();
    await setHost(site, { updateMs: LONG, awayMs: 0 }, 'edge51');
    await site.open('/device/edge51/settings/app', OWNER);
    await page.getByRole('link', { name: /neue Version/ }).click();
    const password = page.getByLabel('Passwort des Benutzers');
    await password.fill('wrong one');
    expect(await asked(site, 'executeSystemCommand')).toBe(0);
    await password.press('Enter');
    await expect(page.locator('ax-log-list')).toContainText(/ERROR\s*su: Authentication failure/);
    // The error text itself contains the password, and the log list must show it as `***`.
    await refuse(site, 'executeSystemCommand', `${MARKUP} demo-root`);
    await password.fill('demo-root');
    await password.press('Enter');
    await expect(page.locator('ax-log-list')).toContainText(`${MARKUP} ***`);

    await pollUntil(page, /2021\.1\.0.*2021\.2\.0/);
    await page.getByRole('button', { name: 'Neueste Version installieren' }).click();
    await pollUntil(page, 'Reading package lists');
    await expect(page.getByText('Derzeit wird ein Paket installiert')).toBeVisible();
    await setHost(site, { updateMs: 0 }, 'edge51');
    await pollUntil(page, 'Version ist aktuell');
    // Once the version is current, the shell must be left alone: two minutes later the count is
    // unchanged.
    const commands = await asked(site, 'executeSystemCommand');
    await page.clock.fastForward('02:00');
    expect(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage, document.cookie]))).not.toContain('demo-root');
    expect(await asked(site, 'executeSystemCommand')).toBe(commands);
  });

  test('commands are built from harmless inputs only, and what they print stays text', async ({ page, site }) => {
    await site.open(`${SETTINGS}/systemexecute`, ADMIN);
    const command = page.getByRole('textbox', { name: 'Command' });
    await page.getByText('Ping device').click();
    await page.getByLabel('IP-Address').fill('192.168.0.1');
    await expect(command).toHaveValue('ping -c4 192.168.0.1');
    // Input that isn't a plain address empties the command, so no half-built one can be sent.
    await page.getByLabel('IP-Address').fill('1.1.1.1; reboot');
    await expect(command).toHaveValue('');

    // As slow as a hand: the message about the address must not push the choice away meanwhile.
    await page.getByText('Update system from branch').click({ delay: 200 });
    await page.locator('ion-select').click();
    await page.getByText('Other branch...').filter({ visible: true }).click();
    await page.locator('ion-alert').getByText('OK').click();
    await expect(command).toHaveValue(/^echo "wget https:.* && bash -x \/tmp\/update-qimo.sh > \/tmp\/log 2>& 1" \| at now$/);
    await page.getByRole('switch', { name: 'Force update?' }).click();
    await page.getByRole('textbox', { name: 'Branch' }).fill('fix/1');
    await expect(command).toHaveValue(/update-qimo.sh -f -b fix\/1 > /);
    await page.getByRole('textbox', { name: 'Branch' }).fill('$(reboot)');
    await expect(command).toHaveValue('');
    await page.getByText('Ping device').click();
    await expect(page.getByLabel('IP-Address')).toHaveValue('');

    await command.fill(`echo ${MARKUP}`);
    await page.getByLabel('Password').fill('demo-root');
    await page.getByLabel('Timeout').fill('30');
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.locator('pre.code')).toHaveText(MARKUP);
    await page.getByLabel('Password').fill('');
    await page.getByText('Restart Pagekite').click();
    // Brings back the last command with its password and timeout but sends nothing itself: two
    // clicks on Send give exactly the two equal requests expected below.
    await page.getByRole('button', { name: 'Repeat' }).click();
    await refuse(site, 'executeSystemCommand', MARKUP);
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.locator('pre.code')).toHaveText(`Error executing system command:\n${MARKUP}`);
    const sent = (await site.log({ dir: 'in', method: 'executeSystemCommand' })).map(
      ({ text }) => JSON.parse(text).params.payload.params.payload.params,
    );
    const expected = { username: 'root', password: 'demo-root', timeoutSeconds: 30, runInBackground: false, command: `echo ${MARKUP}` };
    expect(sent).toEqual([expected, expected]);

    // A long one doesn't hold up the next.
    await site.peer('fault', { id: 'long', on: { method: 'executeSystemCommand' }, times: 1, hold: true });
    // The held command is still the repeated one, so its late answer is the markup, which replaces
    // `next` once it is released.
    await page.getByRole('button', { name: 'Send' }).dblclick();
    await command.fill('echo next');
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.locator('pre.code')).toHaveText('next');
    await site.peer('release', { id: 'long' });
    await expect(page.locator('pre.code')).toHaveText(MARKUP);

    // One that restarts the site takes its answer along.
    await page.clock.install();
    await site.peer('fault', { id: 'gone', on: { method: 'executeSystemCommand' }, answer: false });
    await page.getByRole('button', { name: 'Send' }).click();
    // The fifth request is this one, after the two compared above, the held one and `echo next`.
    // Time moves on once it has arrived, and 60 seconds is twice the timeout entered.
    await site.log({ dir: 'in', method: 'executeSystemCommand', count: 5, waitMs: 5000 });
    await page.clock.runFor(60_000);
    await expect(page.locator('pre.code')).toContainText('Verbindung unterbrochen');
  });
});
