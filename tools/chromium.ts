import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const onPath = (name: string): string | undefined =>
  (process.env['PATH'] ?? '')
    .split(delimiter)
    .map((dir) => join(dir, name))
    .find((file) => {
      try {
        accessSync(file, constants.X_OK);
        return true;
      } catch {
        return false;
      }
    });

/**
 * CHROMIUM_BIN wins, then the browser without windows, which needs a third less time than `chromium`. Playwright adds
 * --no-sandbox unless chromiumSandbox is true.
 */
export const chromium = {
  executablePath: process.env['CHROMIUM_BIN'] || onPath('chromium-headless-shell') || onPath('chromium'),
  chromiumSandbox: process.getuid?.() !== 0,
};
