/*
 * Runs ExecuteSystemUpdate against a made-up site on a fake clock, and checks how often it asks,
 * what it reports and which state it ends in. watching() builds the site from a list of answers
 * and records each state that the callback hears. The tests then move the clock on by the polling
 * interval of 15 seconds or by multiples of it, and count the questions.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
import { ConnectionLostError, JsonrpcResponseError } from '@shared/jsonrpc/base';
import type { SystemUpdateState } from '@shared/jsonrpc/host';
import { ExecuteSystemUpdate } from './execute-system-update';
import type { Websocket } from '@shared/connection/websocket';

const running = (percentCompleted: number) => ({ running: { percentCompleted, logs: [] } });
const available = { available: { currentVersion: '1.0.0', latestVersion: '2.0.0' } };
const updated = { updated: { version: '2.0.0' } };

/** A site that gives these answers one after the other; a text is a refusal. */
function watching(answers: (SystemUpdateState | string)[]) {
  // Once the list is used up the site answers with updated, which ends the asking.
  const askComponent = vi.fn(async () => {
    const answer = answers.shift() ?? updated;
    return typeof answer === 'string' ? Promise.reject(new JsonrpcResponseError('id', { code: 1, message: answer })) : answer;
  });
  // Just the two members that the service uses. The object is handed out again so that a test can
  // change isOnline or the answers midway.
  const edge = { isOnline: true, askComponent };
  const service = new ExecuteSystemUpdate(edge as unknown as Edge, {} as Websocket);
  const reported: SystemUpdateState[] = [];
  service.systemUpdateStateChange = state => reported.push(state);
  return { edge, service, reported };
}

// Must come before start(), or the polling would run on the real clock.
beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// In the last row the questions fall at 0, 15, 30 and 45 seconds. The refusal at 30 comes while an
// update runs and so counts as a restart; 'busy' in the row above comes before any state is known
// and only leads to another question.
test.each([
  { answers: [available], reported: [available], asked: 1, isRestarting: false },
  { answers: [running(100)], reported: [running(100)], asked: 1, isRestarting: false },
  { answers: ['busy', 'busy', available], reported: [available], asked: 3, isRestarting: false },
  { answers: [running(40), running(80), 'gone', updated], reported: [running(40), running(80), updated], asked: 4, isRestarting: true },
])('a site that answers $answers is asked $asked times', async ({ answers, reported, asked, isRestarting }) => {
  // watching() takes the answers out of the array it gets, so it gets a copy of the row.
  const site = watching([...answers]);
  const first = site.service.start();
  // Not awaited before the clock moves: after a refusal, start() settles only at a later interval.
  // 600 seconds hold 40 intervals, so one question too many would show in the count.
  await vi.advanceTimersByTimeAsync(600_000);
  expect(await first).toEqual(reported[0]);
  expect(site.reported).toEqual(reported);
  expect(site.edge.askComponent).toHaveBeenCalledTimes(asked);
  expect(site.service.isEdgeRestarting()).toBe(isRestarting);
});

test('a site that is offline is not asked until it is back, and none after the stop', async () => {
  const { edge, service } = watching([running(10)]);
  edge.isOnline = false;
  void service.start();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(edge.askComponent).not.toHaveBeenCalled();
  edge.isOnline = true;
  // Exactly one interval passes, and it brings the only question.
  await vi.advanceTimersByTimeAsync(15_000);
  service.stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(edge.askComponent).toHaveBeenCalledOnce();
});

test('a site that cannot be updated is asked once', async () => {
  const { edge, service } = watching(['Failed: ExecuteSystemCommandRequest is not implemented for Windows']);
  // The first question goes out at once, so the refusal arrives without moving the clock.
  await expect(service.start()).rejects.toBeInstanceOf(JsonrpcResponseError);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(service.canNotBeUpdated()).toBe(true);
  expect(edge.askComponent).toHaveBeenCalledOnce();
});

test('a line that broke before a site that serves the client has told anything of its update is no restart', async () => {
  vi.spyOn(environment, 'backend', 'get').mockReturnValue('Ardenix Edge');
  const { edge, service } = watching([]);
  edge.askComponent.mockRejectedValue(new ConnectionLostError('id'));
  void service.executeSystemUpdate();
  await vi.advanceTimersByTimeAsync(60_000);
  // No state had come since the update began, so the lost line counts as a failed start. The state
  // goes back to unknown, and the later questions fail in the same way.
  expect([service.isEdgeRestarting(), service.systemUpdateState()]).toEqual([false, { unknown: {} }]);
});

test('an update that the site never takes up is offered again, also if somebody looks anew meanwhile', async () => {
  const { edge, service } = watching([]);
  // The request to install never settles, while each question about the state still finds the
  // update merely available.
  edge.askComponent.mockImplementation((async (...[, , { method }]: { method: string }[]) =>
    method === 'executeSystemUpdate' ? new Promise(() => undefined) : available) as never);
  void service.executeSystemUpdate();
  await vi.advanceTimersByTimeAsync(5000);
  void service.start();
  await vi.advanceTimersByTimeAsync(14_000);
  expect([service.isWaiting(), service.systemUpdateState()]).toEqual([true, running(0)]);
  // The second look at 5 seconds began the interval anew, so it fires at 5 + 15 = 20 seconds.
  // Until then available is taken for an old state and running(0) stays; from then on it is
  // believed.
  await vi.advanceTimersByTimeAsync(1000);
  expect([service.isWaiting(), service.systemUpdateState()]).toEqual([false, available]);
});
