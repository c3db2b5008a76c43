/*
 * Keeps the selected channels in local storage, one list per edge, and reads a selection from
 * local storage or from the text of a query parameter. Storing an empty selection removes the
 * entry, which reads back as an empty list.
 */
import { ChannelAddress } from '@shared/type/channel-address';

const keyOf = (edgeId: string) => `channels-${edgeId}`;

export function storeChannels(edgeId: string, addresses: readonly ChannelAddress[]): void {
  if (addresses.length > 0) {
    localStorage.setItem(keyOf(edgeId), JSON.stringify(addresses.map(({ componentId, channelId }) => ({ componentId, channelId }))));
  } else {
    localStorage.removeItem(keyOf(edgeId));
  }
}

/** Fails when what the device holds is no such list. */
export function storedChannels(edgeId: string): ChannelAddress[] {
  const stored: ChannelAddress[] = JSON.parse(localStorage.getItem(keyOf(edgeId)) || '[]');
  // Parsed entries are plain objects; the selection needs real addresses, which it compares by
  // their text.
  return stored.map(({ componentId, channelId }) => new ChannelAddress(componentId, channelId));
}

export function channelsOfQuery(save: string): ChannelAddress[] {
  // The added slash gives an entry without one, such as "ess0", an empty channel part.
  return save.split(',').map(text => ChannelAddress.fromString(`${text}/`));
}
