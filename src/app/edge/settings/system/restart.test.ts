/*
 * Plays whole restarts against courseOfRestart with a simulated clock. Each case says when and how
 * the request is answered, whether the site goes away and whether it serves the client itself; the
 * test then collects the states that follow and compares them with the expected course.
 */
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { environment } from '@environments/environment';
import { ConnectionLostError, JsonrpcResponseError } from '@shared/jsonrpc/base';
import { courseOfRestart, SystemRestartState } from './restart';

/**
 * What a question meets while the site is away: this answer if a Backend stands between, LOST if
 * the site serves the client itself.
 */
const AWAY = new JsonrpcResponseError('id', { code: 3000, message: 'Edge is not connected' });
const LOST = new ConnectionLostError('id');

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** The site sends a configuration after a minute, and is away half a minute before that if `leaves`. */
test.each([
  { what: 'refuses at once', answersAt: 1, failure: 'no', leaves: true, course: ['FAILED'] },
  {
    what: 'refuses late and restarts all the same',
    answersAt: 5,
    failure: 'no',
    leaves: true,
    course: ['RESTARTING', 'FAILED', 'RESTARTED'],
  },
  { what: 'refuses late and stays', answersAt: 5, failure: 'no', course: ['RESTARTING', 'FAILED'] },
  { what: 'never answers and leaves', leaves: true, course: ['RESTARTING', 'RESTARTED'] },
  { what: 'never answers and stays', course: ['RESTARTING', 'UNKNOWN'] },
  { what: 'answers nothing at all until it is back', isDeaf: true, course: ['RESTARTING', 'RESTARTED'] },
  { what: 'agrees', answersAt: 5, course: ['RESTARTING', 'RESTARTED'] },
  { what: 'agrees late and stays', answersAt: 70, course: ['RESTARTING', 'UNKNOWN'] },
  { what: 'may not have heard of it', answersAt: 1, failure: LOST, leaves: true, course: ['UNKNOWN'] },
  { what: 'had left before the line broke', answersAt: 50, failure: LOST, leaves: true, course: ['RESTARTING', 'RESTARTED'] },
  {
    what: 'serves the client and cuts the line for a moment',
    answersAt: 1,
    failure: LOST,
    isServer: true,
    course: ['RESTARTING', 'UNKNOWN'],
  },
  {
    what: 'serves the client and cuts the line',
    answersAt: 29,
    failure: LOST,
    isServer: true,
    leaves: true,
    course: ['RESTARTING', 'RESTARTED'],
  },
  {
    what: 'serves the client and was out of reach before the request',
    answersAt: 29,
    failure: LOST,
    isServer: true,
    isDeaf: true,
    leaves: true,
    course: ['RESTARTING', 'UNKNOWN'],
  },
])('a site that $what: $course', async ({ answersAt = 1e6, failure, leaves = false, isServer = false, isDeaf = false, course }) => {
  vi.spyOn(environment, 'backend', 'get').mockReturnValue(isServer ? 'Ardenix Edge' : 'Ardenix Backend');
  const sentConfigs = new Subject<void>();
  let isAway = false;
  // Without answersAt the request would settle after a million seconds, far beyond the 660 that
  // are played, so it never answers.
  const request = new Promise((resolve, reject) => setTimeout(failure ? reject : resolve, answersAt * 1000, failure));
  const states: string[] = [];
  // A deaf site gives the request's own promise, so its looks stay open until that settles.
  const ask = async () => (isAway ? Promise.reject(isServer ? LOST : AWAY) : isDeaf ? request : {});
  // Leaves out the null of the first moment and turns the numbers into the names of the enum.
  courseOfRestart(request, { ask, sentConfigs }).subscribe(state => state && states.push(SystemRestartState[state]));
  await vi.advanceTimersByTimeAsync(30_000);
  // A site that leaves is away from 30 to 60 seconds. Behind a Backend the look at 35 seconds is
  // the first to notice.
  isAway = leaves;
  await vi.advanceTimersByTimeAsync(30_000);
  isAway = false;
  // Sent in every case, also by a site that stayed. "Agrees late and stays" must not take it for a
  // comeback: at 60 seconds nothing was agreed, and no look is open.
  sentConfigs.next();
  // Long enough for the last of the 24 looks, at 120 seconds at the latest, which ends an
  // undecided course as UNKNOWN.
  await vi.advanceTimersByTimeAsync(600_000);
  expect(states).toEqual(course);
});
