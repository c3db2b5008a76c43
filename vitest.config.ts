import { defineConfig } from 'vitest/config';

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
  test: { testTimeout: 30_000, include: ['src/**/*.test.ts', 'simulator/**/*.test.ts', 'scripts/**/*.test.ts'], environment: 'node' },
});
