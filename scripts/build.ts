import { parseArgs } from 'node:util';
import { buildClient } from './client-build.ts';

const { values } = parseArgs({
  options: {
    edition: { type: 'string', default: 'tirvane' },
    peer: { type: 'string', default: 'backend' },
    settings: { type: 'string' },
    output: { type: 'string', default: 'dist/client' },
  },
});
process.exitCode = (await buildClient(values)) ? 0 : 1;
