import { globSync, readFileSync } from 'node:fs';
import { defineConfig } from 'vitest/config';

const ALL = ['src/**/*.test.ts', 'simulator/**/*.test.ts', 'scripts/**/*.test.ts'];
// Most of a run is the loading of modules. So the tests share them, except where one puts something else in the place of a module or a global.
const WITH_STAND_INS = globSync(ALL).filter(file => /\bvi\.(mock|resetModules|stubGlobal|stubEnv)\b/.test(readFileSync(file, 'utf8')));

export default defineConfig({
  resolve: {
    alias: [
      // Drawings are texts, as in the build.
      { find: /^ionicons-svg\/(.*)/, replacement: `${import.meta.dirname}/node_modules/ionicons/dist/svg/$1?raw` },
      { find: /^@(assets|environments)\//, replacement: `${import.meta.dirname}/src/$1/` },
      { find: /^@shared\//, replacement: `${import.meta.dirname}/src/app/shared/` },
    ],
  },
  // Long enough for a machine that is busy with other things as well.
  test: {
    testTimeout: 30_000,
    hookTimeout: 30_000,
    restoreMocks: true,
    projects: [
      { extends: true, test: { name: 'alone', include: WITH_STAND_INS } },
      { extends: true, test: { name: 'together', include: ALL, exclude: WITH_STAND_INS, isolate: false } },
    ],
  },
});
