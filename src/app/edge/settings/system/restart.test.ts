import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import { courseOfRestart, SystemRestartState } from './restart';

const config = (isValid: boolean) => ({ isValid: () => isValid }) as EdgeConfig;

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test.each([
  { what: 'refuses at once', failsAt: 1000, failure: 'no', course: ['FAILED'] },
  { what: 'refuses late and restarts all the same', failsAt: 5000, failure: 'no', course: ['RESTARTING', 'FAILED', 'RESTARTED'] },
  { what: 'cuts the connection', failsAt: 1000, failure: new ConnectionLostError('id'), course: ['RESTARTING', 'RESTARTED'] },
  { what: 'only fails to send its configuration', failsAt: 1e9, isValid: false, course: ['RESTARTING'] },
])('a site that $what: $course', async ({ failsAt, failure, isValid = true, course }) => {
  const configs = new BehaviorSubject<EdgeConfig | null>(config(true));
  const states: string[] = [];
  const request = new Promise((_, reject) => setTimeout(reject, failsAt, failure));
  courseOfRestart(request, configs).subscribe(state => states.push(SystemRestartState[state]));
  await vi.advanceTimersByTimeAsync(120_000);
  configs.next(config(isValid));
  expect(states).toEqual(course);
});
