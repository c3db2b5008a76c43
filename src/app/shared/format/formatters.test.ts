/*
 * Checks that the number formatters agree in every stored language and follow a later change. Each
 * group starts a fresh client through startIn, which loads the modules anew with the language it
 * finds in storage. One table of texts serves all languages, with point and comma swapped for
 * English.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';

let language: string | null;
// Reading returns whatever the variable above holds at that moment. Storing does nothing, so a
// change of language acts in memory only.
vi.stubGlobal('localStorage', { getItem: () => language, setItem: () => undefined });

/** The formatters of a client that has started in that language. */
async function startIn(languageAtStart: string | null) {
  // Without the reset, the imports below would return the modules of the previous start, with its
  // language. The variable must also be set before they load.
  vi.resetModules();
  language = languageAtStart;
  const [Converter, Utils, { unitvalue }] = await Promise.all([
    import('./converter'),
    import('@shared/utils/utils'),
    import('./unitvalue'),
  ]);
  return {
    ...Converter,
    ...Utils,
    // With the unit fixed, unitvalue takes one value like the other formatters and fits into the
    // same table.
    unitvalueW: (value: number | null) => unitvalue(value, 'W'),
    unitvalueKW: (value: number | null) => unitvalue(value, 'kW'),
  };
}

/**
 * One column each: a half to round, a small negative that must not become "-0", a plain value, its
 * negative and a missing one.
 */
const VALUES = [1234.5, -0.4, 1500, -1500, null];

const WITH_POINT_AND_COMMA = {
  POWER_IN_WATT: ['1.235 W', '0 W', '1.500 W', '-1.500 W', '-'],
  CONVERT_TO_WATT: ['1.235 W', '0 W', '1.500 W', '0 W', '-'],
  unitvalueW: ['1.235\u00a0W', '0\u00a0W', '1.500\u00a0W', '-1.500\u00a0W', '-\u00a0'],
  POWER_IN_KILO_WATT: ['1,23 kW', '0 kW', '1,5 kW', '-1,5 kW', '-'],
  CONVERT_WATT_TO_KILOWATT: ['1,2 kW', '0 kW', '1,5 kW', '0 kW', '-'],
  unitvalueKW: ['1,2\u00a0kW', '0\u00a0kW', '1,5\u00a0kW', '-1,5\u00a0kW', '-\u00a0'],
  POSITIVE_POWER: ['1.235 W', '0 W', '1.500 W', '1.500 W', '-'],
  GRID_BUY_POWER_OR_ZERO: ['1.235 W', '0 W', '1.500 W', '0 W', '-'],
  GRID_SELL_POWER_OR_ZERO: ['0 W', '0 W', '0 W', '1.500 W', '-'],
  CONVERT_TO_WATTHOURS: ['1.234,5 Wh', '-0,4 Wh', '1.500 Wh', '-1.500 Wh', '-'],
  CONVERT_TO_KILO_WATTHOURS: ['1,2 kWh', '0 kWh', '1,5 kWh', '-1,5 kWh', '-'],
  TO_KILO_WATT_HOURS: ['1.235 kWh', '0 kWh', '1.500 kWh', '-1.500 kWh', '-'],
  CURRENT_TO_AMPERE: ['1.234,5 A', '-0,4 A', '1.500,0 A', '-1.500,0 A', '-'],
  CONVERT_TO_BAR: ['1.234,5 mbar', '-0,4 mbar', '1.500,0 mbar', '-1.500,0 mbar', '-'],
};

/**
 * Swaps in a single pass. Two replacements in a row would turn the signs changed first back again.
 */
const swapSeparators = (text: string) => text.replace(/[.,]/g, sign => (sign === '.' ? ',' : '.'));

// Spanish must group 1235 as well, which its locale doesn't do by default. Czech shares the German
// signs.
describe.each([
  { stored: null, write: (text: string) => text },
  { stored: 'de', write: (text: string) => text },
  { stored: 'cs', write: (text: string) => text },
  { stored: 'es', write: (text: string) => text },
  { stored: 'en', write: swapSeparators },
])('numbers with the stored language $stored', ({ stored, write }) => {
  let formatters: Awaited<ReturnType<typeof startIn>>;
  // The modules load asynchronously, which the body of describe can't wait for. The tests must
  // therefore look up their formatter only when they run.
  beforeAll(async () => {
    formatters = await startIn(stored);
  });

  test.each(Object.entries(WITH_POINT_AND_COMMA))('%s', (name, texts) => {
    const format = formatters[name as keyof typeof WITH_POINT_AND_COMMA];
    expect(VALUES.map(value => format(value))).toEqual(texts.map(write));
  });
});

test('after a change of language, the text of a steady value follows', async () => {
  const { CONVERT_TO_WATT, unitvalueW, POSITIVE_POWER } = await startIn('de');
  // Imported after startIn, so that this is the same Language the formatters read. An import at
  // the top would belong to an earlier load.
  const [{ computed }, { Language }] = await Promise.all([import('@angular/core'), import('@shared/type/language')]);
  // A computed text is only worked out again when a signal it has read changes. The value stays
  // 1000, so the new text proves that the formatters read the language as a signal.
  const texts = [CONVERT_TO_WATT, unitvalueW, POSITIVE_POWER].map(format => computed(() => format(1000)));
  expect(texts.map(text => text())).toEqual(['1.000 W', '1.000\u00a0W', '1.000 W']);
  Language.EN.store();
  expect(texts.map(text => text())).toEqual(['1,000 W', '1,000\u00a0W', '1,000 W']);
});
