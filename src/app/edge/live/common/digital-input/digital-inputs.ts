/*
 * Finds the digital inputs of given components in one of two ways, depending on the site's
 * version, and returns the same shape for both. A failed request rejects the promise, so callers
 * have to handle that.
 */
import type { Edge } from '@shared/edge/edge';
import type { ComponentChannel, EdgeComponent } from '@shared/edge/edge-config';
import { ComponentJsonApiRequest } from '@shared/jsonrpc/base';
import { GetDigitalInputChannelsOfComponentsRequest } from '@shared/jsonrpc/component';
import type { Websocket } from '@shared/connection/websocket';
import { EdgePermission } from '@shared/type/permissions';

export interface DigitalInputs {
  readonly componentId: string;
  readonly componentAlias: string;
  /** An older Edge also describes them. */
  readonly channels: readonly ({ readonly id: string } & Partial<ComponentChannel>)[];
}

/** The inputs of each component. An older Edge has told them with its configuration, a newer one is asked. */
export async function getDigitalInputChannels(
  websocket: Websocket,
  edge: Edge,
  components: readonly EdgeComponent[],
): Promise<DigitalInputs[]> {
  if (EdgePermission.hasChannelsInEdgeConfig(edge)) {
    // A component without channels counts as having none and stays in the result with an empty
    // list.
    return components.map(({ id, alias, channels = {} }) => ({
      componentId: id,
      componentAlias: alias,
      channels: Object.entries(channels)
        .filter(([channelId, { accessMode, type }]) => accessMode === 'RO' && type === 'BOOLEAN' && channelId !== '_PropertyEnabled')
        .map(([channelId, channel]) => ({ id: channelId, ...channel })),
    }));
  }
  // One request covers all components, however many there are.
  const payload = new GetDigitalInputChannelsOfComponentsRequest({ componentIds: components.map(({ id }) => id) });
  const request = new ComponentJsonApiRequest({ componentId: '_componentManager', payload });
  const { channelsPerComponent } = (await edge.sendRequest(websocket, request)).result;
  // The result follows the order of the answer, not of the components passed in. An id that isn't
  // among them, say io7, gets 'io7' as its alias.
  return channelsPerComponent.map(entry => ({
    componentAlias: components.find(({ id }) => id === entry.componentId)?.alias ?? entry.componentId,
    ...entry,
  }));
}
