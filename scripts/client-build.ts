import { readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { extname, join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Settings } from '../src/environments/settings.ts';
import { findFaults, readSettings } from './deployment.ts';
import { quickenStart } from './first-pages.ts';
import { headersFor, writeHeaders } from './headers.ts';
import { ROOT, run } from './tools.ts';

const LICENCES = '3rdpartylicenses.txt';

export interface ClientBuild {
  /** 'tirvane' (the maker's), 'lumbrel' (the partner's) or 'ardenix' (the open one). */
  edition: string;
  /** Who the client talks to: 'backend', or 'edge' for the client that an Edge serves about itself. */
  peer: string;
  /** File with the deployment's own values, see `src/environments/settings.ts`. */
  settings?: string;
  /** Folder for the result; the files to serve are in its subfolder `browser`. */
  output: string;
  /** Without the compressed files. */
  isQuick?: boolean;
}

/** What the browser tests run against, by the name with which a test asks for its `client`. Each is built into `dist/test/<name>`. */
export const TEST_BUILDS = {
  backend: (isQuick = false) => buildForTests('tirvane', 'backend', isQuick),
  edge: (isQuick = false) => buildForTests('lumbrel', 'edge', isQuick),
  // The only one with the gallery of forms.
  development: () => run('ng', ['build', '--configuration', 'development', '--output-path', 'dist/test/development']),
};

function buildForTests(edition: string, peer: string, isQuick: boolean): Promise<boolean> {
  return buildClient({ edition, peer, settings: 'tests/settings.json', output: `dist/test/${peer}`, isQuick });
}

/** Builds the client as it is deployed, with compressed files beside the plain ones. */
export async function buildClient({ edition, peer, settings, output, isQuick }: ClientBuild): Promise<boolean> {
  const configuration = [edition, peer].filter(name => name !== 'tirvane').join('-');
  let values: Partial<Settings> = {};
  try {
    values = settings ? readSettings(settings) : {};
  } catch (failure) {
    console.error(`The settings "${settings}" can't be read: ${(failure as Error).message}`);
    return false;
  }
  const faults = findFaults(edition, peer, values);
  if (faults.length > 0) {
    console.error(faults.join('\n'));
    return false;
  }
  const define = ['--define', `AX_SETTINGS=${JSON.stringify(values)}`];
  const isBuilt = await run('ng', ['build', '--configuration', configuration, '--output-path', output, '--stats-json', ...define]);
  if (!isBuilt) {
    return false;
  }
  const folder = resolve(ROOT, output);
  const ownScript = await quickenStart(folder);
  // The licences of the packages inside ask to go wherever the client goes.
  renameSync(join(folder, LICENCES), join(folder, 'browser', LICENCES));
  if (!isQuick) {
    await compress(join(folder, 'browser'));
  }
  // Last of all: a build that was broken off has none, and is no release.
  writeHeaders(folder, headersFor(values, peer, ownScript));
  return true;
}

async function compress(folder: string): Promise<void> {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(name =>
    ['.js', '.css', '.html', '.svg', '.webmanifest'].includes(extname(name)),
  );
  await Promise.all(
    files.map(async name => {
      const file = join(folder, name);
      const content = readFileSync(file);
      writeFileSync(`${file}.gz`, await promisify(gzip)(content, { level: 9 }));
      writeFileSync(
        `${file}.br`,
        await promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_SIZE_HINT]: content.length } }),
      );
    }),
  );
}
