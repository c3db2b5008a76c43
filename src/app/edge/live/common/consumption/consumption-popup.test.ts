/*
 * Checks the consumption popup by its generated view, without rendering it. A made-up
 * configuration goes through generateView, and each line is flattened to a short text that shows
 * its name and channels, so order, grouping and subscriptions can be compared as one list.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { generateView } from './consumption-popup';

/**
 * Returns the key without 'General.', so the expected names don't depend on a language.
 */
const translate = { instant: (key: string) => key.replace('General.', '') };

/** The popup as a list of texts: what isn't a line with a channel is told by its type. */
function linesOf(components: Parameters<typeof createConfig>[0]): string[] {
  // Lines without a channel, such as separators, are reduced to their type. Children appear
  // indented, with their channels joined by commas.
  return generateView(createConfig(components), translate).lines.map(line => {
    switch (line.type) {
      case 'channel-line':
        return `${line.name}: ${line.channel}`;
      case 'children-line':
        return `  ${line.name}: ${line.children.map(({ channel }) => channel)}`;
      case 'value-from-channels-line':
        return `${line.name} from ${line.channelsToSubscribe}`;
      default:
        return line.type;
    }
  });
}

/**
 * Here 'phase' is the translated key; the meters' lines below carry the fixed word 'Phase'.
 */
const TOTAL = [
  'TOTAL: _sum/ConsumptionActivePower',
  '  phase L1: _sum/ConsumptionActivePowerL1',
  '  phase L2: _sum/ConsumptionActivePowerL2',
  '  phase L3: _sum/ConsumptionActivePowerL3',
];

test('each station and each metered consumer stands in the popup once, between separators', () => {
  const lines = linesOf({
    meter0: ['Meter.Socomec.Threephase', { type: 'GRID' }],
    meter1: ['Meter.Socomec.Threephase', { type: 'CONSUMPTION_METERED' }],
    meter2: ['Meter.Socomec.Threephase', { type: 'CONSUMPTION_METERED', enabled: false }],
    evcs0: ['Evcs.Metered'],
    evcs1: ['Evcs.Old'],
    evcs2: ['Evcs.Old'],
    evcs3: ['Evcs.Old', { enabled: false }],
    evcsCluster0: ['Evcs.Cluster.PeakShaving'],
  });
  // The grid meter, the disabled meter2 and evcs3, and the cluster are missing. The station evcs0
  // is also a meter, so it stands among the meters, with ActivePower and phases instead of
  // ChargePower. The remainder subscribes to the total and to the same four consumers.
  expect(lines).toEqual([
    ...TOTAL,
    'horizontal-line',
    'My evcs1: evcs1/ChargePower',
    'horizontal-line',
    'My evcs2: evcs2/ChargePower',
    'horizontal-line',
    'My meter1: meter1/ActivePower',
    '  Phase L1: meter1/ActivePowerL1',
    '  Phase L2: meter1/ActivePowerL2',
    '  Phase L3: meter1/ActivePowerL3',
    'horizontal-line',
    'My evcs0: evcs0/ActivePower',
    '  Phase L1: evcs0/ActivePowerL1',
    '  Phase L2: evcs0/ActivePowerL2',
    '  Phase L3: evcs0/ActivePowerL3',
    'horizontal-line',
    'otherConsumption from _sum/ConsumptionActivePower,evcs1/ChargePower,evcs2/ChargePower,meter1/ActivePower,evcs0/ActivePower',
    'info-line',
  ]);
});

test('without stations and meters only the total and the rest are left', () => {
  // Each consumer brings its own separator, so without any only the one before the remainder is
  // left.
  expect(linesOf({ ess0: ['Battery.Home'] })).toEqual([
    ...TOTAL,
    'horizontal-line',
    'otherConsumption from _sum/ConsumptionActivePower',
    'info-line',
  ]);
});
