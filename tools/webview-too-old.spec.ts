import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';

test('the page for old web views takes the splash screen away, and tells how many there are', () => {
  const sent: string[] = [];
  const hide = vi.fn();
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      open = vi.fn();
      send = (body: string) => sent.push(body);
    },
  );
  vi.stubGlobal('Capacitor', { nativePromise: hide });
  new Function(readFileSync('public/assets/webview-too-old.js', 'utf8'))();
  vi.unstubAllGlobals();
  expect(hide).toHaveBeenCalledWith('SplashScreen', 'hide', {});
  expect(sent.map((body) => JSON.parse(body) as unknown)).toMatchObject([{ lvl: 'warn', app: 'pellix-app' }]);
});
