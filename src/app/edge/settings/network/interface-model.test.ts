/*
 * Pins how an interface survives the way through the form. toModel reads what the site has given,
 * a change is laid over the model, and toSettings joins it with the given settings again. The
 * first table saves without a change, the second with one, and the last test expects null for
 * entries that can't be used. Objects are compared only in the properties named, but lists must
 * agree in length and order.
 */
import { expect, test } from 'vitest';
import { type GivenInterface, type InterfaceModel, toModel, toSettings } from './interface-model';

const main = { label: 'static', address: '10.4.0.1', subnetmask: '255.255.0.0' };
const further = { label: '', address: '10.4.1.6', subnetmask: '255.255.255.0' };
/**
 * The main address stands behind the further one, so reading it by its position instead of its
 * label would fail.
 */
const fixed = { dhcp: false, gateway: '10.4.0.254', dns: '1.1.1.1', metric: 512, addresses: [further, main] };

/** Saved by somebody who has changed this in the form. */
const saved = (given: GivenInterface, change: Partial<InterfaceModel> = {}) =>
  JSON.parse(JSON.stringify(toSettings({ ...toModel(given), ...change }, given)));

// What the form doesn't know, such as mtu, must come back untouched, and so must an address given
// as plain text. An interface that tells nothing is saved with DHCP and a metric of 1024.
test.each<[string, GivenInterface, object]>([
  ['with a fixed address', fixed, fixed],
  ['with what the form does not know', { ...fixed, metric: null, mtu: 9000 } as object, { ...fixed, metric: null, mtu: 9000 }],
  ['that tells nothing', {}, { dhcp: true, metric: 1024, addresses: [] }],
  ['with a fixed address besides DHCP', { ...fixed, dhcp: true }, { ...fixed, dhcp: true }],
  [
    'with two main addresses',
    { ...fixed, addresses: [{ ...main, address: '10.9.9.9' }, main] },
    { addresses: [{ address: '10.9.9.9' }, main] },
  ],
  ['with a label of its own', { addresses: [{ ...further, label: 'wallbox' }] }, { addresses: [{ ...further, label: 'wallbox' }] }],
  ['of an older Edge', { addresses: ['10.4.1.6/24'] }, { addresses: ['10.4.1.6/24'] }],
])('an interface %s is read and saved', (_, given, expected) => {
  expect(saved(given)).toMatchObject(expected);
});

/**
 * A second address with the label of the main one. The form edits the last of the two, and this
 * one must survive.
 */
const second = { ...main, address: '10.9.9.9' };
const typed = { ip: '10.4.0.7', addressesList: ['10.4.1.7/24'] };
// Switching to DHCP drops the main address but keeps the others. A new list comes first, followed
// by the second static address and the main one with its new value. If DHCP was on already,
// changes to the hidden fields count for nothing. An emptied metric is sent as 0, whereas one
// given as null and left alone stays null.
test.each<[string, GivenInterface, Partial<InterfaceModel>, object]>([
  [
    'DHCP instead of a fixed address',
    { ...fixed, addresses: [second, further, main] },
    { dhcp: true },
    { gateway: null, dns: null, addresses: [further, second] },
  ],
  [
    'other addresses',
    { ...fixed, addresses: [second, further, main] },
    typed,
    { addresses: [{ ...further, address: '10.4.1.7' }, second, { ...main, address: '10.4.0.7' }] },
  ],
  ['an address that DHCP hides again', { ...fixed, dhcp: true }, { ip: '10.4.0.7', gateway: '10.4.0.8' }, { ...fixed, dhcp: true }],
  ['an emptied metric', fixed, { metric: null }, { ...fixed, metric: 0 }],
])('%s', (_, given, change, expected) => {
  expect(saved(given, change)).toMatchObject(expected);
});

// One unusable entry beside a good one is enough to hold everything back. The cases are a prefix
// above 32, a number above 255, a missing prefix, a leading blank and an entry never filled in.
test.each(['10.4.1.6/33', '10.4.1.256/24', '10.4.1.6', ' 10.4.1.6/24', undefined])('nothing is sent with the further address %j', entry => {
  expect(toSettings({ ...toModel(fixed), addressesList: ['10.4.1.7/24', entry] }, fixed)).toBeNull();
});
