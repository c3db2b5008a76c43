/*
 * Tests what stands between a deployment's settings and its web server. Two tables feed settings
 * to findFaults and headersFor and compare the texts that come back. The last test runs the real
 * deploy/release.sh in a temporary folder, with a small shell script in place of nginx, and reads
 * the served folder as a visitor would. Its releases build on one another, so their order matters.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { findFaults } from './deployment.ts';
import { headersFor } from './headers.ts';

const EC_KEY =
  'MFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAEjiLCs/J80IuYA3jS1vFdzgK2ZQFY4clHeD4bhQJeUBveQZoae97M/NgEVJa4SghwHH4HbcGSdLxRi7c6oxXO1A==';
/**
 * A well-formed key, but of a kind that can't be verified with a SHA-256 digest, so findFaults
 * must refuse it.
 */
const ED25519_KEY = 'MCowBQYDK2VwAyEAkq4mouW6DHJ+7/S3I1NKA0n2XbGvNv9QmgVskGy1KMg=';

// Each row holds edition, peer, settings and the pattern for all faults joined. /^$/ stands for no
// fault at all, and a pattern that begins with ^ also proves that no other fault comes first. The
// key with a line break still decodes, since Base64 decoding skips the break, but it no longer
// equals its own encoding and is refused.
test.each([
  ['tirvane', 'backend', { backendhost: 'a.example' }, /no setting "backendhost".*backendHost/],
  ['tirvane', 'backend', { backendHost: 'wss://a.example' }, /without scheme/],
  ['tirvane', 'backend', { appPageOrigins: 'https://apps.example.com' }, /type list/],
  ['tirvane', 'backend', { statusPage: 'status.example.com' }, /"statusPage" must be a whole address/],
  ['tirvane', 'backend', { documents: { 'GTC.DE': 'https://a.example/agb.pdf', 'GTC.EN': 'gtc.pdf' } }, /^The setting "documents.GTC.EN"/],
  ['tirvane', 'backend', { appPageOrigins: ["https://a.example; script-src 'unsafe-inline'"] }, /"appPageOrigins" must hold origins/],
  ['tirvane', 'backend', { documents: { 'GTC.FR': 'https://a.example/cgv.pdf' } }, /no document "GTC.FR".*GTC.EN/],
  ['tirvane', 'backend', { demoUsername: 'demo' }, /^The setting "demoUsername" needs "demoPassword"/],
  ['tirvane', 'backend', { packageServer: 'https://a.example' }, /^The setting "packageServer" needs "packageKey"/],
  ['tirvane', 'backend', { packageServer: 'https://a.example', packageKey: 'MFkwEw==' }, /"packageKey" must be a public key/],
  ['tirvane', 'backend', { packageKey: ED25519_KEY }, /"packageKey" must be a public key for "openssl dgst"/],
  ['tirvane', 'backend', { packageKey: EC_KEY.replace('A', '\nA') }, /"packageKey" must.*in one line/],
  ['tirvane', 'backend', { packageKey: EC_KEY }, /^$/],
  ['tirvan', 'backend', {}, /tirvane, lumbrel, ardenix/],
  ['lumbrel', 'Edge', {}, /backend, edge/],
  ['ardenix', 'edge', { backendHost: 'a.example:8443', docsHost: '', statusApi: '/', faqUrl: 'https://a.example/faq#1' }, /^$/],
])('building %s for the %s with %j', (edition, peer, settings, told) => {
  expect(findFaults(edition, peer, settings).join()).toMatch(told);
});

// The status address shrinks to its origin, without "/v1/". "/" is the client's own host, which
// 'self' covers already, and the edge client gets no source for backendHost. The semicolon ends
// the directive, so a further source would fail the test.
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

test('nginx learns of a release in one step, and one that it refuses leaves all as it was', () => {
  const folder = mkdtempSync(join(tmpdir(), 'release-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const served = join(folder, 'served');
  const filesOf = (name: string) => ({
    'browser/index.html': name,
    [`browser/main-${name}.js`]: name,
    'browser/assets/logo.svg': name,
    'headers.conf': `policy of ${name}\n`,
  });
  const release = (name: string, nginx = '', files: Record<string, string> = filesOf(name)) => {
    for (const [file, content] of Object.entries(files)) {
      mkdirSync(join(folder, name, file, '..'), { recursive: true });
      writeFileSync(join(folder, name, file), content);
    }
    writeFileSync(join(folder, 'nginx'), `#!/bin/sh\n${nginx}\n`, { mode: 0o755 });
    // The temporary folder comes first in PATH, so that the script finds this nginx before a real
    // one.
    const env = { PATH: `${folder}:${process.env['PATH']}` };
    // Of somebody whose files nobody else may read.
    const command = 'umask 077 && sh deploy/release.sh "$0" "$1"';
    return spawnSync('sh', ['-c', command, join(folder, name), served], { env, encoding: 'utf8' });
  };
  /** What a visitor gets after nginx has read its configuration: the policy, the start page and its files. */
  const visit = () => {
    // The first line of headers.conf is the policy. The start page is looked up through the name
    // that the same file gives, such as start-1.html, so policy and page are read as one pair.
    const [, policy, page] = /^(.*)\nlocation = \/index\.html .* \/(start-\d+\.html) /.exec(
      readFileSync(join(served, 'headers.conf'), 'utf8'),
    )!;
    const name = readFileSync(join(served, 'browser', page), 'utf8');
    return [policy, name, ...[`main-${name}.js`, 'assets/logo.svg'].map(file => readFileSync(join(served, 'browser', file), 'utf8'))];
  };

  // 137 is 128 + 9, the status of a shell killed by signal 9. The following runs must cope with
  // what it left behind.
  expect(release('first', 'kill -9 $PPID').status).toBe(137);
  expect(release('first', 'exit 1').status).toBe(1);
  // With no earlier release to return to, a refusal must leave no configuration.
  expect(existsSync(join(served, 'headers.conf'))).toBe(false);
  expect(release('first').status).toBe(0);
  expect(release('second').status).toBe(0);
  const second = ['policy of second', 'second', 'second', 'second'];
  expect(visit()).toEqual(second);
  // Files of the release before stay, so a page that is still open can load its scripts.
  expect(existsSync(join(served, 'browser/main-first.js'))).toBe(true);
  // Folders and files must be readable for everyone in spite of the umask of 077.
  const rights = ['', 'browser', 'browser/assets', 'browser/assets/logo.svg'].map(path => statSync(join(served, path)).mode & 0o777);
  expect(rights).toEqual([0o755, 0o755, 0o755, 0o644]);

  expect(release('third', 'kill -9 $PPID').status).toBe(137);
  expect(release('third', 'exit 1').stderr).toContain('Nothing has changed.');
  expect(visit()).toEqual(second);
  // This one has no headers.conf, like a build that was broken off.
  expect(release('fourth', '', { 'browser/index.html': 'fourth' }).status).toBe(1);
  expect(visit()).toEqual(second);
});
