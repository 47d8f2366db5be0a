import { defineConfig } from 'vitest/config';

/** What reckons with days and hours has to hold on both sides of Greenwich, and where summer is in January. */
const TIME_SPECS = ['src/app/core/dates/**/*.spec.ts', 'src/app/time/**/*.spec.ts'];

const specsIn = (TZ: string, include: string[]) => ({
  extends: true as const,
  test: { name: TZ, include, env: { TZ } },
});

export default defineConfig({
  esbuild: { target: 'es2022' },
  test: {
    environment: 'jsdom',
    isolate: false,
    exclude: ['src/**/*.page.spec.ts', 'node_modules/**'],
    setupFiles: ['src/test-setup.ts'],
    env: { LANG: 'en_US.UTF-8' },
    projects: [
      specsIn('America/New_York', ['src/**/*.spec.ts', 'stand-in/**/*.spec.ts', 'tools/**/*.spec.ts']),
      specsIn('Asia/Kolkata', TIME_SPECS),
      specsIn('Australia/Sydney', TIME_SPECS),
    ],
  },
});
