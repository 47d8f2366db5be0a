/*
 * Evaluates the script anew in each test: first with stubbed globals, to see the splash screen
 * hidden and one warning sent, then with its browser objects handed in, to see it return to the
 * app.
 */
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';

const script = readFileSync('public/assets/webview-too-old.js', 'utf8');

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
  new Function(script)();
  vi.unstubAllGlobals();
  expect(hide).toHaveBeenCalledWith('SplashScreen', 'hide', {});
  expect(sent.map((body) => JSON.parse(body) as unknown)).toMatchObject([{ lvl: 'warn', app: 'pellix-app' }]);
});

test('a web view that can run the app goes back to it', async () => {
  const replace = vi.fn();
  const window = { CSS: { supports: () => true }, onload: () => undefined };
  // Parameters of these names shadow the globals, so the redirect ends in `replace`; it must wait
  // for `onload`.
  new Function('window', 'CSS', 'location', script)(window, window.CSS, { replace });
  expect(replace).not.toHaveBeenCalled();
  window.onload();
  await vi.waitFor(() => expect(replace).toHaveBeenCalledExactlyOnceWith('./'));
});
