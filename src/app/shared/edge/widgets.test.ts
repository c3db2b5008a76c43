/*
 * Builds small sites with createConfig and createEdge and checks what they show. The first test
 * covers both halves of the widgets: the class cards, which depend on the version, and the
 * component cards, whose order it pins. The others check the power channel of a charging station
 * and the numbering of the enums.
 */
import { expect, test } from 'vitest';
import { createConfig, createEdge } from './site.fixture';
import { ChannelRegister } from '@shared/type/register';
import { getEvcsPowerChannelId, WidgetClass, WidgetFactory, WidgetNature } from './widgets';

/**
 * The whole of WidgetClass in its order. It is expected where the version is below 2018.8, because
 * the rules are then skipped.
 */
const ALL_CLASSES = [
  'Energymonitor',
  'Common_Autarchy',
  'Common_Selfconsumption',
  'Storage',
  'Grid',
  'Common_Production',
  'Consumption',
  'Controller_ChannelThreshold',
  'Controller_Io_Digital_Outputs',
];

// The site has neither producer nor storage, so from 2018.8.0 their three cards go.
// Controller_ChannelThreshold stays although its only controller is disabled: its rule counts
// component ids and doesn't ask whether they are enabled.
test.each([
  { version: undefined, classes: ALL_CLASSES },
  { version: '2018.7.4', classes: ALL_CLASSES },
  {
    version: '2018.8.0',
    classes: ['Energymonitor', 'Common_Autarchy', 'Grid', 'Consumption', 'Controller_ChannelThreshold', 'Controller_Io_Digital_Outputs'],
  },
])('the same site shows the cards for version $version', ({ version, classes }) => {
  // io2 stands before io1 on purpose: the one card for digital inputs is picked before sorting, so
  // the first enabled component gets it, not the lowest id.
  const components: Parameters<typeof createConfig>[0] = {
    meter0: ['Meter.Socomec.Threephase', { type: 'GRID' }],
    io0: ['IO.KMtronic', { enabled: false }],
    io2: ['IO.KMtronic'],
    io1: ['IO.KMtronic'],
    evcsCluster0: ['Evcs.Cluster.PeakShaving'],
    evcs0: ['Evcs.Keba.KeContact'],
    ctrlThreshold0: ['Controller.ChannelThreshold', { enabled: false }],
    ctrlOutput1: ['Controller.IO.ChannelSingleThreshold', { outputChannelAddress: 'io0/Relay10' }],
    ctrlOutput2: ['Controller.IO.ChannelSingleThreshold', { outputChannelAddress: ['io0/Relay1', 'io0/Relay4'] }],
    ctrlOutput3: ['Controller.IO.ChannelSingleThreshold', {}],
    ctrlRelay0: ['Controller.IO.ChannelSingleThreshold', { outputChannelAddress: 'io0/Relay2' }],
    ctrlGridOptimizedCharge0: ['Controller.Ess.GridOptimizedCharge'],
  };

  const { widgets } = createConfig(components, createEdge({ version }));

  expect(widgets.classes).toEqual(classes);
  // By id the thresholds with an output hold places 2, 3 and 5, which Relay1, Relay2 and Relay10
  // then fill in that order. ctrlOutput3 has no output and keeps place 4. evcsCluster0 earns two
  // cards, and the stable sort leaves its nature ahead of its factory.
  expect(widgets.list.map(({ componentId, name }) => [componentId, name])).toEqual([
    ['ctrlGridOptimizedCharge0', 'Controller.Ess.GridOptimizedCharge'],
    // By their relays, on the places of the three that have one.
    ['ctrlOutput2', 'Controller.IO.ChannelSingleThreshold'],
    ['ctrlRelay0', 'Controller.IO.ChannelSingleThreshold'],
    ['ctrlOutput3', 'Controller.IO.ChannelSingleThreshold'],
    ['ctrlOutput1', 'Controller.IO.ChannelSingleThreshold'],
    ['evcs0', 'io.ardenix.edge.evcs.api.Evcs'],
    ['evcsCluster0', 'io.ardenix.edge.evcs.api.Evcs'],
    ['evcsCluster0', 'Evcs.Cluster.PeakShaving'],
    ['io2', 'io.ardenix.edge.io.api.DigitalInput'],
  ]);
});

// The first two rows sit on either side of the version limit. In the third the version is new
// enough, so only the nature of the station can lead to ChargePower.
test.each([
  ['2024.10.2', 'Evcs.Keba.KeContact', 'ActivePower'],
  ['2024.10.1', 'Evcs.Keba.KeContact', 'ChargePower'],
  ['2025.2.2', 'Evcs.Old', 'ChargePower'],
])('on version %s %s tells its power in %s', (version, factoryId, channelId) => {
  const edge = createEdge({ version });
  const config = createConfig({ evcs0: [factoryId] }, edge);
  expect(getEvcsPowerChannelId(config.getComponent('evcs0'), config, edge)).toBe(channelId);
});

test('names have their numbers, and numbers their names', () => {
  // The last members are checked because a member added or removed anywhere before them would
  // shift their numbers.
  const last = [WidgetClass.Controller_Io_Digital_Outputs, WidgetNature['io.ardenix.edge.io.api.DigitalInput']];
  expect([...last, WidgetFactory['System.Tirvane.Gravor.L']]).toEqual([8, 2, 21]);
  expect([WidgetClass[3], WidgetFactory[11], ChannelRegister[710]]).toEqual([
    'Storage',
    'Controller.IO.ChannelSingleThreshold',
    'SetActivePowerLessOrEquals',
  ]);
});
