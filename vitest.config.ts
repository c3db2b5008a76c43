import { defineConfig } from 'vitest/config';

export default defineConfig({
  // Drawings are texts, as in the build.
  resolve: { alias: [{ find: /^ionicons-svg\/(.*)/, replacement: `${import.meta.dirname}/node_modules/ionicons/dist/svg/$1?raw` }] },
  test: { include: ['src/**/*.test.ts', 'simulator/**/*.test.ts'], environment: 'node' },
});
