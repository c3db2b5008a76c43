/*
 * Checks the texts of the cards in English, the steps of the storage icon and the split of signed
 * power into word and amount. Some converters are first built from a translator or a label, others
 * take the value directly; the table calls both alike.
 */
import { expect, test, vi } from 'vitest';
import * as Utils from '@shared/utils/utils';

vi.stubGlobal('localStorage', { getItem: () => 'en' });
/**
 * Gives back the last part of a key, so "General.CHARGE" becomes "CHARGE".
 */
const translate = { instant: (key: string) => key.split('.').at(-1)! };

const price = Utils.CONVERT_PRICE_TO_CENT_PER_KWH(2, 'Cent/kWh');
const tariffState = Utils.CONVERT_TIME_OF_USE_TARIFF_STATE(translate);
const manual = Utils.CONVERT_MANUAL_ON_OFF(translate);
const timeOfDay = Utils.CONVERT_MINUTE_TO_TIME_OF_DAY({ getBrowserCultureLang: () => 'de-DE' });
const mode = Utils.CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC(translate);

// 253.456 / 10 is 25.3456, which rounds to 25.35. "toString" exists on every plain object, so it
// proves that only the listed modes get a text.
test.each([
  [price, 253.456, '25.35 Cent/kWh'],
  [price, null, '- Cent/kWh'],
  [tariffState, 0.4, 'DELAY_DISCHARGE'],
  [tariffState, 1, 'BALANCING'],
  [tariffState, 2, 'BALANCING'],
  [tariffState, 2.6, 'CHARGE_GRID'],
  [tariffState, null, '-'],
  [manual, 'MANUAL_ON', 'on'],
  [manual, 'toString', '-'],
  [mode, 'AUTOMATIC', 'automatic'],
  [mode, undefined, '-'],
  [Utils.CONVERT_TO_PERCENT, 12.55, '12.55 %'],
  [Utils.CONVERT_DEZIDEGREE_CELSIUS_TO_DEGREE_CELSIUS, 215, '21.5 °C'],
  [timeOfDay, 150, '02:30'],
  [timeOfDay, null, '-'],
])('%s(%s) shows "%s"', (convert, value, text) => {
  expect(convert(value)).toBe(text);
});

test('the clocks of all time zones show seconds of the day alike', () => {
  // Date counts the 61200 seconds from local midnight, so each zone has to give 17:00.
  const texts = ['UTC', 'Asia/Tokyo'].map(zone => {
    vi.stubEnv('TZ', zone);
    return Utils.CONVERT_SECONDS_TO_DATE_FORMAT(17 * 3600);
  });
  expect(texts).toEqual(['17:00', '17:00']);
});

test('the storage icon fills at the middle between its steps', () => {
  // A value on the boundary belongs to the step above: 29 still shows 20, 30 already 40.
  expect([null, 0, 9.9, 10, 29, 30, 89, 90, 100].map(Utils.getStorageSocSegment)).toEqual([
    '0',
    '0',
    '0',
    '20',
    '20',
    '40',
    '80',
    '100',
    '100',
  ]);
});

test('charging is a word and an amount', () => {
  expect([-300, 0, null].map(power => Utils.convertChargeDischargePower(translate, power))).toEqual([
    { name: 'CHARGE', value: 300 },
    { name: 'DISCHARGE', value: 0 },
    { name: 'DISCHARGE', value: null },
  ]);
});
