import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: { include: ['src/**/*.test.ts', 'simulator/**/*.test.ts'], environment: 'node' },
});
