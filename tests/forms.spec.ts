/*
 * Works through a page of generated forms as a user would, and through the announcement that
 * stands on the same page. Each form is a card that prints its current values as JSON, so the
 * tests act on labels and buttons and then read those values back. The first test goes from card
 * to card without reloading. The next two give a hostile description the chance to act, with and
 * without the response headers.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './site.ts';

// The page with all parts of generated forms is a part of the development build alone.
test.use({ client: 'development' });

/**
 * The heading must match exactly: 'input' is also a part of the title that ends in
 * 'formly-safe-input-wrapper'.
 */
const card = (page: Page, title: string) =>
  page.locator('form.card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
/**
 * Reads the values once, without waiting. Callers therefore poll until a change has arrived.
 */
const values = async (page: Page, title: string) => JSON.parse(await card(page, title).locator('pre').innerText());

test('a form that a site describes is drawn, checked in the current language, and holds what was entered', async ({ page, site }) => {
  await site.open('/forms');
  const inputs = card(page, 'input');
  await expect(inputs).toContainText('Dies ist ein Pflichtfeld');
  await expect(inputs).toContainText('"300.1.1.1" is not a valid IP Address');
  const alerts = inputs.getByRole('alert');
  const told = await alerts.count();
  // Not at each key.
  await inputs.getByLabel('IP').pressSequentially('1');
  // Compared with the count before the key, as the number of messages depends on how many fields
  // start out invalid.
  await expect(alerts).toHaveCount(told - 1);
  await inputs.getByLabel('Number').fill('0,50');
  // Once the field is left, the entered '0,50' stands there as '0,5', while the form holds the
  // number 0.5.
  await inputs.getByLabel('Number').blur();
  await expect(inputs).toContainText('Bitte geben Sie einen Wert größer als 0 ein.');
  await expect(inputs.getByLabel('Number')).toHaveValue('0,5');
  await expect.poll(() => values(page, 'input')).toMatchObject({ POWER: 0.5, FULL: 'Pool pump' });

  const choices = card(page, 'select, checkbox, toggle, slider');
  await expect(choices).toContainText('Nothing yet*');
  await choices.getByLabel('Hidden unless ticked').fill('80');
  await choices.getByText('Shows the next field').click();
  await expect(choices.getByLabel('Hidden unless ticked')).toHaveCount(0);
  // A hidden field gives up its value. When it is shown again it starts from 70, not from the 80
  // entered before.
  await expect.poll(() => values(page, 'select, checkbox, toggle, slider')).not.toHaveProperty('NEXT');
  await choices.getByText('Shows the next field').click();
  await expect(choices.getByLabel('Hidden unless ticked')).toHaveValue('70');

  await expect(card(page, 'radio')).toContainText('At the start*');
  await card(page, 'radio').getByText('One').click();
  await expect.poll(() => values(page, 'radio')).toEqual({ MODE: 1 });

  const list = card(page, 'repeat').getByRole('group', { name: 'Addresses' });
  await list.getByRole('button', { name: 'Hinzufügen' }).first().click();
  await list.getByRole('textbox').nth(1).fill('10.0.0.1');
  await list.getByRole('button', { name: 'Entfernen' }).first().click();
  await expect.poll(() => values(page, 'repeat')).toEqual({ IPS: ['10.0.0.1', '10.4.1.7'], NONE: [] });

  const steps = card(page, 'multi-step');
  await steps.getByText('Plug in').click();
  // A ticked step folds its explanation away.
  await expect(steps).not.toContainText('until it clicks');
  await steps.getByText('Switch on').click();
  await expect(steps).not.toContainText('Takes two minutes.');
  await expect.poll(() => values(page, 'multi-step')).toEqual({ STEPS: [true, true] });

  await card(page, 'formly-select-extended-wrapper, panel')
    .getByRole('button', { name: /Tariff/ })
    .click();
  // The dialog lies outside the card, so it is looked up on the page. Its label 'Hourly' stands
  // for the value 'spot'.
  await page.locator('ion-modal').getByText('Hourly').click();
  await page.locator('ion-modal').getByText('ok', { exact: true }).click();
  await expect.poll(() => values(page, 'formly-select-extended-wrapper, panel')).toMatchObject({ PLAN: 'spot' });

  // Nothing has been moved here: this is the order the form begins with.
  await expect.poll(() => values(page, 'reorder-array')).toEqual({ ORDER: ['b', 'r', 'g'] });

  await expect.poll(() => values(page, 'formly-option-group-picker, formly-safe-input-wrapper')).toEqual({ RELAYS: [], RELAY: 'b1' });

  const popup = card(page, 'formly-field-modal');
  await popup.locator('ion-segment-button', { hasText: 'Off' }).click();
  // The choice is in the values before it is applied. The button goes once it is pressed, and
  // comes back with the next change.
  await expect.poll(() => values(page, 'formly-field-modal')).toEqual({ MODE: 'OFF' });
  await popup.getByRole('button', { name: 'Übernehmen' }).click();
  await expect(popup.getByRole('button', { name: 'Übernehmen' })).toHaveCount(0);
  await popup.locator('ion-segment-button', { hasText: 'On' }).click();
  await expect(popup.getByRole('button', { name: 'Übernehmen' })).toBeVisible();

  const follower = 'formly-wrapper-default-of-cases';
  await expect.poll(() => values(page, follower)).toEqual({ METER: 'A', NEW: 5, STORED: 9 });
  await card(page, follower).locator('ion-select').click();
  await page.locator('ion-alert').getByText('Type B').click();
  await page.locator('ion-alert').getByText('OK').click();
  // With type A, the stored 9 stood beside the 5 of the new field. A change of type brings both to
  // 6.
  await expect.poll(() => values(page, follower)).toEqual({ METER: 'B', NEW: 6, STORED: 6 });
});

for (const hasHeaders of [true, false]) {
  test(`a hostile description does no harm ${hasHeaders ? 'under' : 'without'} the security headers`, async ({ page, site }) => {
    if (!hasHeaders) {
      await page.route('**/forms', async route => {
        const response = await route.fetch();
        // These headers replace all those of the answer, while its body stays. The route must be
        // in place before the page is opened.
        await route.fulfill({ response, headers: { 'content-type': 'text/html' } });
      });
    }
    await site.open('/forms');
    const form = card(page, 'From a hostile site');
    await form.getByLabel('Click me').click();
    await form.getByText('Link').dispatchEvent('click');
    await form.getByText('More').click();
    // The markup must be readable as plain text, which it wouldn't be if the browser had made an
    // image of it.
    await expect(form).toContainText('<img src=x onerror=pwned=1>');
    // Nothing of the client's own looks, and no way that leads out of the client.
    const link = form.getByText('more', { exact: true });
    // The text is compared with the whole class attribute, so any further class fails.
    await expect(link).toHaveClass('warning');
    await expect(link).toHaveAttribute('target', '_blank');
    // The first looks for a global that the image's handler would set, the second for a property
    // added to every object through the prototype.
    expect(await page.evaluate(() => ['pwned' in globalThis, 'polluted' in {}])).toEqual([false, false]);
  });
}

test('an announcement has the title of its slide, and an arrow to each side that has another', async ({ page, site }) => {
  // Comes before the page is opened, so that its timers run on Playwright's clock from the start.
  await page.clock.install();
  await site.open('/forms');
  const advertisement = page.locator('ax-advertisement');
  await advertisement.getByRole('button', { name: 'Weiter' }).click();
  await expect(advertisement.getByRole('heading')).toHaveText('Qimo - App');
  // Passes only if a single button is left, so the last slide has no arrow onwards. The click
  // below relies on that, as it names none.
  await expect(advertisement.getByRole('button')).toHaveAccessibleName(/zurück/i);
  await advertisement.getByRole('button').click();
  await expect(advertisement.getByRole('heading')).toContainText('Webinar');
});
