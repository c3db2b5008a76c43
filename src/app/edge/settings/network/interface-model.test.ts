import { expect, test } from 'vitest';
import { toModel, toSettings } from './interface-model';

const main = { label: 'static', address: '10.4.0.1', subnetmask: '255.255.0.0' };
const further = { label: '', address: '10.4.1.6', subnetmask: '255.255.255.0' };
const fixed = { dhcp: false, gateway: '10.4.0.254', dns: '1.1.1.1', metric: 512, addresses: [further, main] };

/** As it arrives at the site. */
const sent = (model: Parameters<typeof toSettings>[0]) => JSON.parse(JSON.stringify(toSettings(model)));

test.each([
  ['with a fixed address', fixed, fixed],
  ['with what the form does not know', { ...fixed, metric: null, mtu: 9000 }, { ...fixed, metric: null, mtu: 9000 }],
  ['that tells nothing', {}, { dhcp: true, metric: 1024, addresses: [] }],
  ['with DHCP', { ...fixed, dhcp: true }, { gateway: null, dns: null, addresses: [further] }],
  ['with two main addresses', { ...fixed, addresses: [{ ...main, address: '10.9.9.9' }, main] }, { addresses: [main] }],
  ['with a label of its own', { addresses: [{ ...further, label: 'wallbox' }] }, { addresses: [further] }],
  ['of an older Edge', { addresses: ['10.4.1.6/24'] }, { addresses: [further] }],
])('an interface %s is read and saved', (_, given, expected) => {
  expect(sent(toModel(given))).toMatchObject(expected);
});

test('an emptied metric is sent as 0, one that the site leaves open stays so', () => {
  const model = { ...toModel(fixed), metric: null };
  expect([true, false].map(isMetricTyped => toSettings(model, isMetricTyped)?.metric)).toEqual([0, null]);
});

test.each(['10.4.1.6/33', '10.4.1.256/24', '10.4.1.6', ' 10.4.1.6/24', undefined])('nothing is sent with the further address %j', entry => {
  expect(toSettings({ ...toModel(fixed), addressesList: ['10.4.1.7/24', entry] })).toBeNull();
});
