import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { APP_CONFIG_PATH, RuntimeAppConfigService } from './runtime-app-config.service';

function setUp() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), { provide: APP_CONFIG_PATH, useValue: 'config.json' }],
  });
  const service = TestBed.inject(RuntimeAppConfigService);
  const answers: unknown[] = [];
  service.get('analyticsUrl').subscribe((value) => answers.push(value));
  service.loadConfig();
  return { answers, service, request: TestBed.inject(HttpTestingController).expectOne('config.json') };
}

describe('run-time configuration', () => {
  afterEach(() => void vi.useRealTimers());

  it('answers once what was asked before the file came', () => {
    const { answers, service, request } = setUp();
    const loaded: boolean[] = [];
    service.loaded.subscribe((value) => loaded.push(value));
    expect(answers).toEqual([]);

    request.flush({ analyticsUrl: 'http://analytics', loggingDefaultUrl: null });

    expect(answers).toEqual(['http://analytics']);
    expect(loaded).toEqual([false, true]);
    service.get('loggingDefaultUrl').subscribe((value) => answers.push(value));
    service.get('crashReportUrl').subscribe((value) => answers.push(value));
    expect(answers).toEqual(['http://analytics', null, null]);
  });

  it.each([
    ['missing', (request: ReturnType<typeof setUp>['request']) => request.flush('', { status: 404, statusText: '' })],
    ['no record', (request: ReturnType<typeof setUp>['request']) => request.flush(['analyticsUrl'])],
  ])('counts a file that is %s as an empty one', (_, answer) => {
    const { answers, request } = setUp();
    answer(request);
    expect(answers).toEqual([null]);
  });

  it('stops waiting for a file that does not come, and takes it when it comes later', () => {
    vi.useFakeTimers();
    const { answers, service } = setUp();
    vi.advanceTimersByTime(10_000);
    expect(answers).toEqual([null]);
    TestBed.inject(HttpTestingController).expectOne('config.json?try=2').flush({ analyticsUrl: 'http://analytics' });
    service.get('analyticsUrl').subscribe((value) => answers.push(value));
    expect(answers).toEqual([null, 'http://analytics']);
  });
});
