import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppSetWebViewVersion } from '../../../core/app-state';
import { LoggerService } from '../../../core/logging/logger.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { Keyboard, WebViewChecker, WebViewPackageInfo } from '../../../platform';
import { FirstPage } from '../first-page.service';
import { WebViewChecks } from './web-view-checks.service';

const CHROME = 'com.android.chrome';
const SYSTEM = 'com.google.android.webview';

const checker = {
  isAvailable: () => true,
  getCurrentWebViewPackageInfo: vi.fn<() => Promise<WebViewPackageInfo>>(),
  getAndroidWebViewPackageInfo: vi.fn<() => Promise<WebViewPackageInfo>>(),
};
const create = vi.fn((_options: unknown) => Promise.resolve({ present: () => Promise.resolve() }));
const dispatch = vi.fn();
const logger = { warn: vi.fn(), error: vi.fn() };
const didHide = new Subject<void>();
let checks: WebViewChecks;

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: WebViewChecker, useValue: checker },
      { provide: ModalController, useValue: { create } },
      { provide: FirstPage, useValue: { stands: Promise.resolve() } },
      { provide: Keyboard, useValue: { didHide } },
      { provide: Store, useValue: { dispatch } },
      { provide: LoggerService, useValue: logger },
    ],
  });
  checks = TestBed.inject(WebViewChecks);
});
afterEach(() => void vi.unstubAllGlobals());

test.each<[os: number, current: [string, string], system: string, decides: string, asks: boolean]>([
  [9, [CHROME, '48.0.1'], '90.0', CHROME, true],
  [9, [CHROME, '49.0.1'], '40.0', CHROME, false],
  [8, ['org.other.browser', '90.0'], '48.2', SYSTEM, true],
  [6, [CHROME, '90.0'], '48.2', SYSTEM, true],
  [9, [CHROME, '48'], '90.0', CHROME, false],
])('on Android %i with %o and system web view %s, %s decides: asks for an update: %o', async (os, ...rest) => {
  const [[packageName, versionName], system, decides, asks] = rest;
  checker.getCurrentWebViewPackageInfo.mockResolvedValue({ packageName, versionName });
  checker.getAndroidWebViewPackageInfo.mockResolvedValue({ packageName: SYSTEM, versionName: system });
  await checks.checkWebViewCompatibility(os);
  const payload = expect.objectContaining({ packageName: decides }) as WebViewPackageInfo;
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(AppSetWebViewVersion({ payload }));
  expect(create).toHaveBeenCalledTimes(asks ? 1 : 0);
});

test('a version that can’t be read is logged, and asks for nothing', async () => {
  checker.getCurrentWebViewPackageInfo.mockRejectedValue(new Error('no answer'));
  await checks.checkWebViewCompatibility(9);
  expect(logger.error).toHaveBeenCalledOnce();
  expect(create).not.toHaveBeenCalled();
});

test.each([
  ['75.0', ''],
  ['76.0', '100%'],
])('Chrome %s leaves the page "%s" high behind the keyboard', async (versionName, height) => {
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => draw());
  document.body.innerHTML = '<div><main><ion-app></ion-app></main></div>';
  checker.getCurrentWebViewPackageInfo.mockResolvedValue({ packageName: CHROME, versionName });
  await checks.resolveWebViewKeyboardIssues();
  didHide.next();
  expect(document.querySelector('div')!.style.height).toBe(height);
  document.body.innerHTML = '';
});
