import { readFile } from 'node:fs/promises';
import { basename } from 'node:path';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { chromium } from '../tools/chromium';

const iconSet = new URL('../node_modules/ionicons/dist/svg/', import.meta.url);

export default defineConfig({
  plugins: [
    {
      name: 'icons', // the app's build copies them beside the elements
      configureServer(server) {
        server.middlewares.use('/dist/orvo/assets/icons', (request, response) => {
          readFile(new URL(basename(request.url ?? ''), iconSet)).then(
            (svg) => response.setHeader('content-type', 'image/svg+xml').end(svg),
            () => response.writeHead(404).end(),
          );
        });
      },
    },
  ],
  // found only in a test, they would load the page anew in the middle of others
  optimizeDeps: { include: ['axe-core', '@ionic/core/components/ion-alert.js', '@ionic/core/components/ion-modal.js'] },
  test: {
    // on a busy machine a window may lose the focus to another; what is broken fails each time
    retry: process.env['CI'] ? 2 : 0,
    include: ['src/**/*.spec.ts'],
    setupFiles: ['test/setup.ts'],
    isolate: false,
    expect: { poll: { timeout: 10_000 } }, // on a busy machine an animation can take seconds
    browser: {
      enabled: true,
      headless: true,
      screenshotFailures: false,
      connectTimeout: 300_000, // on a busy machine the browser can take more than a minute to answer
      provider: playwright({
        launchOptions: chromium,
        contextOptions: { locale: 'en-US', timezoneId: 'America/New_York' },
      }),
      instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
    },
  },
});
