/*
 * Checks what the protocol and the summary tables make of the same answers, and how serial numbers
 * are spread over towers. The tests build a model through the commissioning fixture, turn it into
 * a protocol and compare the result with plain values.
 */
import { expect, test } from 'vitest';
import { commission, type SomeAnswers } from './systems/commissioning.fixture';
import { Category } from '@shared/jsonrpc/commissioning';
import { Country } from '@shared/type/country';
import { SystemId } from './enums';
import { addProtocolSerialNumbers, getCommonProtocolItems } from './protocol';
import { summaryTables } from './steps/summary/summary-tables';

/**
 * The company name is set although the customer is not marked as corporate, so the test for a
 * private customer proves that the name alone brings no company into the protocol.
 */
const ANSWERS = { customer: { lastName: 'Sommer', companyName: 'Sommer KG', country: Country.AUSTRIA } };
/**
 * Answers are merged at the top level only. A test that gives its own customer replaces this one
 * whole, and has to spread it again to keep the name.
 */
const modelWith = (answers: SomeAnswers) => commission(SystemId.TIRVANE_BRANA_10, { ...ANSWERS, ...answers }).ibn;
const protocolOf = ({ answers, translate }: ReturnType<typeof modelWith>) => getCommonProtocolItems(answers, 'edge7', translate);

// A fixed value of -1 hands over to the other value. A rating of 0 counts as none: empty in the
// protocol, a dash in the summary.
test.each([
  { fuse: { fixedValue: 63 }, protocol: '63', summary: '63\u00a0A' },
  { fuse: { fixedValue: -1, otherValue: 40 }, protocol: '40', summary: '40\u00a0A' },
  { fuse: { fixedValue: -1, otherValue: 0 }, protocol: '', summary: '-' },
])('the fuse $fuse is rated "$protocol"', ({ fuse, protocol, summary }) => {
  const ibn = modelWith({ lineSideMeterFuse: { category: Category.LINE_SIDE_METER_FUSE_BRANA, ...fuse } });
  expect(protocolOf(ibn).items.find(({ name }) => name === 'VALUE')!.value).toBe(protocol);
  expect(summaryTables(ibn, 'edge7', new Date())[0].rows[2].value).toBe(summary);
});

test('a location is told only where it is not the address of the customer, a company only where the customer is one', () => {
  const headersOf = (ibn: typeof atHome) => summaryTables(ibn, 'edge7', new Date()).map(({ header }) => header);
  const atHome = modelWith({});
  expect(protocolOf(atHome)).not.toHaveProperty('location');
  expect(protocolOf(atHome).customer).not.toHaveProperty('company');
  expect(headersOf(atHome)).not.toContain(Category.BATTERY_LOCATION);

  const elsewhere = modelWith({
    customer: { ...ANSWERS.customer, isCorporateClient: true },
    location: { isEqualToCustomerData: false, lastName: 'Herbst', city: 'Basel' },
  });
  expect(protocolOf(elsewhere)).toMatchObject({
    customer: { lastname: 'Sommer', company: { name: 'Sommer KG' } },
    location: { lastname: 'Herbst', address: { city: 'Basel' }, company: {} },
  });
  expect(headersOf(elsewhere)).toContain(Category.BATTERY_LOCATION);
});

test('a serial number that is missing moves no other into the wrong tower', () => {
  // Two gaps, at positions 1 and 3. With three boxes in the first tower and two in each further
  // one, 'e' at position 4 belongs to tower 2. Were the gaps closed first, it would move to
  // position 2 and so into tower 1.
  const numbers = ['a', '', 'c', null, 'e', 'f'].map(value => ({ label: 'Box', value }));
  const ibn = modelWith({});
  const protocol = protocolOf(ibn);
  addProtocolSerialNumbers(protocol, numbers, { firstTower: 3, furtherTowers: 2 }, 'TOWER', ibn.translate);
  expect(protocol.lots.map(({ category, serialNumber }) => `${category}: ${serialNumber}`)).toEqual([
    'TOWER 1: a',
    'TOWER 1: c',
    'TOWER 2: e',
    'TOWER 3: f',
  ]);
});
