/*
 * Visits the pages that deal with the host of a device: system, network, packages and commands.
 * Lasting states such as a running update are put into the simulated host before the page opens,
 * whereas questions and forms are reached by taps. Two longer paths, `readVersions` and `ping`,
 * are functions because they also type.
 */
import type { Page } from '@playwright/test';
import type { Site } from '../site.ts';
import type { Screen } from './screen.ts';

const SETTINGS = '/device/edge50/settings';
/**
 * Patches the host of edge50 only, so it has no effect on the rows of edge51. The durations are
 * far longer than a test: awayMs 1e9 is about eleven and a half days, updateMs 4e12 about 126
 * years.
 */
const host = (patch: Record<string, number>) => (site: Site) => site.peer('set', { edges: { edge50: { host: patch } } });
/**
 * Serves twice: as the sign that the question is open, and in 'restarting' as the tap that agrees
 * to it.
 */
const CONFIRM = 'ion-alert button:last-child';

/**
 * The password comes first; the click then waits by itself until the button behind it has
 * appeared.
 */
async function readVersions(page: Page): Promise<void> {
  await page.locator('input[type=password]').fill('demo-root');
  await page.keyboard.press('Enter');
  await page.locator('ax-system-update-old .buttons ion-button').click();
}

/**
 * Sends a ping and then opens a second command without sending it, so the screen holds an answer
 * and an open form together.
 */
async function ping(page: Page): Promise<void> {
  await page.getByText('Ping device').click();
  await page.getByLabel('IP-Address').fill('192.168.0.1');
  await page.getByRole('button', { name: 'Send' }).click();
  await page.getByText('Update system from branch').click();
  // Scrolls the second form into view; the row itself still waits for the answer in `pre.code`.
  await page.getByText('Repeat').scrollIntoViewIfNeeded();
}

export default [
  { name: 'system', path: `${SETTINGS}/system`, shows: 'ax-system-update ion-button' },
  { name: 'question before an update', path: `${SETTINGS}/system`, steps: ['ax-system-update ion-button'], shows: CONFIRM },
  { name: 'question before a restart', path: `${SETTINGS}/system`, steps: ['ax-maintenance ion-button'], shows: CONFIRM },
  {
    name: 'update running',
    path: `${SETTINGS}/system`,
    before: host({ updatingSince: 0, updateMs: 4e12 }),
    shows: 'ax-system-update ax-percentage-bar',
  },
  {
    name: 'state of the update refused',
    path: `${SETTINGS}/system`,
    // Refuses only the question for the update state; the fault names no other method.
    before: site =>
      site.peer('fault', { id: 'busy', on: { method: 'getSystemUpdateState' }, error: { code: 1, message: 'The update service is busy' } }),
    shows: 'ax-system-update .banner',
  },
  {
    name: 'restarting',
    path: `${SETTINGS}/system`,
    before: host({ awayMs: 1e9 }),
    steps: ['ax-maintenance ion-button', CONFIRM],
    shows: 'ax-maintenance .spinner',
  },
  { name: 'network', path: `${SETTINGS}/network`, steps: ['ax-panel:has-text("eth1") ion-toggle'], shows: 'ax-repeat-type ion-input' },
  { name: 'old network', path: `${SETTINGS}/network.old`, shows: 'ax-repeat-type ion-input' },
  { name: 'password for packages', path: '/device/edge51/settings/system.old', shows: 'input[type=password]' },
  { name: 'packages', path: '/device/edge51/settings/system.old', steps: readVersions, shows: '.installing' },
  { name: 'commands', path: `${SETTINGS}/systemexecute`, steps: ping, shows: 'pre.code' },
] satisfies Screen[];
