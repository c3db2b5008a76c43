import { computed, inject, resource, type Signal } from '@angular/core';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { inputOf } from '@shared/edge/outputs';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import { getInputMode } from './threshold-rule';

/** The unit of an input that the client doesn't know by itself. Empty until the site has told it, and if it doesn't. */
export function unitOfInput(component: Signal<EdgeComponent | undefined>): Signal<string> {
  const { currentEdge, websocket } = inject(Service);
  const address = computed(() => (getInputMode(component()?.properties ?? {}) === 'OTHER' ? inputOf(component())?.toString() : undefined));
  const channel = resource({
    params: address,
    loader: async ({ params }) => currentEdge()?.getChannel(websocket, ChannelAddress.fromString(params)),
  });
  return computed(() => (channel.hasValue() ? (channel.value().unit ?? '') : ''));
}
