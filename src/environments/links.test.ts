/*
 * Checks the addresses that links.ts builds from a deployment's settings. The module under test
 * reads them once, while it loads, so each test loads its own copy of it.
 */
import { afterEach, expect, test, vi } from 'vitest';

async function linksOf(settings: object) {
  // Without this, the second test would get the module that was loaded with the first test's
  // settings.
  vi.resetModules();
  vi.stubGlobal('AX_SETTINGS', settings);
  return (await import('./links')).links;
}

afterEach(() => vi.unstubAllGlobals());

test('the picture of an app comes in German or English, and its id stays one part of the address', async () => {
  const { APP_IMAGE } = (await linksOf({ docsHost: 'docs.example.com' })).APP_CENTER;
  expect(APP_IMAGE('de', 'App.Meter')).toBe('https://docs.example.com/_/de/_images/tirvane/apps/App.Meter.png');
  // 'fr' isn't 'de', so the English picture is taken.
  expect(APP_IMAGE('fr', '../x?y')).toBe('https://docs.example.com/_/en/_images/tirvane/apps/..%2Fx%3Fy.png');
});

test('what a deployment has no address for is empty, so that nothing offers it', async () => {
  const links = await linksOf({ documents: { 'GTC.EN': 'https://example.com/terms' } });
  expect(links).toMatchObject({ COMMON_STORAGE: '', FORGET_PASSWORD: '', GTC: { EN: 'https://example.com/terms', DE: '' } });
  expect(links.APP_CENTER.APP_IMAGE('de', 'App.Meter')).toBe('');
});
