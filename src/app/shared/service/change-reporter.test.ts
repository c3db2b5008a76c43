/*
 * Feeds failures to a real ChangeReporter over a faked Service and compares the toasts that it
 * leaves, in their order. The table covers changes that fail at once, the last test one that is
 * never answered.
 */
import '@angular/compiler';
import { Injector } from '@angular/core';
import { expect, test, vi } from 'vitest';
import { LONGEST_ANSWER_MS } from '@shared/connection/in-time';
import type { ConnectionStatus } from '@shared/connection/websocket';
import { ConnectionLostError, JsonrpcResponseError, LoginEndedError, NOT_SENT } from '@shared/jsonrpc/base';
import { ChangeReporter } from './change-reporter';
import { Service } from './service';

/** Each toast as its text, its colour and its buttons. */
function screen(status: ConnectionStatus) {
  const toasts: string[] = [];
  // Durations and button handlers are dropped, so a row compares only what the user reads.
  const toast = (text: string, level: string, _duration?: number, buttons: { text: string }[] = []) =>
    void toasts.push([text, level, ...buttons.map(button => button.text)].join(' | '));
  // Keys stand for their translations: 'General.changeFailed' is told as 'changeFailed'.
  const translate = { instant: (key: string) => key.replace('General.', '') };
  const service = { toast, translate, websocket: { status }, handleError: vi.fn() };
  // The reporter calls inject, so an injector has to create it. A new one for each screen keeps
  // the toasts of the rows apart.
  const providers = [{ provide: ChangeReporter }, { provide: Service, useValue: service }];
  return { toasts, reporter: Injector.create({ providers }).get(ChangeReporter) };
}

const refusal = (code: number) => new JsonrpcResponseError('id', { code, message: 'No' });
/**
 * This failure is a plain string and no Error. Its request never went out, so nothing is uncertain
 * about the change.
 */
const unsent = `${NOT_SENT}{"method":"edgeRpc"}`;

// `told` is expected without a wording, `named` with one, `asked` from tellFailure; each defaults
// to the one before it. Refusals 1 and 3000 read alike, but only the first counts as a decision:
// false against null. A lost connection leaves a change uncertain, while a question just reports
// the connection.
test.each<{ failure: unknown; status?: ConnectionStatus; isAccepted: boolean | null; told: string[]; named?: string[]; asked?: string[] }>([
  { failure: refusal(1), isAccepted: false, told: ['changeFailed\nNo | danger'], named: ['Pump: No | danger'] },
  { failure: refusal(3000), isAccepted: null, told: ['changeFailed\nNo | danger'], named: ['Pump: No | danger'] },
  {
    failure: new ConnectionLostError('id'),
    status: 'connecting',
    isAccepted: null,
    told: ['CHANGE_UNCERTAIN | warning'],
    asked: ['NO_CONNECTION | danger'],
  },
  {
    failure: new ConnectionLostError('id'),
    status: 'failed',
    isAccepted: null,
    told: ['CHANGE_UNCERTAIN | warning | RELOAD_PAGE'],
    asked: ['CONNECTION_ENDED | danger | RELOAD_PAGE'],
  },
  { failure: unsent, status: 'connecting', isAccepted: null, told: ['NO_CONNECTION | danger'] },
  { failure: unsent, status: 'failed', isAccepted: null, told: ['CONNECTION_ENDED | danger | RELOAD_PAGE'] },
  { failure: new LoginEndedError('id'), status: 'waiting for credentials', isAccepted: null, told: [] },
  {
    failure: new TypeError('x is undefined'),
    isAccepted: false,
    told: ['changeFailed | danger'],
    named: ['Pump: x is undefined | danger'],
  },
])(
  'a change that fails with $failure ($status) tells $told',
  async ({ failure, status = 'online', isAccepted, told, named = told, asked = named }) => {
    const failed = (reason: string) => `Pump: ${reason}`;
    const { reporter, toasts } = screen(status);
    expect(await reporter.report(Promise.reject(failure))).toBe(isAccepted);
    expect(await reporter.report(Promise.reject(failure), { failed })).toBe(isAccepted);
    reporter.tellFailure(failure, failed);
    // All three calls write to the same list, so their order above must match this one.
    expect(toasts).toEqual([...told, ...named, ...asked]);
  },
);

test('a change that is never answered becomes an uncertain one', async () => {
  // The clock is faked before the report starts, or its time limit would run on the real one.
  vi.useFakeTimers();
  const { reporter, toasts } = screen('online');
  // Not awaited here: it settles only once the clock below has moved.
  const report = reporter.report(new Promise(() => undefined));
  await vi.advanceTimersByTimeAsync(LONGEST_ANSWER_MS);
  vi.useRealTimers();
  expect([await report, toasts]).toEqual([null, ['CHANGE_UNCERTAIN | warning']]);
});
