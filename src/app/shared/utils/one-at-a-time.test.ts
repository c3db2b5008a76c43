/*
 * Checks that calls are blocked per subject and only while one is running.
 */
import { expect, test, vi } from 'vitest';
import { oneAtATime } from './one-at-a-time';

test('a double tap starts one thing, beside others; after its end, also a bad one, it can be started again', async () => {
  // Holds the means to settle each started promise, in order of the calls, so the test decides
  // when a run ends.
  const ends: ((failure?: Error) => void)[] = [];
  const run = vi.fn((_form: string) => new Promise<void>((resolve, reject) => ends.push(error => (error ? reject(error) : resolve()))));
  const save = oneAtATime(run);
  const first = save('eth0');
  void save('eth0');
  void save('eth1');
  expect(run.mock.calls).toEqual([['eth0'], ['eth1']]);
  ends[0](new Error('refused'));
  // Waiting for the rejection also lets the cleanup finish before isRunning is asked.
  await expect(first).rejects.toThrow('refused');
  expect([save.isRunning('eth0'), save.isRunning('eth1')]).toEqual([false, true]);
  void save('eth0');
  expect(run).toHaveBeenCalledTimes(3);
});
