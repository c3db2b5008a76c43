import {
  catchError,
  distinctUntilChanged,
  exhaustMap,
  from,
  interval,
  map,
  merge,
  type Observable,
  of,
  scan,
  switchMap,
  take,
  takeWhile,
  timer,
} from 'rxjs';
import { ConnectionLostError, isSiteAway } from '@shared/jsonrpc/base';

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
  /** Anything that a running site answers. */
  ask(): Promise<unknown>;
  /** What it sends of itself: the first thing that it does when it is back. */
  readonly sentConfigs: Observable<unknown>;
}

type Sign = 'accepted' | 'refused' | 'lost' | 'late' | 'present' | 'away' | 'configuration';

interface Course {
  /** Null in the moment in which the site may still refuse. */
  readonly state: SystemRestartState | null;
  /** It has agreed, or was seen leaving. */
  readonly isKnown?: boolean;
  readonly hasLeft?: boolean;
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
      failure => (isSiteAway(failure) ? 'away' : 'present'),
    );
  const answer = from(request).pipe(
    map((): Sign => 'accepted'),
    catchError((failure: unknown) => {
      if (!(failure instanceof ConnectionLostError)) {
        return of<Sign>('refused');
      }
      // A site that serves the client itself takes the line with it. If it is there again at once, only the line was gone.
      return isSiteAway(failure) ? timer(TIMEOUT).pipe(switchMap(look), map(toEnd)) : of<Sign>('lost');
    }),
  );
  const looks = interval(LOOK_MS).pipe(
    take(MAX_LOOKS),
    exhaustMap(async index => (index + 1 === MAX_LOOKS ? toEnd(await look()) : look())),
    takeWhile(sign => sign !== 'away', true),
  );
  const patience = timer(TIMEOUT).pipe(map((): Sign => 'late'));
  const comebacks = site.sentConfigs.pipe(map((): Sign => 'configuration'));
  return merge(answer, looks, patience, comebacks).pipe(
    scan(follow, { state: null }),
    takeWhile(({ isOver }) => !isOver, true),
    map(({ state }) => state),
    distinctUntilChanged(),
  );
}

/** The last look: whoever is still there has not heard of it, or doesn't tell. */
function toEnd(sign: Sign): Sign {
  return sign === 'present' ? 'lost' : sign;
}

function follow(course: Course, sign: Sign): Course {
  const { state, isKnown, hasLeft } = course;
  switch (sign) {
    case 'accepted':
      return { ...course, isKnown: true };
    case 'away':
      return { state, isKnown: true, hasLeft: true };
    case 'late':
      return { ...course, state: SystemRestartState.RESTARTING };
    case 'refused':
      // Some refuse late, and restart all the same.
      return { ...course, state: SystemRestartState.FAILED, isOver: state === null };
    case 'lost':
      return hasLeft || state === SystemRestartState.FAILED ? course : { state: SystemRestartState.UNKNOWN, isOver: true };
    case 'configuration':
      return isKnown ? { state: SystemRestartState.RESTARTED, isOver: true } : course;
    case 'present':
      return course;
  }
}
