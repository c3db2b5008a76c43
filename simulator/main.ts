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
