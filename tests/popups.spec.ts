/*
 * Drives the popups that open from the cards of the live screen: how they send changes, withstand
 * stray taps, follow the site and lay out their messages. Most tests prepare the peer, open a
 * popup, change a control and press the apply button, then read the page or the requests in the
 * peer's log. In many of them the apply button stands for a change that is not yet sent, so a
 * count of zero means that nothing is pending. A fault has to be set at the peer before the
 * request that it is meant for.
 */
import type { Locator, Page } from '@playwright/test';
import { reconnected } from './controllers.ts';
import { holdCode } from './late-code.ts';
import { expect, type Site, test } from './site.ts';

const BAKERY = 'edge5';
const CONTROLLER = 'ctrlFixActivePower0';

/**
 * Waiting for the unit in the popup makes sure that its content is there before a test reaches for
 * a control.
 */
async function openFixedPower(page: Page, site: Site, username = 'owner3@example.com'): Promise<void> {
  await site.open(`/device/${BAKERY}/live`, username);
  await page.locator('ax-fix-active-power-card .card').click();
  await expect(page.locator('ion-modal.modal-default')).toContainText('W');
}

/**
 * hasText also matches a part of the text, whatever its case, so a name must not occur in the
 * label of another button.
 */
const button = (page: Page, name: string) => page.locator('ion-modal.modal-default ion-segment-button', { hasText: name });
const apply = (page: Page) => page.locator('ion-modal.modal-default').getByRole('button', { name: 'Übernehmen' });

async function middleOf(element: Locator): Promise<{ x: number; y: number }> {
  // A popup may still be on its way up.
  await element.click({ trial: true });
  // The trial click has waited until the element is visible, at rest and in view, without pressing
  // it. A visible element has a box, and the result is in pixels of the viewport.
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** So that something of its popup comes up under the finger. */
async function bringTo({ x, y }: { x: number; y: number }, card: Locator): Promise<void> {
  const { y: from } = await middleOf(card);
  // The wheel turns what lies under the pointer, so the pointer has to be there first. A card at
  // 500 that should come to 300 is scrolled by 200.
  await card.page().mouse.move(x, y);
  await card.page().mouse.wheel(0, from - y);
  // Not all the way, if the page ends before.
  await expect.poll(async () => Math.abs((await middleOf(card)).y - y)).toBeLessThan(30);
}

test('changed settings travel together, and the site shows them', async ({ page, site }) => {
  await openFixedPower(page, site);
  await button(page, 'An').click();
  await page.locator('ion-modal.modal-default input').fill('-1500');
  await apply(page).click();
  await expect(page.locator('ion-toast')).toContainText('Änderung übernommen');
  // The button goes once nothing is left to send.
  await expect(apply(page)).toHaveCount(0);
  const [{ text }] = await site.log({ dir: 'in', method: 'updateComponentConfig' });
  // Both settings have to be in one request; a request for each would fail here.
  expect(JSON.parse(text).params.payload.params).toEqual({
    componentId: CONTROLLER,
    properties: [
      { name: 'mode', value: 'MANUAL_ON' },
      { name: 'power', value: -1500 },
    ],
  });
  await expect(page.locator('ion-modal.modal-default')).toContainText('1.500 W');

  // For the next time.
  await page.locator('ion-modal.modal-default input').fill('2000');
  // The figure is changed along with the switching off, and has to be sent although the mode is no
  // longer the one that was set by hand.
  await button(page, 'Aus').click();
  await apply(page).click();
  // The log still holds the first change, so two entries are asked for and the first is skipped.
  const [, { text: off }] = await site.log({ dir: 'in', method: 'updateComponentConfig', count: 2, waitMs: 5000 });
  expect(JSON.parse(off).params.payload.params.properties).toEqual([
    { name: 'mode', value: 'MANUAL_OFF' },
    { name: 'power', value: 2000 },
  ]);
});

// A dot groups thousands in German and marks decimals in English. So '7.000' means 7000 in the
// first row, while '-7,000.5 W' means -7000.5 in the second and loses its unit when shown.
for (const { language, off, told, typed, shown, watts } of [
  { language: 'DE', off: 'Aus', told: '2.500', typed: '7.000', shown: '7.000', watts: 7000 },
  { language: 'EN', off: 'Off', told: '2,500', typed: '-7,000.5 W', shown: '-7,000.5', watts: -7000.5 },
]) {
  test(`a set-point is read and shown as in ${language}; an empty one is not sent, nor in the way of switching off`, async ({
    page,
    site,
  }) => {
    // Changes the set-point from the site's side, as if someone else had done it.
    const set = (power: number) =>
      site.peer('set', { edges: { [BAKERY]: { config: { components: { [CONTROLLER]: { properties: { mode: 'MANUAL_ON', power } } } } } } });
    // The language belongs to the user at the peer, so it is set before he logs in.
    await site.peer('set', { users: { 'owner3@example.com': { language } } });
    await set(1500);
    await openFixedPower(page, site);
    const power = page.locator('ion-modal.modal-default input');
    // The popup was opened with 1500, and its untouched field has to follow the site.
    await set(2500);
    await expect(power).toHaveValue(told);
    // The button is found by its class, because the helper above knows only its German label.
    const confirm = page.locator('.popup-apply button');
    // Beside the figure.
    await power.click();
    // The text goes in at the selection. The field can hold exactly what was typed only if the
    // click has selected the old figure.
    await page.keyboard.insertText(typed);
    // Leaving the field is what brings the figure into the form of the language.
    await page.keyboard.press('Tab');
    await expect(power).toHaveValue(shown);
    await confirm.click();
    await expect(confirm).toHaveCount(0);
    await power.fill('');
    await confirm.click();
    // An empty field gives an error message, and the change stays pending.
    await expect(page.locator('ion-toast.ion-color-danger')).toBeAttached();
    await button(page, off).click();
    await confirm.click();
    const writes = await site.log({ dir: 'in', method: 'updateComponentConfig', count: 2, waitMs: 10_000 });
    // The second request is already the switching off, without any power. So the empty field was
    // neither sent before it nor along with it.
    expect(writes.map(({ text }) => JSON.parse(text).params.payload.params.properties)).toEqual([
      [{ name: 'power', value: watts }],
      [{ name: 'mode', value: 'MANUAL_OFF' }],
    ]);
  });
}

test.describe(() => {
  test.use({ hasTouch: true });
  test('neither a scroll that begins on a button nor the second tap of a double one presses it', async ({ page, site }) => {
    await openFixedPower(page, site);
    const place = await middleOf(button(page, 'An'));
    // Playwright's touchscreen can only tap. A finger that moves needs the raw events of the
    // browser's DevTools protocol, which only Chromium offers.
    const screen = await page.context().newCDPSession(page);
    // The finger lands on the button, moves up by 40 and then 80 pixels, and lifts. The last event
    // has no way and so sends an empty list, as no finger is left on the glass.
    for (const [type, way] of [['touchStart', 0], ['touchMove', 40], ['touchMove', 80], ['touchEnd']] as const) {
      const touchPoints = way === undefined ? [] : [{ ...place, y: place.y - way }];
      await screen.send('Input.dispatchTouchEvent', { type, touchPoints });
    }
    await expect(apply(page)).toHaveCount(0);

    // The button comes up where the card was tapped.
    await page.locator('ion-modal').getByRole('button', { name: 'Schließen' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await bringTo(place, page.locator('ax-fix-active-power-card .card'));
    // The first tap opens the popup, and the second falls on the place where the button "An" now
    // comes up.
    await page.touchscreen.tap(place.x, place.y);
    await page.touchscreen.tap(place.x, place.y);
    // The popup has to be seen first, for without it the count of zero below would hold in any
    // case.
    await expect(button(page, 'Aus')).toBeVisible();
    await expect(apply(page)).toHaveCount(0);
    // Taps are ignored for a while after the opening, so the tap is repeated until one counts.
    // Repeating does no harm, since a chosen segment stays chosen.
    await expect(async () => {
      await page.touchscreen.tap(place.x, place.y);
      await expect(apply(page)).toBeVisible({ timeout: 700 });
    }).toPass();
  });

  for (const pointer of ['touchscreen', 'mouse'] as const) {
    test(`a popup that comes late isn't pressed by the second tap or click of the ${pointer}`, async ({ page, site }) => {
      await openFixedPower(page, site);
      const place = await middleOf(button(page, 'An'));
      const press = () => (pointer === 'mouse' ? page.mouse.click(place.x, place.y) : page.touchscreen.tap(place.x, place.y));
      // The hold is set before the reload, which then has to fetch the popup's code anew. The
      // place was measured beforehand, while the popup could still open.
      const letPopupCome = await holdCode(page, 'ax-fix-active-power-popup');
      await page.reload();
      await site.controllersSubscribed();
      await bringTo(place, page.locator('ax-fix-active-power-card .card'));
      await press();
      // That was no double tap.
      await page.waitForTimeout(700);
      // The code is let in only after the first press is long over, so the second one meets a
      // popup that has just appeared.
      letPopupCome();
      // Whoever expects a locator looks every half second only.
      await page.waitForFunction(({ x, y }) => document.elementFromPoint(x, y)?.closest('ion-segment-button'), place);
      // The wait above looks at every animation frame, so this press comes as soon as a segment
      // button lies at the place.
      await press();
      await expect(button(page, 'Aus')).toHaveClass(/segment-button-checked/);
      await expect(apply(page)).toHaveCount(0);
    });
  }
});

test('a slider that lies where its card was clicked lets go, although the lines move for the apply button', async ({ page, site }) => {
  const components = { ctrlEvcs1: { properties: { chargeMode: 'FORCE_CHARGE', enabledCharging: true, forceChargeMinPower: 7360 } } };
  await site.peer('set', { edges: { edge30: { config: { components } } } });
  await site.open('/device/edge30/live', 'admin@example.com');
  // The heading has to match as a whole, and the click waits until the card has a pill without the
  // class idle.
  const card = page.locator('.card:has(h2:text-is("Rollerplatz")):has(.pill:not(.idle))');
  await card.click();
  const knob = page.getByRole('slider');
  // The popup is opened a first time only to learn where the knob lies. It is then closed and the
  // card scrolled to that very place.
  const { x, y } = await middleOf(knob);
  await page.keyboard.press('Escape');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await bringTo({ x, y }, card);
  await page.mouse.click(x, y);
  // The drag is repeated until it counts. Each round takes hold of the knob afresh, wherever the
  // last one has left it.
  await expect(async () => {
    await knob.hover();
    await page.mouse.down();
    await page.mouse.move(x - 100, y, { steps: 3 });
    await page.mouse.up();
    await expect(apply(page)).toBeVisible({ timeout: 700 });
  }).toPass();
  // The mouse button is up by now. Moving the pointer another 100 pixels to the left must leave
  // the value as it was.
  const power = await knob.getAttribute('aria-valuenow');
  await page.mouse.move(x - 200, y);
  await expect(knob).toHaveAttribute('aria-valuenow', power!);
});

test('a refused change gives its reason as text, and the old value comes back', async ({ page, site }) => {
  // The message contains markup. It can be found whole in the toast's text only if it was put
  // there as text; as HTML, the tag would have become an element.
  const reason = 'Denied <img src=x onerror=alert(1)>';
  await site.peer('fault', { id: 'no', on: { method: 'updateComponentConfig' }, times: 1, error: { code: 0, message: reason } });
  await openFixedPower(page, site);
  await button(page, 'An').click();
  await apply(page).click();
  await expect(page.locator('ion-toast')).toContainText(reason);
  // The site has kept its mode, so the popup goes back to it and has nothing left to apply.
  await expect(button(page, 'Aus')).toHaveClass(/segment-button-checked/);
  await expect(apply(page)).toHaveCount(0);
});

test('a connection that breaks during a change claims nothing, and the change can be sent again', async ({ page, site }) => {
  // The peer breaks the line on the first change instead of answering, so the page can't know
  // whether it went through.
  await site.peer('fault', { id: 'break', on: { method: 'updateComponentConfig' }, times: 1, apply: false, drop: 'rst' });
  await openFixedPower(page, site);
  await button(page, 'An').click();
  await apply(page).click();
  await expect(page.locator('ion-toast')).toContainText('Verbindung unterbrochen');
  // Only a line that is up again can carry the second attempt. The change itself is still pending,
  // which is why the apply button can be pressed without choosing anew.
  await reconnected(site);
  await apply(page).click();
  // The colour tells this message from the one about the broken line, which may still be there.
  await expect(page.locator('ion-toast.ion-color-success')).toContainText('Änderung übernommen');
  // The peer's own state is read as well, so that the test doesn't rest on the page's word alone.
  const world = await site.peer('get', {});
  expect(world.edges[BAKERY].config.components[CONTROLLER].properties).toMatchObject({ mode: 'MANUAL_ON' });
});

test('voltage and current are for installers, and a closed popup releases exactly its own channels', async ({ page, site }) => {
  // The newest request carries the whole list of channels. It is sorted because only its content
  // counts in the comparison below, not its order.
  const subscribed = async () => {
    const entries = await site.log({ dir: 'in', method: 'subscribeChannels' });
    return (JSON.parse(entries.at(-1)!.text).params.payload.params.channels as string[]).sort();
  };
  await site.open(`/device/${BAKERY}/live`, 'owner3@example.com');
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  // The controllers bring channels of their own. If the list were taken before they are
  // subscribed, it would be too short to compare with later.
  await site.controllersSubscribed();
  const before = await subscribed();
  await page.locator('ax-grid-card .card').click();
  await expect(page.locator('ion-modal.modal-default')).toContainText(/Phase L1.*\d W/);
  expect(await subscribed()).toContain('meter0/ActivePowerL1');
  expect(await subscribed()).not.toContain('meter0/VoltageL1');
  await page.locator('ion-modal.modal-default').getByRole('button', { name: 'Schließen' }).click();
  // Comparing the whole list catches both a channel that is left over and one that a card still
  // needs but that went with the popup. The release follows the closing, hence the poll.
  await expect.poll(subscribed).toEqual(before);

  await site.open(`/device/${BAKERY}/live`, 'installer@example.com');
  await page.locator('ax-grid-card .card').click();
  await expect(page.locator('ion-modal.modal-default')).toContainText(/2\d\d V/);
});

for (const { alias, edge, change, viewport } of [
  { alias: 'Hof', edge: 'edge30', change: 'ion-segment-button', viewport: { width: 360, height: 640 } },
  { alias: 'Wärmepumpe', edge: 'edge32', change: 'ion-toggle', viewport: { width: 390, height: 844 } },
]) {
  test(`the apply button of "${alias}" lies on no control, however far the lines are scrolled`, async ({ page, site }) => {
    await page.setViewportSize(viewport);
    await site.open(`/device/${edge}/live`, 'admin@example.com');
    await page.locator(`.card:has(h2:text-is("${alias}")):has(.pill:not(.idle))`).click();
    const popup = page.locator('ion-modal .popup');
    // The last control is the one nearest to the apply button, which appears only through this
    // click.
    const changed = popup.locator(change).last();
    await changed.click();
    const button = (await popup.getByRole('button', { name: 'Übernehmen' }).boundingBox())!;
    await expect(changed).toBeInViewport({ ratio: 0.95 });
    const lines = (await popup.locator('.popup-body').boundingBox())!;
    // The lines have to end where the button begins or above it. With lines from 100 and 400 high,
    // the button may start at 500 at the earliest.
    expect(lines.y + lines.height).toBeLessThanOrEqual(button.y);
    // On a screen where all lines fit, the test would prove nothing, so they have to overflow.
    expect(await popup.locator('.popup-body').evaluate(body => body.scrollHeight > body.clientHeight)).toBe(true);
  });
}

/** How many controls lie right beneath a message. */
function coveredBy(message: Element): number {
  // This runs inside the page through evaluate, so it may use its argument and what the browser
  // offers, but nothing else from this module.
  const { left, right, top, bottom } = message.getBoundingClientRect();
  const covered = new Set<Element>();
  // Points 8 pixels apart are probed. A message of 320 by 48 gives 40 times 6 of them, and the set
  // counts a control once however many points hit it.
  for (let x = left; x < right; x += 8) {
    for (let y = top; y < bottom; y += 8) {
      // The list goes from the topmost element down, and the insides of the toast appear in it as
      // the toast itself. Leaving that out gives what lies right beneath.
      const beneath = document.elementsFromPoint(x, y).find(({ localName }) => localName !== 'ion-toast');
      // The point may hit an icon or a label, so the search climbs to the control around it.
      const control = beneath?.closest('a, button, input, ion-button, ion-range, ion-toggle');
      if (control) {
        covered.add(control);
      }
    }
  }
  return covered.size;
}

for (const { what, path, opener, field, entries } of [
  {
    what: 'a popup',
    path: 'edge32/live',
    opener: '.card:has(h2:text-is("Wärmepumpe")):has(.pill:not(.idle))',
    field: 'Ab einer Überschusseinspeisung von',
    entries: { '1000': 'Der Überschusswert', '-1': 'Eingabe ungültig' },
  },
  {
    what: 'a page',
    path: 'edge50/settings/network',
    opener: 'ax-panel',
    field: 'IP-Adresse*',
    entries: { '10.4': 'Pflichtfelder', '10.4.0': 'Pflichtfelder' },
  },
]) {
  for (const width of [390, 1280]) {
    test(`at ${width} pixels, a message of ${what} takes the place of the last one, and covers nothing to type or tap`, async ({
      page,
      site,
    }) => {
      await page.setViewportSize({ width, height: 844 });
      await site.open(`/device/${path}`, 'admin@example.com');
      await page.locator(opener).first().click();
      const message = page.locator('ion-toast .toast-wrapper');
      // The order matters, since the second message has to replace the first. Keys that are whole
      // numbers are listed first wherever they stand, so '1000' precedes '-1' in any case.
      for (const [typed, text] of Object.entries(entries)) {
        await page.getByLabel(field).last().fill(typed);
        await page.getByRole('button', { name: 'Übernehmen' }).last().click();
        // The check needs a single toast, so it also tells that the one before has gone, even
        // where both have the same text.
        await expect(message).toContainText(text);
      }
      expect(await message.evaluate(coveredBy)).toBe(0);
    });
  }
}

test('a new message takes the place of the one before, and the Escape key still closes the popup', async ({ page, site }) => {
  await site.peer('fault', { id: 'no', on: { method: 'updateComponentConfig' }, times: 1, error: { code: 0, message: 'Nicht jetzt' } });
  await openFixedPower(page, site);
  for (const answer of ['Nicht jetzt', 'Änderung übernommen']) {
    // The refusal in the first round has put the old mode back, so the same button makes a new
    // change in the second.
    await button(page, 'An').click();
    await apply(page).click();
    await expect(page.locator('ion-toast')).toContainText(answer);
  }
  await page.keyboard.press('Escape');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The key closes the popup alone; the message stays to be read.
  await expect(page.locator('ion-toast')).toBeAttached();
});

test('a popup that is opened just when the site goes offline says so, and shows what is set', async ({ page, site }) => {
  await site.open('/device/edge32/live', 'admin@example.com');
  const card = page.locator('.card:has(h2:text-is("Poolpumpe")):has(.pill:not(.idle))');
  // The card has to be there before the site goes offline, so that the click can follow at once.
  await card.waitFor();
  await site.peer('set', { edges: { edge32: { record: { isOnline: false } } } });
  await card.click();
  await expect(page.locator('ion-modal .popup')).toContainText('Qimo ist offline');
  // Being offline must not empty the popup: both choices are still listed.
  await expect(page.locator('ion-modal .popup ion-segment-button')).toHaveText(['An', 'Aus']);
});
