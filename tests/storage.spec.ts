/*
 * Drives the storage popup of one device in the browser and compares what the page shows with what
 * the simulated peer holds. Changes go in through slider, switch and apply button; held() then
 * reads the resulting configuration back from the peer, and the peer's log tells which requests
 * were sent. Faults are registered with the peer before the click they concern, so that an answer
 * can be refused, delayed or lost. Most expectations build on the starting level of 20 %, which
 * openPopup waits for.
 */
import type { Page } from '@playwright/test';
import type { JsonObject } from '../simulator/json.ts';
import { reconnected } from './controllers.ts';
import { expect, type Site, test } from './site.ts';

const HOME = 'edge0';
const RESERVE = 'ctrlEmergencyCapacityReserve0';
const EXTENSION = 'ctrlPrepareBatteryExtension0';

const popup = (page: Page) => page.locator('ax-storage-popup');
const reserve = (page: Page) => page.locator('ax-reserve-settings ax-modal-line').first();
const extension = (page: Page) => popup(page).getByRole('switch', { name: 'Kapazitätserweiterung' });
const apply = (page: Page) => popup(page).getByRole('button', { name: 'Übernehmen' });
const messages = (page: Page) => page.locator('ion-toast');

/**
 * Waiting for 20 % makes sure the configuration has arrived, and fixes the level from which
 * changeBoth reaches 21. Opening the site again with another username works too, as the last test
 * does.
 */
async function openPopup(page: Page, site: Site, username = 'installer@example.com'): Promise<void> {
  await site.open(`/device/${HOME}/live`, username);
  await page.locator('ax-storage-card .card').click();
  await expect(reserve(page)).toContainText('20 %');
}

/** Raises the reserve by one per cent and starts to prepare for more batteries. */
async function changeBoth(page: Page): Promise<void> {
  // One key press moves the slider by one step, here from 20 to 21.
  await popup(page).getByRole('slider', { name: 'Notstromreserve' }).press('ArrowRight');
  await extension(page).click();
  // The row must show the new level before the button is pressed, so that the click follows the
  // slider's change.
  await expect(reserve(page)).toContainText('21 %');
  await apply(page).click();
}

/** The messages that nothing covers. */
async function readable(page: Page): Promise<string[]> {
  // Looks at the toasts present at this moment and doesn't wait, which is why the caller polls it.
  return messages(page).evaluateAll(toasts => {
    const boxes = toasts.map(toast => toast.shadowRoot!.querySelector('.toast-wrapper')!.getBoundingClientRect());
    // Later toasts in the document count as lying above earlier ones, and heights alone are
    // compared. A box from 100 to 150 is covered by a later one from 140 to 190, since 140 < 150
    // and 190 > 100; one that starts at 150 merely touches it.
    const isCovered = (box: DOMRect, index: number) =>
      boxes.slice(index + 1).some(({ top, bottom }) => top < box.bottom && bottom > box.top);
    return toasts.filter((_, index) => !isCovered(boxes[index], index)).map(toast => (toast as HTMLElement & { message: string }).message);
  });
}

/**
 * Gives the peer's own values in fixed order: the reserve level first, then whether the extension
 * is running.
 */
async function held(site: Site): Promise<unknown> {
  const { components } = (await site.peer('get', {})).edges[HOME].config;
  return [components[RESERVE].properties['reserveSoc'], components[EXTENSION].properties['isRunning']];
}

test('one click changes reserve and battery extension, and the popup keeps showing what was accepted', async ({ page, site }) => {
  await openPopup(page, site);
  await changeBoth(page);
  // A list of one pattern demands exactly one toast, so two accepted changes share a message.
  await expect(messages(page)).toHaveText([/Änderung übernommen/]);
  await expect.poll(() => held(site)).toEqual([21, true]);
  const { last } = await site.peer('log', {});
  // The starting point stays the same while the count grows, so each round waits for one more
  // currentData message. The timeout of 1 ms leaves no time for retries: a value that jumps back
  // to the old state for a moment fails the test.
  for (let arrivals = 1; arrivals <= 4; arrivals++) {
    await site.log({ dir: 'out', method: 'currentData', after: last, count: arrivals, waitMs: 5000 });
    await expect(reserve(page)).toContainText('21 %', { timeout: 1 });
    await expect(extension(page)).toBeChecked({ timeout: 1 });
  }
  await expect(apply(page)).toHaveCount(0);

  // Somebody else switches the reserve off while its level is being chosen.
  const set = (properties: JsonObject) =>
    site.peer('set', { edges: { [HOME]: { config: { components: { [RESERVE]: { properties } } } } } });
  const slider = popup(page).getByRole('slider', { name: 'Notstromreserve' });
  await slider.press('ArrowRight');
  await set({ isReserveSocEnabled: false });
  const { last: now } = await site.peer('log', {});
  // Four more messages pass before the click, which gives the outside change time to reach the
  // page.
  await site.log({ dir: 'out', method: 'currentData', after: now, count: 4, waitMs: 8000 });
  await apply(page).click();
  const stored = async () => (await site.peer('get', {})).edges[HOME].config.components[RESERVE].properties;
  // The level chosen in the popup wins, 21 plus one step, and applying it turns the reserve on
  // again.
  await expect.poll(stored).toMatchObject({ reserveSoc: 22, isReserveSocEnabled: true });
  await set({ isReserveSocEnabled: false, reserveSoc: 0 });
  await expect(slider).toBeHidden();
  await reserve(page).getByRole('switch').click();
  // The end of the label belongs to the expected text, so 15 % or 25 % would not match. Switched
  // on with a stored level of 0, the reserve starts at 5 %.
  await expect(reserve(page)).toContainText('reserve5 %');
  await expect(slider).toBeVisible();
});

test('of two changes one is refused: both outcomes can be read, and the refused one can be sent again', async ({ page, site }) => {
  const error = { code: 1, message: 'Der Speicher wird gewartet' };
  await site.peer('fault', { id: 'no', on: { componentId: RESERVE }, error });
  await openPopup(page, site);
  await changeBoth(page);
  await expect.poll(() => readable(page)).toEqual(['Änderung fehlgeschlagen\nDer Speicher wird gewartet', 'Änderung übernommen']);
  await expect(reserve(page)).toContainText('21 %');
  await expect(extension(page)).toBeChecked();
  // The page keeps the wanted 21 % while the peer still holds 20, and this difference is what can
  // be sent again.
  expect(await held(site)).toEqual([20, true]);
  // Addresses the fault by its id and sets its count to zero, so the next attempt gets through.
  await site.peer('fault', { id: 'no', times: 0 });
  await apply(page).click();
  await expect.poll(() => held(site)).toEqual([21, true]);
  await expect(apply(page)).toHaveCount(0);
});

test('a spinner turns while two changes are under way; refused, they both stay', async ({ page, site }) => {
  await site.peer('fault', { id: 'no', on: { componentId: RESERVE }, hold: true, error: { code: 1, message: 'Nein' } });
  await site.peer('fault', { id: 'nor', on: { componentId: EXTENSION }, hold: true, error: { code: 1, message: 'Auch nicht' } });
  await openPopup(page, site);
  await changeBoth(page);
  const spinner = page.locator('ion-modal').getByRole('progressbar');
  await expect(spinner).toBeVisible();
  // Both requests must have arrived before either is released, otherwise the two changes would not
  // be under way together.
  await site.log({ dir: 'in', method: 'updateComponentConfig', count: 2, waitMs: 5000 });
  await site.peer('release', { id: 'no' });
  await site.peer('release', { id: 'nor' });
  await expect(messages(page)).toHaveText([/Nein/, /Auch nicht/]);
  await expect(spinner).toBeHidden();
  await expect(reserve(page)).toContainText('21 %');
  await expect(extension(page)).toBeChecked();
  await expect(apply(page)).toBeEnabled();
});

test('a connection that breaks between two answers leaves the open change to be sent again', async ({ page, site }) => {
  // Affects one request, which is neither carried out nor answered; the repetition after the
  // reconnect passes.
  await site.peer('fault', { id: 'late', on: { componentId: EXTENSION }, times: 1, apply: false, hold: true });
  await openPopup(page, site);
  await changeBoth(page);
  await expect(messages(page)).toHaveText([/übernommen/]);
  await site.peer('connection', { drop: 'rst' });
  await expect(messages(page).last()).toContainText('Verbindung unterbrochen');
  expect(await held(site)).toEqual([21, false]);
  await reconnected(site);
  await apply(page).click();
  await expect.poll(() => held(site)).toEqual([21, true]);
  await expect(apply(page)).toHaveCount(0);
  const sent = (await site.log({ dir: 'in', method: 'updateComponentConfig' })).map(({ text }) => JSON.parse(text).params.payload.params);
  // The reserve appears once, because its change was accepted before the connection broke. The
  // extension appears twice.
  expect(sent.map(({ componentId }) => componentId)).toEqual([RESERVE, EXTENSION, EXTENSION]);
});

test('an installer plans a battery extension, of which an owner sees the outcome alone', async ({ page, site }) => {
  await openPopup(page, site);
  await extension(page).click();
  await popup(page).locator('ion-segment-button', { hasText: 'Termin planen' }).click();
  // Without a date the click brings up a request to choose one. Nothing is sent yet: the first
  // logged request below already carries the target time.
  await apply(page).click();
  await expect(page.locator('ion-toast')).toContainText('Datum wählen');
  await popup(page).getByRole('button', { name: 'Datum wählen' }).click();
  await page.locator('ion-datetime').getByRole('button', { name: 'ok' }).click();
  await apply(page).click();
  await expect(popup(page)).toContainText(/Die Vorbereitung beginnt .*\d\d:\d\d/);
  const [{ text }] = await site.log({ dir: 'in', method: 'updateComponentConfig' });
  // The order of the properties counts here. The time has full minutes and an offset of one or two
  // hours, which covers winter and summer time.
  expect(JSON.parse(text).params.payload.params.properties).toEqual([
    { name: 'isRunning', value: true },
    { name: 'targetTime', value: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:00\.000\+0[12]:00$/) },
    { name: 'targetTimeSpecified', value: 'true' },
  ]);

  await openPopup(page, site, 'owner@example.com');
  await expect(extension(page)).toHaveCount(0);
  await popup(page).getByRole('button', { name: 'Schließen' }).click();
  await expect(page.locator('ax-storage-card')).toContainText('Kapazitätserweiterung am');
});
