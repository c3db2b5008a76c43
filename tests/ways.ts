// From page to page within the running client.
import type { Locator, Page } from '@playwright/test';
import { expect } from './site.ts';

/** The page in sight. From the moment at which the next one is known until it has slid in, there are two. */
export const shownPage = (page: Page): Locator =>
  page.locator('ion-router-outlet > :is(:not(slot, .ion-page-hidden), .ion-page-invisible)');

/** Does what leads away from the page in sight, and waits until the next one stands alone. */
export async function leaveBy(page: Page, action: () => Promise<unknown>): Promise<void> {
  await expect(shownPage(page)).toHaveCount(1);
  const left = await shownPage(page).elementHandle();
  await action();
  await expect.poll(() => left!.isVisible(), { message: 'The page is left' }).toBe(false);
  await expect(shownPage(page)).toHaveCount(1);
}

/** With the header's arrow. */
export async function goBack(page: Page, address?: RegExp): Promise<void> {
  const arrow = page.locator('ax-header').getByRole('button', { name: 'Zurück' });
  await arrow.waitFor();
  await leaveBy(page, () => arrow.click());
  if (address) {
    await expect(page).toHaveURL(address);
  }
}

/** To any address, as the browser's arrows do: without loading the client again. */
export async function moveTo(page: Page, path: string): Promise<void> {
  await page.evaluate(path => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}
