import { defineConfig } from 'vitest/config';

export default defineConfig({
  esbuild: { target: 'es2022' },
  test: {
    environment: 'jsdom',
    isolate: false,
    include: ['src/**/*.spec.ts', 'stand-in/**/*.spec.ts', 'tools/**/*.spec.ts'],
    exclude: ['src/**/*.page.spec.ts', 'node_modules/**'],
    setupFiles: ['src/test-setup.ts'],
    env: { TZ: 'America/New_York', LANG: 'en_US.UTF-8' },
  },
});
