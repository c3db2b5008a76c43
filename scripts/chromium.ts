import type { SpawnOptions } from 'node:child_process';
import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';
import { run } from './tools.ts';

/** Debian's Chromium without its window, whose toolbars cost each test as much as the page does. */
const HEADLESS = 'chromium-headless-shell';
const NAMES = [HEADLESS, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const MAC_APPS = ['Chromium', 'Google Chrome'].map(name => `Applications/${name}.app/Contents/MacOS/${name}`);

function find(): string | undefined {
  const folders = [...(process.env['PATH'] ?? '').split(delimiter), '/usr/bin'];
  const candidates = [
    process.env['CHROME_PATH'],
    ...NAMES.flatMap(name => folders.map(folder => join(folder, name))),
    ...MAC_APPS.flatMap(app => [join('/', app), join(homedir(), app)]),
  ];
  return candidates.find(path => path && existsSync(path));
}

/** The browser of this machine. Without one, root installs Debian's, and a font as wide as those of people's devices. */
export async function findChromium(): Promise<string> {
  if (!find() && process.getuid?.() === 0) {
    console.log('Installing Chromium ...');
    const options: SpawnOptions = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
    await run('apt-get', ['update'], options);
    await run('apt-get', ['install', '--yes', '--no-install-recommends', HEADLESS, 'fonts-liberation'], options);
  }
  const path = find();
  if (!path) {
    throw new Error('No Chromium found. Install it, or name it in CHROME_PATH.');
  }
  return path;
}
