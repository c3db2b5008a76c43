import '@angular/compiler';
import { Injector, type StaticProvider } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { afterEach, expect, test, vi } from 'vitest';
import { PlatFormService } from './platform.service';
import { RouteService } from '@shared/service/route.service';
import { Service } from '@shared/service/service';

const toast = vi.fn();

function createService(url?: string, others: StaticProvider[] = []): PlatFormService {
  const providers = [
    ...others,
    { provide: PlatFormService },
    { provide: RouteService, useValue: { getCurrentUrl: () => url } },
    { provide: Service, useValue: { toast, translate: { instant: (key: string) => key } } },
  ];
  // A static injector still gives the service the context in which its inject() calls work.
  return Injector.create({ providers }).get(PlatFormService);
}

/** A phone whose app goes through these states, the first one at start. */
async function runInApp(url: string, states: boolean[]): Promise<number> {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  let tell = () => {};
  const isActive = vi.fn(async () => states.shift());
  vi.stubGlobal('phoneBridge', { platform: 'android', isActive, onStateChange: (listener: () => void) => (tell = listener) });
  // The subject is static and keeps its value between cases. With null, the first true counts as a
  // start and not as a return from the background.
  PlatFormService.isActive.next(null);
  createService(url).listen();
  // listen() has taken the first state by itself. Each tell() takes the next one at once, as
  // isActive() is called before the first await, so the loop ends. With true, false, true it runs
  // twice, and the step from false to true is the one that reloads.
  while (states.length > 0) {
    tell();
  }
  // The states are applied after their promises settle, so the count is read only once the last
  // one has arrived. This needs rows that end with true.
  await vi.waitFor(() => expect(PlatFormService.isActive.value).toBe(true));
  return reload.mock.calls.length;
}

afterEach(() => {
  vi.unstubAllGlobals();
  toast.mockReset();
});

// The address is compared by its segments: "/overview/installation" is spared from reloading
// because of its second one.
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

  // Without a bridge the platform is "web", and the same request now goes through to the
  // websocket.
  vi.unstubAllGlobals();
  await ask();
  expect(sendRequest).toHaveBeenCalledOnce();
});

test('a question goes on only with its second button', async () => {
  const create = vi.fn().mockResolvedValue({ present: vi.fn() });
  const goOn = vi.fn();
  await createService('/', [{ provide: AlertController, useValue: { create } }]).presentAlert('Restart', 'Really?', goOn);
  const [back, forward] = create.mock.lastCall![0].buttons;
  expect([back, forward.text]).toEqual([{ text: 'INSTALLATION.BACK', role: 'cancel' }, 'INSTALLATION.FORWARD']);
  expect(goOn).not.toHaveBeenCalled();
  forward.handler();
  expect(goOn).toHaveBeenCalledOnce();
});

/**
 * The iPad also says "Mobile", so that word alone doesn't make a phone. For Android it does: the
 * tablet's text lacks it.
 */
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148';
const IPAD = 'Mozilla/5.0 (iPad; CPU OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148';
const PIXEL = 'Mozilla/5.0 (Linux; Android 15; Pixel 9) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36';
const TABLET = 'Mozilla/5.0 (Linux; Android 15; SM-X910) AppleWebKit/537.36 Chrome/130.0 Safari/537.36';

test.each([
  { userAgent: IPHONE, isMobile: true, os: 'iOS' },
  { userAgent: IPAD, isMobile: false, os: 'iOS' },
  { userAgent: PIXEL, isMobile: true, os: 'Android' },
  { userAgent: TABLET, isMobile: false, os: 'Android' },
])('$userAgent', ({ userAgent, isMobile, os }) => {
  vi.stubGlobal('navigator', { userAgent });
  expect([PlatFormService.isMobile, PlatFormService.deviceInfo.os]).toEqual([isMobile, os]);
});
