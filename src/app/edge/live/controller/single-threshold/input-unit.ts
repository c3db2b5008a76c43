import { inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { defer, map, retry, skip, startWith, switchMap } from 'rxjs';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';

/** The unit of a channel that the client doesn't know by itself. Undefined until the site has told it. */
export function unitOfInput(address: Signal<string | undefined>): Signal<string | undefined> {
  const { currentEdge, websocket } = inject(Service);
  const unitAt = (address?: string) => {
    const edge = currentEdge();
    const ask = async () => (address && edge ? (await edge.getChannel(websocket, ChannelAddress.fromString(address))).unit : '');
    return defer(ask).pipe(
      map(unit => unit ?? ''),
      // A site that has just started, or that is back after a break, sends its configuration anew.
      retry({ delay: () => edge!.config.pipe(skip(1)) }),
      startWith(undefined),
    );
  };
  return toSignal(toObservable(address).pipe(switchMap(unitAt)));
}
