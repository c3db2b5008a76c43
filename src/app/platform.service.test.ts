import '@angular/compiler';
import { Injector } from '@angular/core';
import { afterEach, expect, test, vi } from 'vitest';
import { PlatFormService } from './platform.service';
import { RouteService } from '@shared/service/route.service';
import { Service } from '@shared/service/service';

const toast = vi.fn();

function createService(url?: string): PlatFormService {
  const providers = [
    { provide: PlatFormService },
    { provide: RouteService, useValue: { getCurrentUrl: () => url } },
    { provide: Service, useValue: { toast, translate: { instant: (key: string) => key } } },
  ];
  return Injector.create({ providers }).get(PlatFormService);
}

/** A phone whose app goes through these states, the first one at start. */
async function runInApp(url: string, states: boolean[]): Promise<number> {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  let tell = () => {};
  const isActive = vi.fn(async () => states.shift());
  vi.stubGlobal('phoneBridge', { platform: 'android', isActive, onStateChange: (listener: () => void) => (tell = listener) });
  PlatFormService.isActive.next(null);
  createService(url).listen();
  while (states.length > 0) {
    tell();
  }
  await vi.waitFor(() => expect(PlatFormService.isActive.value).toBe(true));
  return reload.mock.calls.length;
}

afterEach(() => {
  vi.unstubAllGlobals();
  toast.mockReset();
});

test.each([
  { url: '/device/e1/live', states: [true], reloads: 0 },
  { url: '/device/e1/live', states: [true, false, true], reloads: 1 },
  { url: '/login', states: [true, false, true], reloads: 0 },
  { url: '/overview/installation', states: [true, false, true], reloads: 0 },
])('the app at $url, in the foreground $states, reloads $reloads times', async ({ url, states, reloads }) => {
  expect(await runInApp(url, states)).toBe(reloads);
});

test('the phone app asks for no file that it could not save', async () => {
  const sendRequest = vi.fn();
  const ask = () => createService().sendRequest({} as never, { sendRequest } as never);
  vi.stubGlobal('phoneBridge', { platform: 'ios' });
  expect(await ask()).toBeNull();
  expect(sendRequest).not.toHaveBeenCalled();
  expect(toast).toHaveBeenCalledOnce();

  vi.unstubAllGlobals();
  await ask();
  expect(sendRequest).toHaveBeenCalledOnce();
});
