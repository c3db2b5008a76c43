import type { Page } from '@playwright/test';

/** Keeps the client's files that hold a text from arriving. Gives what lets them through. */
export async function holdCode(page: Page, text: string): Promise<() => void> {
  const { promise, resolve } = Promise.withResolvers<void>();
  await page.route('**/*.js', async route => {
    // The test may be over before a file that nobody waits for has come.
    const response = await route.fetch().catch(() => null);
    if ((await response?.text().catch(() => ''))?.includes(text)) {
      await promise;
    }
    await route.fallback().catch(() => undefined);
  });
  return resolve;
}
