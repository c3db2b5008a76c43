import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { build, type Plugin } from 'esbuild';
import { ROOT } from './tools.ts';

/** The pages with which people start. `src/connect-early.ts` fetches their files by these names. */
const FIRST_PAGES: Record<string, string> = {
  live: 'src/app/edge/live/live.ts',
  overview: 'src/app/index/overview/overview.ts',
  login: 'src/app/index/login/login.ts',
};

const MONITOR = 'src/app/edge/live/common/energy-monitor';

interface Output {
  readonly entryPoint?: string;
  readonly imports: readonly { readonly path: string; readonly kind: string }[];
}

/**
 * Most of a start on a phone is the preparing of code. So the browser prepares the first files while they arrive, those of the
 * first page come beside the main file and not after it, and `src/connect-early.ts` lets the main file run once the login is out.
 * That script and the styles stand in the page itself: it paints, in the chosen colours, as soon as it has come. Gives the script.
 */
export async function quickenStart(folder: string): Promise<string> {
  const { outputs } = JSON.parse(readFileSync(join(folder, 'browser-stats.json'), 'utf8')) as { outputs: Record<string, Output> };
  const fileOf = (source: string) => Object.keys(outputs).find(file => outputs[file].entryPoint === source)!;
  const withImports = (file: string, files = new Set<string>()): Set<string> => {
    if (!files.has(file)) {
      files.add(file);
      outputs[file].imports.filter(({ kind }) => kind !== 'dynamic-import').forEach(({ path }) => withImports(path, files));
    }
    return files;
  };

  const main = fileOf('src/main.ts');
  const pages = Object.entries(FIRST_PAGES).map(([name, source]) => {
    const files = withImports(fileOf(source));
    files.delete(main);
    return [name, [...files]] as const;
  });
  const popups = Object.keys(outputs)
    .filter(file => /\/live\/.*-popup\.ts$/.test(outputs[file].entryPoint ?? ''))
    .map(file => withImports(file));
  const ofLive = withImports(fileOf(FIRST_PAGES['live']));
  const shared = [...popups[0]].filter(file => !ofLive.has(file) && popups.every(files => files.has(file)));
  for (const file of new Set([main, ...pages.flatMap(([, files]) => files)])) {
    const path = join(folder, 'browser', file);
    writeFileSync(path, `//# allFunctionsCalledOnLoad\n${readFileSync(path, 'utf8')}`);
  }

  const index = join(folder, 'browser/index.html');
  let html = readFileSync(index, 'utf8');
  const takeOut = (tag: RegExp): string => {
    const [found, file] = tag.exec(html)!;
    html = html.replace(found, '');
    return file;
  };
  const takeIn = (tag: RegExp): string => {
    const path = join(folder, 'browser', takeOut(tag));
    const content = readFileSync(path, 'utf8').trim();
    rmSync(path);
    return content;
  };
  takeOut(/<script src="(main-.*?)".*?<\/script>/);
  const styles = takeIn(/<link rel="stylesheet" href="(.*?)">/);
  // Its names are its own, as they would be in a module.
  const early = `(()=>{"use strict";${takeIn(/<script src="(polyfills-.*?)".*?<\/script>/)}})()`;
  const start = { main, pages: Object.fromEntries(pages), monitor: await buildEarlyMonitor(folder), popups: shared };
  const head = [
    `<script type="application/json" id="start">${JSON.stringify(start)}</script>`,
    `<script>${early}</script>`,
    `<link rel="modulepreload" href="${main}">`,
    `<style>${styles}</style>`,
  ];
  writeFileSync(
    index,
    html.replace('</head>', () => `${head.join('')}</head>`),
  );
  return early;
}

/** A file of its own, which shares nothing with the client's: it must not wait for them. Gives its name. */
async function buildEarlyMonitor(folder: string): Promise<string> {
  const keys = ['sections.ts', 'monitor.ts'].flatMap(file =>
    Array.from(readFileSync(join(ROOT, MONITOR, file), 'utf8').matchAll(/'((?:General|Edge)\.[\w.]+)'/g), ([, key]) => key.split('.')),
  );
  const names = new Set(keys.flat());
  const shrunk: Plugin = {
    name: 'drawings and texts',
    setup({ onLoad }) {
      onLoad({ filter: /\.svg$/ }, ({ path }) => ({ contents: readFileSync(path, 'utf8'), loader: 'text' }));
      onLoad({ filter: /i18n.*\.json$/ }, ({ path }) => {
        const table = JSON.parse(readFileSync(path, 'utf8'), (name, value) => (!name || names.has(name) ? value : undefined));
        return { contents: JSON.stringify(table), loader: 'json' };
      });
    },
  };
  const { metafile } = await build({
    absWorkingDir: ROOT,
    entryPoints: { monitor: 'src/monitor-early.ts' },
    outdir: join(folder, 'browser'),
    entryNames: '[name]-[hash]',
    bundle: true,
    minify: true,
    format: 'esm',
    metafile: true,
    logLevel: 'error',
    plugins: [shrunk],
  });
  return basename(Object.keys(metafile.outputs)[0]);
}
