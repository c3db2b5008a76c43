/*
 * Checks the popup's value blocks from the configuration through to the finished text. show()
 * builds a small site, picks its storage systems and chargers and hands them to getValueBlocks
 * together with the raw channel values, so the sums of CurrentData are tested along with the
 * layout. A row of the table names one site, its values and the blocks expected, in their order.
 */
import { expect, test } from 'vitest';
import { CurrentData } from '@shared/edge/current-data';
import { createConfig } from '@shared/edge/site.fixture';
import { getDcChargers, getStorageSystems } from '@shared/edge/storage-systems';
import { getValueBlocks } from './storage-values';

const HYBRID = 'Ess.Hybrid';
const RACK = 'Ess.Rack';
const CHARGER = 'Kostal.Piko.Charger';

const SUM = { '_sum/EssSoc': 50, '_sum/EssActivePower': 900 };
/**
 * The phases add up to the 900 W of SUM. With 1500 W from the panels the battery is at 900 - 1500
 * = -600 W, and 500 W come off each phase: 400, 500 and 0 become -100, 0 and -500.
 */
const SUM_PHASES = { '_sum/EssActivePowerL1': 400, '_sum/EssActivePowerL2': 500, '_sum/EssActivePowerL3': 0 };

function show(components: Record<string, string>, values: Record<string, number | null>): string[] {
  const config = createConfig(Object.fromEntries(Object.entries(components).map(([id, factoryId]) => [id, [factoryId]])));
  // Answers with the last part of the key, so General.TOTAL becomes TOTAL.
  const translate = { instant: (key: string) => key.split('.').at(-1)! };
  // A block without a title starts with a bare colon, which tells a lone storage system from one
  // among several.
  return getValueBlocks(getStorageSystems(config), getDcChargers(config), new CurrentData(values), translate).map(({ title = '', lines }) =>
    `${title}: ${lines.map(({ name, value }) => `${name} ${value}`).join(', ')}`.replaceAll('\u00a0', ' '),
  );
}

test.each([
  ['before the first value', { ess0: RACK }, {}, [': soc -, CHARGE -, DISCHARGE -']],
  ['at rest', { ess0: RACK }, { '_sum/EssActivePower': 0 }, [': soc -, CHARGE 0 W, DISCHARGE -']],
  [
    'with its phases',
    { ess0: RACK },
    { ...SUM, ...SUM_PHASES },
    [': soc 50 %, CHARGE -, DISCHARGE 900 W, phase L1 DISCHARGE 400 W, phase L2 DISCHARGE 500 W, phase L3 CHARGE 0 W'],
  ],
  [
    'without the solar power that passes through its inverter',
    { ess0: HYBRID, charger0: CHARGER },
    { ...SUM, ...SUM_PHASES, '_sum/ProductionDcActualPower': 1500 },
    [': soc 50 %, CHARGE 600 W, DISCHARGE -, phase L1 CHARGE 100 W, phase L2 CHARGE 0 W, phase L3 CHARGE 500 W'],
  ],
  [
    'beside others and chargers',
    { ess0: RACK, ess1: HYBRID, charger0: CHARGER, charger1: CHARGER, charger2: CHARGER },
    {
      ...SUM,
      'ess0/Soc': 40,
      'ess0/ActivePower': -700,
      'ess0/ActivePowerL2': -700,
      'ess1/Soc': 60,
      'ess1/DcDischargePower': -600,
      'ess1/ActivePowerL1': 400,
      'ess1/ActivePowerL2': 500,
      'ess1/ActivePowerL3': 0,
      'charger0/ActualPower': 300,
      'charger1/ActualPower': 0,
    },
    [
      'TOTAL: soc 50 %, CHARGE -, DISCHARGE 900 W',
      'My ess0: soc 40 %, CHARGE 700 W, DISCHARGE -, phase L2 CHARGE 700 W',
      'My ess1: soc 60 %, CHARGE 600 W, DISCHARGE -, phase L1 CHARGE 100 W, phase L2 CHARGE 0 W, phase L3 CHARGE 500 W',
      'My charger0: CHARGE 300 W, DISCHARGE -',
      'My charger1: CHARGE -, DISCHARGE 0 W',
    ],
  ],
  ['that only bundles others', { ess0: 'Ess.Cluster' }, SUM, []],
])('a storage system %s', (_, components, values, expected) => {
  expect(show(components, values)).toEqual(expected);
});
