import { expect, test } from 'vitest';
import { findFaults } from './deployment.ts';
import { headersFor } from './headers.ts';

test.each([
  ['tirvane', 'backend', { backendhost: 'a.example' }, /no setting "backendhost".*backendHost/],
  ['tirvane', 'backend', { backendHost: 'wss://a.example' }, /without scheme/],
  ['tirvane', 'backend', { appPageOrigins: 'https://apps.example.com' }, /type list/],
  ['tirvan', 'backend', {}, /tirvane, lumbrel, ardenix/],
  ['lumbrel', 'Edge', {}, /backend, edge/],
  ['ardenix', 'edge', { backendHost: 'a.example:8443', docsHost: '' }, /^$/],
])('building %s for the %s with %j', (edition, peer, settings, told) => {
  expect(findFaults(edition, peer, settings).join()).toMatch(told);
});

test.each([
  [
    'backend',
    { backendHost: 'a.example:8443', statusApi: 'https://status.example/v1/' },
    "'self' wss://a.example:8443 https://status.example;",
  ],
  ['edge', { backendHost: 'a.example', statusApi: '/' }, "'self';"],
])('the client for the %s with %j may connect to %s', (peer, settings, sources) => {
  expect(headersFor(settings, peer)['Content-Security-Policy']).toContain(`connect-src ${sources}`);
});
