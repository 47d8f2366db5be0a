import '@angular/compiler';
import { getTestBed } from '@angular/core/testing';
import { BrowserTestingModule, platformBrowserTesting } from '@angular/platform-browser/testing';
import { afterAll, afterEach, vi } from 'vitest';

// With isolate: false a worker runs this file once for every spec file.
const once = globalThis as { orvoTestBed?: true };
if (!once.orvoTestBed) {
  once.orvoTestBed = true;
  getTestBed().initTestEnvironment(BrowserTestingModule, platformBrowserTesting());
}
afterEach(() => {
  getTestBed().resetTestingModule();
});
// An import that is cut off when its spec ends fails for all specs that share the worker.
afterAll(() => vi.dynamicImportSettled());
