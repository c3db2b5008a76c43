/*
 * Turns each row of a screen list into tests, one for a narrow light German look and one for a
 * wide dark English look. A test prepares the peer, opens the path, takes the steps, waits for
 * what the row promises to show, and then asks `findFlaws` for complaints. That check is soft, so
 * pictures are still taken after a flaw was found.
 */
import { findFlaws } from './flaws.ts';
import type { Screen } from './screens/screen.ts';
import { expect, test } from './site.ts';

const PICTURES = process.env['PICTURES'];
const LOOKS = [
  { width: 320, height: 640, language: 'de', theme: 'light', more: [390, 768] },
  { width: 1280, height: 800, language: 'en', theme: 'dark', more: [1920] },
] as const;

/** Makes a road of each row and look. With PICTURES=folder it also takes their pictures, at more widths, for a human look. */
export function walk(area: string, screens: readonly Screen[]): void {
  for (const { width, height, language, theme, more } of LOOKS) {
    test.describe(() => {
      test.use({
        viewport: { width, height },
        locale: language,
        colorScheme: theme,
        reducedMotion: 'reduce',
        at: '2025-06-18T13:30:00+02:00',
      });
      // The default user applies only where a row names none; an empty or null `user` opens the
      // screen without a login.
      for (const { name, path, user = 'admin@example.com', before, steps = [], shows } of screens) {
        test(`${area}: ${name} at ${width}`, async ({ page, site }) => {
          await site.keepTime();
          if (user) {
            await site.peer('set', { users: { [user]: { language: language.toUpperCase(), settings: { theme } } } });
          }
          // Must run before the page opens, so that the first requests already meet the state that
          // the row wants.
          await before?.(site);
          await (user ? site.open(path, user) : site.visit(path));
          if (typeof steps === 'function') {
            await steps(page, site);
          } else {
            for (const selector of steps) {
              // Hidden twins of an element are skipped, since a click on one would wait in vain.
              await page.locator(selector).filter({ visible: true }).first().click();
            }
          }
          await expect(page.locator(shows).filter({ visible: true }).first()).toBeVisible();
          // What is still fading in has not its colours yet.
          await expect
            .configure({ soft: true })
            .poll(() => findFlaws(page), { intervals: [500] })
            .toEqual([]);
          // For the narrow look this gives 320, 390 and 768; without PICTURES the list is empty
          // and the loop does nothing.
          for (const pictureWidth of PICTURES ? [width, ...more] : []) {
            await page.setViewportSize({ width: pictureWidth, height: pictureWidth < 768 ? 1100 : 1000 });
            await page.waitForTimeout(500);
            await page.screenshot({ path: `${PICTURES}/${area}-${name.replace(/\W+/g, '-')}-${pictureWidth}.png` });
          }
        });
      }
    });
  }
}
