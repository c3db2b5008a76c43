import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The pages with which people start. `src/connect-early.ts` fetches their files by these names. */
const FIRST_PAGES: Record<string, string> = {
  live: 'src/app/edge/live/live.ts',
  overview: 'src/app/index/overview/overview.ts',
  login: 'src/app/index/login/login.ts',
};

interface Output {
  readonly entryPoint?: string;
  readonly imports: readonly { readonly path: string; readonly kind: string }[];
}

/**
 * Most of a start on a phone is the preparing of code. So the browser prepares the first files while they arrive, those of the
 * first page come beside the main file and not after it, and `src/connect-early.ts` lets the main file run once the login is out.
 */
export function quickenStart(folder: string): void {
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
  for (const file of new Set([main, ...pages.flatMap(([, files]) => files)])) {
    const path = join(folder, 'browser', file);
    writeFileSync(path, `//# allFunctionsCalledOnLoad\n${readFileSync(path, 'utf8')}`);
  }

  const index = join(folder, 'browser/index.html');
  const html = readFileSync(index, 'utf8');
  const data = JSON.stringify({ main, pages: Object.fromEntries(pages) });
  const [early] = /<script src="polyfills.*?<\/script>/.exec(html)!;
  const head = [
    `<link rel="modulepreload" href="${main}">`,
    `<script type="application/json" id="start">${data}</script>`,
    // It sets the colours. Nothing is painted before, so that whoever has chosen dark ones sees no white page first.
    early.replace('src', 'blocking="render" src'),
  ];
  writeFileSync(
    index,
    html
      .replace(early, '')
      .replace(`<script src="${main}" type="module"></script>`, '')
      .replace('</head>', `${head.join('')}</head>`),
  );
}
