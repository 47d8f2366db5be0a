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

/** CHROMIUM_BIN wins, then `chromium` on the PATH. Playwright adds --no-sandbox unless chromiumSandbox is true. */
export const chromium = {
  executablePath: process.env['CHROMIUM_BIN'] || onPath('chromium'),
  chromiumSandbox: process.getuid?.() !== 0,
};
