/*
 * Runs the shell commands that the app builds for updating an Edge, to see that a script is
 * executed only with a valid signature of the maker. Each case gets its own folder and its own
 * local server, which offers a script and a signature. The command is bent to these two and run in
 * a real shell. Whether the script ran shows in a file that the script itself writes.
 */
import { exec } from 'node:child_process';
import { generateKeyPairSync, sign } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { branchCommand, installCommand, type ScriptSource } from '../src/app/edge/settings/shell-commands.ts';

/**
 * Two key pairs of the same kind: the commands are given only the maker's public key, so a
 * signature by the stranger is well formed but does not match.
 */
const [maker, stranger] = [1, 2].map(() => generateKeyPairSync('ec', { namedCurve: 'P-256' }));
/**
 * The script records its arguments: called with `-f -b x` it leaves "ran -f -b x", and without any
 * it leaves "ran ", which is trimmed to "ran".
 */
const SCRIPT = '#!/bin/sh\necho "ran $*" > outcome\n';
const signature = sign('sha256', Buffer.from(SCRIPT), maker.privateKey);

/** The scheduler runs its job at once. Where the machine has no wget, Node fetches. */
const STAND_INS = {
  'first/at': '#!/bin/sh\nexec sh\n',
  'last/wget': `#!${process.execPath}\nfetch(process.argv[2]).then(async answer => answer.ok ? require('fs').writeFileSync(process.argv[4], await answer.bytes()) : process.exit(8));\n`,
};

/** Runs a command in a folder that stands for /tmp, against a server with these two files. Gives what the script wrote, if it ran. */
async function run(build: (source: ScriptSource) => string | null, script: string, sig: Buffer | null): Promise<string | null> {
  const folder = mkdtempSync(join(tmpdir(), 'update-'));
  // A request for anything but the script gets the signature. A null signature is answered with
  // 404, as if it had never been published.
  const server = createServer(({ url }, response) => {
    const content = url!.endsWith('/update-qimo.sh') ? script : sig;
    response.writeHead(content ? 200 : 404).end(content);
  });
  onTestFinished(() => {
    server.close();
    rmSync(folder, { recursive: true });
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  for (const [name, content] of Object.entries(STAND_INS)) {
    // The `..` takes away the file name, so `first/at` creates the folder `first`. Two entries in
    // one folder would fail here, as it would exist already.
    mkdirSync(join(folder, name, '..'));
    writeFileSync(join(folder, name), content, { mode: 0o755 });
  }
  const packageKey = maker.publicKey.export({ type: 'spki', format: 'der' }).toString('base64');
  // The command is built for https and /tmp/. Both are replaced in the finished text, since the
  // server here speaks plain http and parallel runs must not share files.
  const command = build({ packageServer: `https://127.0.0.1:${(server.address() as AddressInfo).port}`, packageKey })!
    .replaceAll('/tmp/', `${folder}/`)
    .replaceAll('https:', 'http:');
  // The order of the PATH decides: `first` hides a real `at`, while `last` is reached only if the
  // machine has no wget of its own. `close` comes when the output streams have ended as well, so
  // the outcome can be read then.
  await once(exec(command, { cwd: folder, env: { PATH: `${folder}/first:${process.env['PATH']}:${folder}/last` } }), 'close');
  return existsSync(join(folder, 'outcome')) ? readFileSync(join(folder, 'outcome'), 'utf8').trim() : null;
}

const fromBranch = (source: ScriptSource) => branchCommand(source, 'feature/x-1.2', true);

// An outcome of null means that the script never ran. The changed scripts come with the signature
// of the unchanged one.
test.each([
  ['the script of the maker runs', installCommand, SCRIPT, signature, 'ran'],
  ['it gets the branch', fromBranch, SCRIPT, signature, 'ran -f -b feature/x-1.2'],
  ['or no options at all', (source: ScriptSource) => branchCommand(source, '', false), SCRIPT, signature, 'ran'],
  ['a changed script does not run', installCommand, `${SCRIPT}# changed\n`, signature, null],
  ['nor does it for a branch', fromBranch, `${SCRIPT}# changed\n`, signature, null],
  ['nor one that a stranger has signed', installCommand, SCRIPT, sign('sha256', Buffer.from(SCRIPT), stranger.privateKey), null],
  ['nor one without a signature', installCommand, SCRIPT, null, null],
])('%s', { timeout: 30_000 }, async (_, build, script, sig, outcome) => {
  expect(await run(build, script, sig)).toBe(outcome);
});
