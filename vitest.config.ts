import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { defineConfig } from 'vitest/config';
import { importsOf } from './tools/source-imports';

/** What asks for the zone or the clock of the device. */
const READS_DEVICE_ZONE = /\b(?:dayAt|clockTimeAt|instantAt|today|toOffsetText|deviceZone|new Date)\(/;

/**
 * What reckons with days and hours has to hold on both sides of Greenwich, and where summer is in January: specs that do
 * so themselves, or whose subjects do. What is only loaded has no zone.
 */
const specsOfDays = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map((name) => join('src', name))
  .filter((file) => /^src\/app\/(?:core\/dates|time)\/.*(?<!\.page|-loads)\.spec\.ts$/.test(file))
  .filter((spec) =>
    [spec, ...importsOf(spec).map(({ file }) => file)].some((file) =>
      READS_DEVICE_ZONE.test(readFileSync(file, 'utf8')),
    ),
  );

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
      specsIn('Asia/Kolkata', specsOfDays),
      specsIn('Australia/Sydney', specsOfDays),
    ],
  },
});
