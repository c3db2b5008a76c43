/*
 * Sends the energy monitor card through a series of situations and compares its description, its
 * grid icon and its moving arrows with what each should give. An entry of MOMENTS holds both the
 * powers to send and the picture to expect, and show() turns the powers into channel values of the
 * site. The card is first checked without any values. All moments then follow on the same open
 * page, so each must also replace the picture of the one before.
 */
import { expect, type Site, test } from './site.ts';

const HOME = 'edge0';

/** What each moment of the site looks like: the picture in words, and where light runs along the arrows. */
const MOMENTS = [
  {
    powers: { Production: 8400, Consumption: 4600, Ess: -3100, Grid: -700 },
    told: 'Erzeugung 8,4 kW; Verbrauch 4,6 kW; Speicher-Beladung 3,1 kW, 72 %; Netzeinspeisung 0,7 kW',
    flows: { production: 'inwards', consumption: 'outwards', storage: 'outwards', grid: 'outwards' },
    gridIcon: 'ax-grid',
  },
  {
    powers: { Production: 0, Consumption: 4600, Ess: 1600, Grid: 3000 },
    told: 'Erzeugung 0 kW; Verbrauch 4,6 kW; Speicher-Entladung 1,6 kW, 72 %; Netzbezug 3 kW',
    flows: { consumption: 'outwards', storage: 'inwards', grid: 'inwards' },
    restrictionMode: 1,
    gridIcon: 'ax-grid-restriction',
  },
  {
    powers: { Production: 0, Consumption: 40, Ess: 40, Grid: 0 },
    told: 'Erzeugung 0 kW; Verbrauch 0 kW; Speicher-Entladung 0 kW, 72 %; Netz 0 kW',
    flows: {},
    gridMode: 2,
    gridIcon: 'ax-offgrid',
  },
];

/**
 * Sends both modes each time, so that the restriction of the second moment doesn't last into the
 * third. Ess: -3100 becomes '_sum/EssActivePower', negative while the storage charges.
 */
function show(site: Site, { powers, gridMode = 1, restrictionMode = 0 }: (typeof MOMENTS)[number]) {
  const values = {
    ...Object.fromEntries(Object.entries(powers).map(([part, power]) => [`_sum/${part}ActivePower`, power])),
    '_sum/ProductionDcActualPower': 0,
    '_sum/EssSoc': 72,
    '_sum/GridMode': gridMode,
    'ctrlEssLimiter14a0/RestrictionMode': restrictionMode,
  };
  return site.peer('set', { edges: { [HOME]: { values } } });
}

test('the energy monitor tells where energy comes from and where it goes, moment by moment', async ({ page, site }) => {
  const monitor = page.locator('ax-energy-monitor-card');
  await site.peer('fault', { id: 'no values', on: { method: 'subscribeChannels' }, error: { code: 1, message: 'Not yet' } });
  await site.open(`/device/${HOME}/live`);
  await expect(monitor.getByRole('img', { name: 'Energiemonitor', exact: true })).toBeVisible();
  await expect(monitor).not.toContainText('kW');

  await site.peer('fault', { id: 'no values', times: 0 });
  // The client comes back from the break with a new subscription, which is no longer refused.
  await site.peer('connection', { drop: 'fin' });
  for (const moment of MOMENTS) {
    await show(site, moment);
    // This waits for the new picture, while the arrows below are read just once and would
    // otherwise belong to the former moment.
    await expect(monitor.getByRole('img', { name: `Energiemonitor; ${moment.told}` })).toBeVisible();
    await expect(monitor.locator('.label.grid ax-icon')).toHaveAttribute('name', moment.gridIcon);
    // The class must begin with part and direction: "grid inwards" becomes the entry grid:
    // 'inwards'. Arrows without an animation drop out.
    const flows = await monitor
      .locator('.centre > svg')
      .evaluateAll(arrows =>
        arrows.filter(arrow => arrow.getAnimations().length > 0).map(arrow => arrow.getAttribute('class')?.split(' ')),
      );
    expect(Object.fromEntries(flows.map(flow => flow ?? []))).toEqual(moment.flows);
  }
});
