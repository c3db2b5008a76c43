import {
  catchError,
  concat,
  distinctUntilChanged,
  from,
  map,
  merge,
  mergeMap,
  type Observable,
  of,
  scan,
  switchMap,
  take,
  takeWhile,
  timer,
} from 'rxjs';
import { environment } from '@environments/environment';
import { ConnectionLostError, isEdgeNotConnected, isSiteAway } from '@shared/jsonrpc/base';

export enum SystemRestartState {
  INITIAL,
  RESTARTING,
  RESTARTED,
  FAILED,
  /** Whether the site has heard of it, nobody knows. */
  UNKNOWN,
}

/** What can be seen of a site while it restarts. */
export interface RestartingSite {
  /** Anything that a running site answers; at once if it serves the client itself. */
  ask(): Promise<unknown>;
  /** What it sends of itself: the first thing that it does when it is back. */
  readonly sentConfigs: Observable<unknown>;
}

/** 'cut' and 'silent' tell of a site that serves the client itself: the line to it is gone, and maybe the site is, too. */
type Sign = 'asked' | 'accepted' | 'refused' | 'lost' | 'cut' | 'late' | 'present' | 'away' | 'silent' | 'configuration';

interface Course {
  /** Null in the moment in which the site may still refuse. */
  readonly state: SystemRestartState | null;
  /** It has answered something that was asked after the request. */
  readonly isReceived?: boolean;
  /** It has agreed, or was seen leaving. */
  readonly isKnown?: boolean;
  readonly hasLeft?: boolean;
  /** Looks that it hasn't answered yet. */
  readonly openLooks: number;
  readonly isOver?: boolean;
}

/** A site that restarts may never answer. One that hasn't refused by then is taken to be at it. */
const TIMEOUT = 3000;
const LOOK_MS = 5000;
/** A site that is still there after two minutes doesn't restart, whatever it has answered. */
const MAX_LOOKS = 24;

/** The course of one restart. Only what is known to be done is called done. */
export function courseOfRestart(request: Promise<unknown>, site: RestartingSite): Observable<SystemRestartState | null> {
  const look = (): Promise<Sign> =>
    site.ask().then(
      () => 'present',
      failure => (isEdgeNotConnected(failure) ? 'away' : isSiteAway(failure) ? 'silent' : 'present'),
    );
  const answer = from(request).pipe(
    map((): Sign => 'accepted'),
    catchError((failure: unknown) => {
      if (!(failure instanceof ConnectionLostError)) {
        return of<Sign>('refused');
      }
      return isSiteAway(failure) ? concat(of<Sign>('cut'), timer(TIMEOUT).pipe(switchMap(look), map(afterCut))) : of<Sign>('lost');
    }),
  );
  // A site that serves the client itself is asked right behind the request, on the same line: its answer tells that it has both.
  const looks = timer(environment.backend === 'Ardenix Edge' ? 0 : LOOK_MS, LOOK_MS).pipe(
    take(MAX_LOOKS),
    // None waits for another: a site that goes may leave the first without an answer for ever.
    mergeMap(index => concat(of<Sign>('asked'), index + 1 === MAX_LOOKS ? look().then(toEnd) : look())),
    takeWhile(sign => sign !== 'away', true),
  );
  const patience = timer(TIMEOUT).pipe(map((): Sign => 'late'));
  const comebacks = site.sentConfigs.pipe(map((): Sign => 'configuration'));
  return merge(answer, looks, patience, comebacks).pipe(
    scan(follow, { state: null, openLooks: 0 }),
    takeWhile(({ isOver }) => !isOver, true),
    map(({ state }) => state),
    distinctUntilChanged(),
  );
}

/** The last look: whoever is still there has not heard of it, or doesn't tell. */
function toEnd(sign: Sign): Sign {
  return sign === 'present' ? 'lost' : sign;
}

/** If the site is there again at once, only the line was gone. */
function afterCut(sign: Sign): Sign {
  return sign === 'silent' ? 'away' : toEnd(sign);
}

function follow(course: Course, sign: Sign): Course {
  const { state, isReceived, isKnown, hasLeft, openLooks } = course;
  switch (sign) {
    case 'asked':
      return { ...course, openLooks: openLooks + 1 };
    case 'accepted':
      return { ...course, isKnown: true };
    case 'away':
      return { ...course, isKnown: true, hasLeft: true };
    case 'cut':
      return isReceived ? course : follow(course, 'lost');
    case 'late':
      return { ...course, state: SystemRestartState.RESTARTING };
    case 'refused':
      // Some refuse late, and restart all the same.
      return { ...course, state: SystemRestartState.FAILED, isOver: state === null };
    case 'lost':
      return hasLeft || state === SystemRestartState.FAILED ? course : { ...course, state: SystemRestartState.UNKNOWN, isOver: true };
    case 'configuration':
      return isKnown || openLooks > 0 ? { ...course, state: SystemRestartState.RESTARTED, isOver: true } : course;
    case 'present':
      return { ...course, isReceived: true, openLooks: openLooks - 1 };
    case 'silent':
      return { ...course, openLooks: openLooks - 1 };
  }
}
