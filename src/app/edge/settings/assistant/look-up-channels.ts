import { linkedSignal, type Signal } from '@angular/core';
import { watchChannels } from '@shared/open-site/follow';
import { pageEffect } from '@shared/open-site/own-edge';
import type { ChannelValues } from '@shared/type/channel-value';

/**
 * For what doesn't change, such as serial numbers: the first value of each channel, in the order of their arrival. A channel is released
 * once it has told it. With each new list the search begins anew.
 */
export function lookUpChannels(addresses: Signal<readonly string[]>): Signal<ChannelValues> {
  const found = linkedSignal({ source: addresses, computation: (): ChannelValues => ({}) });
  const missing = () => addresses().filter(address => !(address in found()));
  const values = watchChannels(missing);
  pageEffect(() => {
    const news = missing().filter(address => values()[address] != null);
    if (news.length > 0) {
      found.set({ ...found(), ...Object.fromEntries(news.map(address => [address, values()[address]])) });
    }
  });
  return found;
}
