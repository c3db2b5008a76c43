/*
 * Serves the development build of the client through the simulator and keeps both running until
 * one of them ends. The order matters: the port is tried first, then the old output is deleted,
 * the watching build is started, and only when its page exists does the simulator begin to serve
 * that folder. Both children are tied to this process, which ends as soon as either of them does.
 */
import { existsSync, globSync, rmSync, statSync, utimesSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { FRESH_SITES } from '../simulator/world/scenarios/fresh-sites.ts';
import { readSettings } from './deployment.ts';
import { headersFor, writeHeaders } from './headers.ts';
import { ROOT, start } from './tools.ts';

const PORT = process.env['PORT'] ?? '4200';
const OUTPUT = 'dist/development';
const KEYS = Object.values(FRESH_SITES).map(({ commissioning, record }) => `${commissioning?.setupPassword}     ${record.comment}`);

// Tries the port before the slow build begins. The promise resolves only when the probe has closed
// again, so the port is free for the simulator later.
await new Promise(resolve => {
  const probe = createServer().listen(Number(PORT), '127.0.0.1', () => probe.close(resolve));
  probe.once('error', ({ code }: NodeJS.ErrnoException) => {
    console.error(
      `Port ${PORT} is ${code === 'EADDRINUSE' ? 'taken' : 'not available'}. Choose another: PORT=${Number(PORT) + 1} npm start`,
    );
    process.exit(1);
  });
});

console.log('Building the client ...');
// The loop below takes index.html as the sign that the first build is done; one left from an
// earlier run would end the wait too early.
rmSync(join(ROOT, OUTPUT), { recursive: true, force: true });
const settings = readSettings(join(ROOT, 'tests/settings.json'));
/**
 * Taken before the build starts, so that a file saved at any time during the first build has a
 * later time than this and is touched below.
 */
const startedAt = Date.now();
// A watching build is not expected to end. If it does, this process has to end too, or the loop
// below could wait forever for a page that nobody writes.
start(
  'ng',
  ['build', '--watch', '--configuration', 'development', '--output-path', OUTPUT, '--define', `AX_SETTINGS=${JSON.stringify(settings)}`],
  {
    stdio: ['ignore', 'ignore', 'inherit'],
  },
).once('exit', () => process.exit(1));
while (!existsSync(join(ROOT, OUTPUT, 'browser/index.html'))) {
  await wait(200);
}
// The sources are watched from now on. What was saved while they were read counts as saved now.
globSync('src/**/*.*', { cwd: ROOT })
  .map(file => join(ROOT, file))
  .filter(file => (statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0) > startedAt)
  .forEach(file => utimesSync(file, new Date(), new Date()));
writeHeaders(join(ROOT, OUTPUT), headersFor(settings, 'backend'));
/**
 * Its stdout is piped instead of shown, because its first output, the line with the port, serves
 * as the signal that it is ready.
 */
const simulator = start('node', ['simulator/main.ts', '--port', PORT, '--client', `${OUTPUT}/browser`], {
  stdio: ['ignore', 'pipe', 'inherit'],
});
simulator.stdout?.once('data', () =>
  console.log(`
  http://localhost:${PORT}

  Log in with the password "demo" as
    owner@example.com           a home: live view, history, alerting
    owner3@example.com          three sites
    history@example.com         every chart of the history (edge10)
    storage-owner@example.com   tariff, optimized charge, peak shaving, Modbus (edge20)
    loads@example.com           charging stations (edge30); heat and relays (edge32)
    apps@example.com            apps and an update to install (edge50); an old site's packages (edge51)
    analysis@example.com        Settings, Movara: what a larger battery would have saved
    guest@example.com           may only look
    installer@example.com       45 sites, their network
    admin@example.com           all sites and all settings; the service assistants
                                for Brana (edge60), Soltaro (edge61) and Gravor (edge62)

  As an installer, commission a new site with the plus button and one of these keys:
    ${KEYS.join('\n    ')}

  A change of the sources is built at once: reload the page to see it. Ctrl+C ends everything.
`),
);
// The code is null when a signal ended the simulator, which counts as a failure.
simulator.once('exit', code => process.exit(code ?? 1));
