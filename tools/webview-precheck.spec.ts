/*
 * Runs the precheck script once, then fires `deviceready` for each version and checks the page,
 * the native calls and the log. The stubs push into `calls` and `reports`, which outlast a test
 * and so are emptied before each one. A case has to set `versionName` before the event, because
 * the stubbed `exec` answers with it on the spot.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

type Answered = ((info: unknown) => void) | null;

let versionName: string | undefined;
const calls: string[] = [];
const reports: unknown[] = [];

// the page runs it once

new Function(readFileSync('public/assets/webview-precheck.js', 'utf8'))();

beforeEach(() => {
  calls.length = reports.length = 0;
  class Request {
    open = vi.fn();
    send = (body: string) => reports.push(JSON.parse(body));
  }
  vi.stubGlobal('XMLHttpRequest', Request);
  vi.stubGlobal('cordova', {
    exec: (ok: Answered, _failed: unknown, _service: string, action: string) => {
      calls.push(action);
      ok?.({ versionName });
    },
  });
  document.body.innerHTML = '<app-root></app-root>';
});
afterEach(() => {
  vi.unstubAllGlobals();
  document.body.innerHTML = '';
});

test.each([
  ['43.0.2357.65', true],
  ['44.0', false],
  ['beta.1', false],
  [undefined, false],
])('before the app starts, web view %s gets the update screen: %o', (version, isOld) => {
  versionName = version;
  document.dispatchEvent(new Event('deviceready'));
  expect(document.querySelector('app-root') === null).toBe(isOld);
  // Where no button was put up, `?.` skips the click, and the version query stays the sole native
  // call.
  document.querySelector<HTMLElement>('#update-btn')?.click();
  expect(calls).toEqual(['getCurrentWebViewPackageInfo', ...(isOld ? ['openGooglePlayPage'] : [])]);
  const warning = { msg: 'webview-precheck: WebView Version is less than 44!', lvl: 'warn', app: 'pellix-app' };
  expect(reports).toMatchObject(isOld ? [warning] : []);
});
