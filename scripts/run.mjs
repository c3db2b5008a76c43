// Runs one of the npm commands: first installs what is missing, then goes on with the Node version that the project brings along.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
/**
 * This is a Node binary inside node_modules, so it is there only after an install. The script
 * itself runs on whatever Node the user has and uses nothing beyond the built-in modules.
 */
const node = join(root, 'node_modules/.bin/node');
const installed = join(root, 'node_modules/.package-lock.json');

function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options });
  if (error) {
    console.error(`"${command}" can't be started: ${error.message}`);
  }
  // The status is null when the program could not be started or a signal ended it; both count as
  // 1.
  if (status !== 0) {
    process.exit(status ?? 1);
  }
}

/**
 * npm writes this inner lock file when it installs, so a package-lock.json with a later time, for
 * example after a pull, means the packages are out of date.
 */
const isUpToDate =
  existsSync(node) && existsSync(installed) && statSync(installed).mtimeMs >= statSync(join(root, 'package-lock.json')).mtimeMs;
if (!isUpToDate) {
  const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
  console.error(`Installing the packages of version ${version} ...`);
  // Both outputs of npm go to stderr (2), so stdout carries nothing but what the command itself
  // prints.
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { stdio: ['ignore', 2, 2] });
}

const [command, ...args] = process.argv.slice(2);
// Programs that the scripts start by bare name, such as `ng` or `node`, are then found among the
// project's packages first.
process.env.PATH = `${join(root, 'node_modules/.bin')}:${process.env.PATH}`;
run(node, [join(root, 'scripts', `${command}.ts`), ...args]);
