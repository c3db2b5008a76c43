/*
 * Runs hasEdgeRole and the OAuth redirect in a small injector, whose Router and Service are plain
 * objects with just the members needed here. One helper sends a role through the guard, the other
 * a cookie and query parameters through the redirect. Both turn a UrlTree back into text, so that
 * the tests can compare addresses. The import of the Angular compiler comes first, for library
 * code that has to be compiled while it loads.
 */
import '@angular/compiler';
import { Injector, runInInjectionContext } from '@angular/core';
import { type ActivatedRouteSnapshot, DefaultUrlSerializer, Router, type RouterStateSnapshot, type UrlTree } from '@angular/router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Service } from '@shared/service/service';
import { Role } from '@shared/type/role';
import { hasEdgeRole } from './guards';
import { oauthRedirectFunction } from './oauth-redirect';

const serializer = new DefaultUrlSerializer();
const parseUrl = (url: string) => serializer.parse(url);

/** Where the guard leads: true is the page itself, false where the user is already. */
async function open(role: Role, getEdge: () => Promise<unknown>, navigated = false): Promise<string | boolean> {
  // currentEdge gives null, so the guard waits for getEdge alone, without the race against its one
  // second of patience.
  const providers = [
    { provide: Router, useValue: { navigated, parseUrl } },
    { provide: Service, useValue: { getEdge, currentEdge: () => null, handleError: () => undefined } },
  ];
  const route = { params: { edgeId: 'e1' } } as unknown as ActivatedRouteSnapshot;
  const state = { url: '/device/e1/settings/channels' } as RouterStateSnapshot;
  // The injection context ends at the guard's first await. This works because the guard injects
  // Router and Service before it.
  const result = await runInInjectionContext(Injector.create({ providers }), () => hasEdgeRole(role)(route, state));
  return typeof result === 'boolean' ? result : serializer.serialize(result as UrlTree);
}

const as = (role: Role) => async () => ({ roleIsAtLeast: (needed: Role) => Role.isAtLeast(role, needed) });

beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());
afterEach(() => vi.unstubAllGlobals());

test('a page opens for the role that it needs, and for every stronger one', async () => {
  expect(await open(Role.INSTALLER, as(Role.INSTALLER))).toBe(true);
  expect(await open(Role.INSTALLER, as(Role.ADMIN))).toBe(true);
});

test('whoever lacks the role stays where he is, or starts on the live screen', async () => {
  expect(await open(Role.INSTALLER, as(Role.OWNER), true)).toBe(false);
  expect(await open(Role.INSTALLER, as(Role.OWNER))).toBe('/device/e1/live');
});

test('without access to the site, the way leads to the start', async () => {
  expect(await open(Role.OWNER, () => Promise.reject(new Error('Unknown')))).toBe('/index');
});

function returnFromProvider(queryParams: Record<string, string>, href?: unknown): string {
  // Another cookie comes first, so the entry has to be found by its name. JSON.stringify leaves
  // out an undefined href.
  const cookie = `token=t1; oauthredirectstate=${encodeURIComponent(JSON.stringify({ state: 's1', href }))}`;
  vi.stubGlobal('document', { cookie });
  const injector = Injector.create({ providers: [{ provide: Router, useValue: { parseUrl } }] });
  const target = runInInjectionContext(injector, () => oauthRedirectFunction('index')({ queryParams } as never));
  return typeof target === 'string' ? target : serializer.serialize(target as UrlTree);
}

test('the return from an OAuth provider leads to the page that had sent the user there, with every character of the code', () => {
  // Unencoded in an address, characters such as "&" and "#" would cut the code short, and "+"
  // could become a blank.
  const answer = { state: 's1', code: 'a+b&c=d%20#e/f' };
  const url = returnFromProvider(answer, '/device/e1/settings/app/oauth');
  expect(url).toMatch(/^\/device\/e1\/settings\/app\/oauth\?/);
  expect(serializer.parse(url).queryParams).toEqual(answer);
});

// Without a state in the query the cookie isn't even read. A missing address is no string, and the
// rest fail the pattern of one slash and a name: browsers take "//" and "/\" alike for the start
// of another host.
test.each([
  [{}, '/device/e1/settings/app/oauth'],
  [{ state: 's1' }, undefined],
  [{ state: 's1' }, '//elsewhere.example.com/'],
  [{ state: 's1' }, 'https://elsewhere.example.com/'],
  [{ state: 's1' }, '/\\elsewhere.example.com'],
])('%o with the return address %s leads to the start', (queryParams, href) => {
  expect(returnFromProvider(queryParams, href)).toBe('index');
});
