// Runs some of the browser tests, without the checks before them: `npm run road -- live -g "grid"`. Builds only what is out of date.
import { existsSync, globSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { findChromium } from './chromium.ts';
import { TEST_BUILDS } from './client-build.ts';
import { ROOT, run } from './tools.ts';

const args = process.argv.slice(2);
const changedAt = (file: string) => (existsSync(join(ROOT, file)) ? statSync(join(ROOT, file)).mtimeMs : 0);
const lastChange = Math.max(...globSync(['src/**', 'scripts/*', 'tests/settings.json'], { cwd: ROOT }).map(changedAt));

// What follows an option may be its value. All else names tests by their files: Playwright would also look in the folders of the clone.
const isName = (arg: string, index: number) => !arg.startsWith('-') && !args[index - 1]?.startsWith('-');
const filters = args.map((arg, index) => (isName(arg, index) ? arg.replace(/^[^:]+/, '($&)[^/]*$') : arg));
const names = filters.filter(isName).map(filter => new RegExp(filter.split(':')[0]));
const all = globSync('tests/*.spec.ts', { cwd: ROOT });
const named = all.filter(file => names.some(name => name.test(file)));
const sources = (named.length > 0 ? named : all).map(file => readFileSync(join(ROOT, file), 'utf8'));
const isNeeded = (client: string) => client === 'backend' || sources.some(source => source.includes(`client: '${client}'`));

for (const [client, build] of Object.entries(TEST_BUILDS)) {
  if (isNeeded(client) && changedAt(`dist/test/${client}/browser/index.html`) < lastChange && !(await build(true))) {
    process.exit(1);
  }
}
const env = { ...process.env, CHROME_PATH: await findChromium() };
process.exitCode = (await run('playwright', ['test', '--reporter=list', '--workers=2', ...filters], { env })) ? 0 : 1;
