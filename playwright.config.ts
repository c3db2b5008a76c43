import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  // Each road has a simulator and a browser of its own.
  workers: 5,
  forbidOnly: Boolean(process.env['CI']),
  // Of hundreds of roads, one may stumble over a busy machine. It is named as flaky at the end, and wants to be looked into.
  retries: 1,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    // No hand acts twice within a frame or two, before the page has drawn what the first act did.
    launchOptions: { executablePath: process.env['CHROME_PATH'] ?? '/usr/bin/chromium', slowMo: 30 },
    viewport: { width: 390, height: 844 },
    locale: 'de',
    timezoneId: 'Europe/Berlin',
    // A picture of the page at each step would cost a tenth of the time. `--trace on` takes them.
    trace: { mode: 'retain-on-failure', snapshots: false, screenshots: false },
    screenshot: 'only-on-failure',
  },
  outputDir: 'test-results',
});
