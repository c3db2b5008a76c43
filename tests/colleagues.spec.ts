/*
 * Lets two administrators change the same settings at the same moment and checks that neither
 * overwrites the other. Both pages load a page before either saves; one then saves while the other
 * still holds an unsaved edit, and the second save has to carry both changes. What counts in the
 * end is the state that the simulated site holds, read anew through its peer, next to what the
 * pages show. The three steps of the single test share both pages and run in order, each on
 * another settings page.
 */
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';

const SITE = 'edge50';
const ADMIN = 'admin@example.com';

/**
 * Asks the peer anew on each call, so a check made after a save has to call it again instead of
 * keeping an earlier result.
 */
const held = async (site: Site) => (await site.peer('get')).edges[SITE];
/**
 * Messages of earlier saves may still be on screen, hence the last one.
 */
const isSaved = (page: Page) => expect(page.locator('ion-toast[color="success"]').last()).toBeVisible();

/** Two administrators who have opened the same page before either of them saves. */
async function open(path: string, site: Site, second: Page): Promise<void> {
  await site.open(`/device/${SITE}/settings/${path}`, ADMIN);
  await site.besides(second).open(`/device/${SITE}/settings/${path}`, ADMIN);
}

test('two people who change one list, or one record, both find their change on the site', async ({ page: first, site, browser }) => {
  // A page made straight from the browser gets a context of its own, so the two administrators
  // share no storage. The test has to close it itself.
  const second = await browser.newPage();
  const scheduler0 = { properties: { 'controllers.ids': ['ctrlA', 'ctrlB'] } };
  await site.peer('set', { edges: { [SITE]: { config: { components: { scheduler0 } } } } });

  await test.step('the controllers of the scheduler', async () => {
    await open('component.update/scheduler0', site, second);
    const entries = (of: Page) => of.getByRole('group').getByRole('textbox');
    const save = (of: Page) => of.getByRole('button', { name: 'Komponente aktualisieren' });
    const add = async (of: Page, id: string) => {
      await of.getByRole('button', { name: 'Hinzufügen' }).last().click();
      await entries(of).last().fill(id);
    };
    // Waits for the message and then for the disabled button, so that the next step starts from a
    // form without unsaved changes.
    const saveList = async (of: Page) => {
      await save(of).click();
      await isSaved(of);
      await expect(save(of)).toBeDisabled();
    };
    // Reads the entries that are there at this moment, without waiting for more. Callers that
    // expect a change therefore poll it.
    const ids = async (of: Page) => Promise.all((await entries(of).all()).map(entry => entry.inputValue()));
    await expect(entries(second)).toHaveCount(2);
    await add(second, 'ctrlD');
    await add(first, 'ctrlC');
    await saveList(first);
    // ctrlD was typed first but is still unsaved when ctrlC is stored. The stored list comes first
    // and the pending entry goes behind it, which gives A, B, C, D.
    const both = ['ctrlA', 'ctrlB', 'ctrlC', 'ctrlD'];
    await expect.poll(() => ids(second)).toEqual(both);
    await saveList(second);
    expect((await held(site)).config.components['scheduler0'].properties['controllers.ids']).toEqual(both);
    await expect.poll(() => ids(first)).toEqual(both);
    await first.getByRole('button', { name: 'Entfernen' }).first().click();
    await save(first).click();
    await expect.poll(() => ids(first)).toEqual(both.slice(1));

    // The cursor stays in its entry.
    const controllers = { properties: { 'controllers.ids': ['ctrlX', ...both.slice(1)] } };
    await site.peer('set', { edges: { [SITE]: { config: { components: { scheduler0: controllers } } } } });
    // Overwrites ctrlD, the last entry. With ctrlX taken over from the site in first place, the
    // list must read X, B, C, E.
    await entries(first).last().fill('ctrlE');
    await entries(first).last().press('Enter');
    await expect.poll(() => ids(first)).toEqual(['ctrlX', 'ctrlB', 'ctrlC', 'ctrlE']);
    await expect(first.locator(':focus')).toHaveValue('ctrlE');
  });

  await test.step('the network', async () => {
    await open('network', site, second);
    const card = (of: Page) => of.locator('ax-panel', { hasText: 'eth1 (INTERNAL)' });
    const save = (of: Page) => card(of).getByRole('button', { name: 'Übernehmen' });
    await card(second).getByLabel('DNS-Server').fill('9.9.9.9');
    await card(first).getByLabel('IP-Adresse*').fill('10.4.0.77');
    await save(first).click();
    await isSaved(first);
    // Refuses the next reading of the network once. The save of the second administrator fails on
    // it, so saving reads the current state first; the typed DNS server has to survive for the
    // second click.
    await site.peer('fault', { id: 'no', on: { method: 'getNetworkConfig' }, times: 1, error: { code: 1, message: 'Busy' } });
    await save(second).click();
    await expect(second.locator('ion-toast')).toContainText('Busy');
    await save(second).click();
    await isSaved(second);
    await expect(card(second).getByLabel('IP-Adresse*')).toHaveValue('10.4.0.77');
    const { dns, addresses } = (await held(site)).host.interfaces['eth1'];
    expect([dns, JSON.stringify(addresses)]).toEqual(['9.9.9.9', expect.stringContaining('10.4.0.77')]);

    // A gateway and a DNS server belong to the address that stands beside them.
    await card(first).getByText('DHCP').click();
    await save(first).click();
    await expect.poll(async () => (await held(site)).host.interfaces['eth1']).toMatchObject({ dhcp: true, dns: null });
    await card(second).getByLabel('Gateway').fill('10.4.0.253');
    await save(second).click();
    // The address and the DNS server that DHCP had pushed aside return together with the new
    // gateway, although only the gateway was typed.
    await expect.poll(async () => (await held(site)).host.interfaces['eth1']).toMatchObject({ dhcp: false, gateway: '10.4.0.253', dns });
    expect(JSON.stringify((await held(site)).host.interfaces['eth1'])).toContain('10.4.0.77');

    const eth1 = { addresses: [{ label: '', address: 'fe80::1', subnetmask: 'ffff::' }] };
    await site.peer('set', { edges: { [SITE]: { host: { interfaces: { eth1 } } } } });
    await save(second).click();
    await expect(second.locator('ion-toast')).toContainText('eine gültige IP-Adresse mit Subnetzmaske');
    // The refused save has left the IPv6 address on the site as it was.
    expect((await held(site)).host.interfaces['eth1']).toMatchObject(eth1);
  });

  await test.step('an app', async () => {
    await open('app/update/App.Evcs.Keba', site, second);
    const card = (of: Page) => of.locator('ax-app-instance').last();
    const save = (of: Page) => card(of).getByRole('button', { name: 'App aktualisieren' });
    await card(second).getByLabel('Alias').fill('Scheune');
    await card(first).getByLabel('IP-Adresse').fill('192.168.25.77');
    await save(first).click();
    await isSaved(first);
    await save(second).click();
    await isSaved(second);
    await expect(card(second).getByLabel('IP-Adresse')).toHaveValue('192.168.25.77');
    expect((await held(site)).apps).toContainEqual(
      expect.objectContaining({ alias: 'Scheune', properties: expect.objectContaining({ IP: '192.168.25.77' }) }),
    );

    // What one of them uninstalls is gone for the other one, too, who goes on typing.
    const uninstall = async (of: Page) => {
      // Removes the first of two instances. The other administrator is typing into the last one,
      // which has to keep its text.
      await of.getByRole('button', { name: 'App deinstallieren' }).first().click();
      await of.locator('ion-alert').getByRole('button', { name: 'deinstallieren' }).click();
    };
    await card(second).getByLabel('Alias').fill('Tor');
    await uninstall(first);
    await expect(second.locator('ax-app-instance')).toHaveCount(1);
    await expect(card(second).getByLabel('Alias')).toHaveValue('Tor');
    const installed = first.getByRole('region', { name: 'Installiert', exact: true });
    await expect(installed).toContainText('KEBA');
    // A slow list that was asked for between the two changes tells of the first one alone.
    await site.peer('fault', { id: 'slow', on: { method: 'getApps' }, times: 2, hold: true });
    // Counted before the save, so that the waits below recognise the two new requests: one after
    // the save, one after the uninstalling. Both answers are held back and then released together.
    const asked = (await site.log({ dir: 'in', method: 'getApps' })).length;
    await save(second).click();
    await site.log({ dir: 'in', method: 'getApps', count: asked + 1, waitMs: 10_000 });
    await uninstall(second);
    await site.log({ dir: 'in', method: 'getApps', count: asked + 2, waitMs: 10_000 });
    await site.peer('release', { id: 'slow' });
    await expect(installed).not.toContainText('KEBA');
  });
  await second.close();
});
