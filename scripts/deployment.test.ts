import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { findFaults } from './deployment.ts';
import { headersFor } from './headers.ts';

test.each([
  ['tirvane', 'backend', { backendhost: 'a.example' }, /no setting "backendhost".*backendHost/],
  ['tirvane', 'backend', { backendHost: 'wss://a.example' }, /without scheme/],
  ['tirvane', 'backend', { appPageOrigins: 'https://apps.example.com' }, /type list/],
  ['tirvane', 'backend', { statusPage: 'status.example.com' }, /"statusPage" must be a whole address/],
  ['tirvane', 'backend', { documents: { 'GTC.DE': 'https://a.example/agb.pdf', 'GTC.EN': 'gtc.pdf' } }, /^The setting "documents.GTC.EN"/],
  ['tirvane', 'backend', { appPageOrigins: ["https://a.example; script-src 'unsafe-inline'"] }, /"appPageOrigins" must hold origins/],
  ['tirvan', 'backend', {}, /tirvane, lumbrel, ardenix/],
  ['lumbrel', 'Edge', {}, /backend, edge/],
  ['ardenix', 'edge', { backendHost: 'a.example:8443', docsHost: '', statusApi: '/', faqUrl: 'https://a.example/faq#1' }, /^$/],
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

test('a release takes its place in one step, beside the files of the former one', () => {
  const folder = mkdtempSync(join(tmpdir(), 'release-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const read = (name: string) => readFileSync(join(folder, 'served', name), 'utf8');
  const release = (name: string, nginx: string) => {
    const files = {
      'browser/index.html': name,
      [`browser/main-${name}.js`]: name,
      'browser/assets/logo.svg': name,
      'headers.conf': `script-src 'self' 'sha256-${name}';`,
    };
    for (const [file, content] of Object.entries(files)) {
      mkdirSync(join(folder, name, file, '..'), { recursive: true });
      writeFileSync(join(folder, name, file), content);
    }
    writeFileSync(join(folder, 'nginx'), `#!/bin/sh\n${nginx}\n`, { mode: 0o755 });
    const env = { PATH: `${folder}:${process.env['PATH']}` };
    return spawnSync('sh', ['deploy/release.sh', join(folder, name), join(folder, 'served')], { env }).status;
  };

  expect(release('first', '')).toBe(0);
  expect(release('second', 'cd "$(dirname "$0")/served"; cat browser/index.html headers.conf browser/main-second.js > seen')).toBe(0);
  // Until the former start page is replaced, its script may run too.
  expect(read('seen')).toBe("firstscript-src 'self' 'sha256-second' 'sha256-first';second");
  expect(release('third', 'exit 1')).toBe(1);
  expect([read('browser/index.html'), read('headers.conf')]).toEqual(['second', "script-src 'self' 'sha256-second' 'sha256-first';"]);
  expect(readdirSync(join(folder, 'served/browser'))).toEqual(['assets', 'index.html', 'main-first.js', 'main-second.js', 'main-third.js']);
});
