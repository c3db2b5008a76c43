// The simulated sites: node simulator/main.ts --port 0 --scenario demo --client dist/client/browser --at 2026-06-21T12:00+02:00
// All options may be left out. When it is ready it prints one line: {"port":N}.
import { parseArgs } from 'node:util';
import { startServer } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string' }, scenario: { type: 'string' }, client: { type: 'string' }, at: { type: 'string' } },
});

const { port } = await startServer({
  port: values.port === undefined ? undefined : Number(values.port),
  scenario: values.scenario,
  client: values.client,
  at: values.at === undefined ? undefined : Date.parse(values.at),
});
console.log(JSON.stringify({ port }));
