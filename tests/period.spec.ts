/*
 * Checks the period that the history screen shows while the page's clock crosses midnight, a sleep
 * and a new year. Every test starts one minute before midnight with 18 June 2025 shown as today.
 * The steps within a test build on each other, because the clock and the chosen period carry over
 * from one to the next. What the page asks for is read from the peer's log.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './site.ts';

test.use({ at: '2025-06-18T23:59:00+02:00' });

const period = (page: Page) => page.locator('ax-pickdate .period').filter({ visible: true });
/**
 * Without exact, a name would also match as a part of a longer one and in any case.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test.beforeEach(async ({ page, site }) => {
  await site.keepTime();
  await site.open('/device/edge0/history');
  await expect(period(page)).toHaveText('Heute, 18.06.2025');
});

test('today moves on at midnight, and whoever looks at yesterday stays there', async ({ page }) => {
  await expect(button(page, 'Nächster Zeitraum')).toBeDisabled();
  // Two minutes on, 23:59 has become 00:01 of the 19th.
  await page.clock.fastForward('02:00');
  await expect(period(page)).toHaveText('Heute, 19.06.2025');
  await button(page, 'Voriger Zeitraum').click();
  await expect(period(page)).toHaveText('Gestern, 18.06.2025');
  // It is now 00:01 on the 20th, so the 18th is no longer yesterday and goes by its weekday.
  await page.clock.fastForward('24:00:00');
  await expect(period(page)).toHaveText('Mittwoch, 18.06.2025');
  await button(page, 'Voriger Zeitraum').click();
  await expect(period(page)).toHaveText('Dienstag, 17.06.2025');
});

test('a device that has slept over midnight shows the new day when it is looked at, and how it goes on', async ({ page, site }) => {
  // Its timers stood still meanwhile.
  await page.clock.setSystemTime('2025-06-19T07:00:00+02:00');
  // Setting the system time fires no timers, so the event that tells of a page being looked at
  // again is sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(period(page)).toHaveText('Heute, 19.06.2025');
  const asked = async () => (await site.log({ dir: 'in' })).filter(({ text }) => /energy.*2025-06-19/i.test(text)).length;
  await expect.poll(asked).toBe(3);
  // Five minutes later three more requests for the new day have come in, which makes six.
  await page.clock.fastForward('05:00');
  await expect.poll(asked).toBe(6);

  // The day changes twice while another screen is shown, and the history has to catch up on the
  // return.
  await button(page, 'Live').click();
  await page.clock.setSystemTime('2025-06-21T07:00:00+02:00');
  await button(page, 'Historie').click();
  await expect(period(page)).toHaveText('Heute, 21.06.2025');
});

test('each kind of period holds today, and a range is picked by keyboard', async ({ page, site }) => {
  // The 18th is a Wednesday, so its week runs from Monday the 16th to Sunday the 22nd.
  for (const [kind, text] of Object.entries({ Woche: '16.06.2025 - 22.06.2025', Monat: 'Juni 2025', Jahr: '2025', Gesamt: 'Gesamt' })) {
    await period(page).click();
    await page.getByRole('dialog').getByRole('button', { name: kind, exact: true }).click();
    await expect(period(page)).toHaveText(text);
  }
  await period(page).press('Enter');
  await button(page, 'Anderer Zeitraum').press('Enter');
  await expect(button(page, 'Donnerstag, 19. Juni 2025')).toBeDisabled();
  // The second day lies before the first, and takes its place.
  await button(page, 'Mittwoch, 18. Juni 2025').press('Enter');
  // PageUp goes one month back from 18 June, Enter takes 18 May as the new first day, and
  // ArrowDown goes one week on to the 25th. The focus is awaited after each key, since the next
  // key acts on whichever day has it.
  for (const [key, day] of [
    ['PageUp', 'Sonntag, 18. Mai 2025'],
    ['Enter', 'Sonntag, 18. Mai 2025'],
    ['ArrowDown', 'Sonntag, 25. Mai 2025'],
  ]) {
    await page.keyboard.press(key);
    await expect(button(page, day)).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(period(page)).toHaveText('18.05.2025 - 25.05.2025');
  await expect(period(page)).toBeFocused();

  // All that there is goes on in the new year.
  await period(page).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Gesamt', exact: true }).click();
  await expect(period(page)).toHaveText('Gesamt');
  await page.clock.setSystemTime('2026-01-01T07:00:00+01:00');
  // The period is still the one chosen in 2025. Only a request that reaches to the end of 2026
  // shows that its end has moved along.
  await expect.poll(async () => (await site.log({ dir: 'in' })).some(({ text }) => /energy.*2026-12-31/i.test(text))).toBe(true);
});
