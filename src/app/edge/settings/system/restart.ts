import {
  catchError,
  EMPTY,
  filter,
  from,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  share,
  skip,
  startWith,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { ConnectionLostError } from '@shared/jsonrpc/base';

export enum SystemRestartState {
  INITIAL,
  RESTARTING,
  RESTARTED,
  FAILED,
}

/** A site that restarts may never answer. One that hasn't refused by then is taken to be at it. */
const TIMEOUT = 3000;

/** The course of one restart, from its request and the site's configurations: a site that is back sends one. */
export function courseOfRestart(request: Promise<unknown>, configs: Observable<EdgeConfig | null>): Observable<SystemRestartState> {
  const refusal = from(request).pipe(
    ignoreElements(),
    // A site that serves the client itself takes the connection with it.
    catchError(failure => (failure instanceof ConnectionLostError ? EMPTY : of(SystemRestartState.FAILED))),
    share(),
  );
  const comeback = configs.pipe(
    skip(1),
    filter(config => !!config?.isValid()),
    take(1),
    map(() => SystemRestartState.RESTARTED),
    startWith(SystemRestartState.RESTARTING),
  );
  return merge(
    refusal,
    timer(TIMEOUT).pipe(
      takeUntil(refusal),
      switchMap(() => comeback),
    ),
  );
}
