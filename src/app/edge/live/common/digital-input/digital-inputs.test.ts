/*
 * Checks both ways to learn the digital inputs of a site: from its configuration, without any
 * request, and by a single request for all components. The two versions, 2024.6.0 and 2024.6.1,
 * lie on either side of the switch.
 */
import { expect, test, vi } from 'vitest';
import { createConfig, createEdge } from '@shared/edge/site.fixture';
import { getDigitalInputChannels } from './digital-inputs';

const readOnly = { type: 'BOOLEAN', accessMode: 'RO', unit: '', category: '', text: '' } as const;

test('an older site has told its inputs with the configuration', async () => {
  const edge = createEdge({ version: '2024.6.0' });
  // Only Input1 passes. Each other channel fails one condition: Relay1 can be written, Voltage
  // isn't boolean, and _PropertyEnabled is left out by name.
  const io = {
    ...createConfig({ io0: ['IO.KMtronic'] }, edge).components['io0'],
    channels: {
      Input1: readOnly,
      Relay1: { ...readOnly, accessMode: 'RW' as const },
      Voltage: { ...readOnly, type: 'INTEGER' },
      _PropertyEnabled: readOnly,
    },
  };
  const sendRequest = vi.fn();
  expect(await getDigitalInputChannels({ sendRequest } as never, edge, [io])).toEqual([
    { componentId: 'io0', componentAlias: 'My io0', channels: [{ id: 'Input1', ...readOnly }] },
  ]);
  expect(sendRequest).not.toHaveBeenCalled();
});

test('a newer site is asked once for all components', async () => {
  const edge = createEdge({ version: '2024.6.1' });
  // Taken in reverse order, to see that the request keeps the order of the caller.
  const { io1, io0 } = createConfig({ io0: ['IO.KMtronic'], io1: ['IO.KMtronic'] }, edge).components;
  // The answer names io7, which wasn't asked for, so its id has to serve as its alias.
  const channelsPerComponent = [
    { componentId: 'io1', channels: [{ id: 'Input1' }] },
    { componentId: 'io7', channels: [] },
  ];
  const sendRequest = vi.fn().mockResolvedValue({ result: { payload: { result: { channelsPerComponent } } } });
  expect(await getDigitalInputChannels({ sendRequest } as never, edge, [io1, io0])).toMatchObject([
    { componentAlias: 'My io1', channels: [{ id: 'Input1' }] },
    { componentAlias: 'io7' },
  ]);
  expect(sendRequest).toHaveBeenCalledOnce();
  // The call is wrapped twice: the outer request carries componentJsonApi for _componentManager,
  // which carries the real method.
  expect(sendRequest.mock.calls[0][0].params.payload).toMatchObject({
    method: 'componentJsonApi',
    params: {
      componentId: '_componentManager',
      payload: { method: 'getDigitalInputChannelsOfComponents', params: { componentIds: ['io1', 'io0'] } },
    },
  });
});
