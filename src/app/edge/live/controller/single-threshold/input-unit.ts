import { computed, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, defer, EMPTY, map, startWith, switchMap } from 'rxjs';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { inputOf } from '@shared/edge/outputs';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import { getInputMode } from './threshold-rule';

/** The unit of an input that the client doesn't know by itself. Empty until the site has told it, and if it doesn't. */
export function unitOfInput(component: Signal<EdgeComponent | undefined>): Signal<string> {
  const { currentEdge, websocket } = inject(Service);
  const address = computed(() => (getInputMode(component()?.properties ?? {}) === 'OTHER' ? inputOf(component())?.toString() : undefined));
  const unitAt = (address?: string) =>
    defer(async () => (address ? currentEdge()?.getChannel(websocket, ChannelAddress.fromString(address)) : undefined)).pipe(
      map(channel => channel?.unit ?? ''),
      catchError(() => EMPTY),
      startWith(''),
    );
  return toSignal(toObservable(address).pipe(switchMap(unitAt)), { initialValue: '' });
}
