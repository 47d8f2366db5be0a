import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { provideBrowserPlatform } from '../../platform/browser/provide-browser-platform';
import { rootReducers } from '../app-state';
import { environment } from '../configuration/environment';
import { LoggingUrlToken, TenantIdToken } from '../session/session';
import { LogRecord } from './log-record';
import { provideRemoteLogger } from './log-writer';
import { LoggerService } from './logger.service';

const TOKEN = 'eyJhbGciOiJSUzI1NiJ9.eyJzdWIiOiJqYW5lIn0.c2lnbmF0dXJl';

describe('remote logger', () => {
  const post = vi.fn<typeof fetch>();
  let logger: LoggerService;
  const records = () => post.mock.calls.map(([, init]) => JSON.parse(init?.body as string) as LogRecord);

  beforeEach(() => {
    post.mockReset().mockRejectedValue(new TypeError('offline'));
    vi.stubGlobal('fetch', post);
    TestBed.configureTestingModule({
      providers: [
        provideStore(rootReducers),
        provideBrowserPlatform(),
        provideRemoteLogger(),
        { provide: LoggingUrlToken, useValue: of('https://log.acme.example/') },
        { provide: TenantIdToken, useValue: of('acme') },
      ],
    });
    logger = TestBed.inject(LoggerService);
  });
  afterEach(() => void vi.unstubAllGlobals());

  it('posts a complete record to the logger of the tenant, and nothing below its level', async () => {
    logger.debug('left out');
    logger.info('PayService: Retrying request.', { context: { baseUrl: 'https://gateway' } });
    await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());

    expect(post.mock.calls[0][0]).toBe('https://log.acme.example/bulk/');
    expect(records()[0]).toEqual({
      msg: 'PayService: Retrying request.',
      supportCode: expect.stringMatching(/^[a-z2-9]{8}$/),
      correlationId: null,
      build: null,
      tenantId: 'acme',
      device: { model: null, platform: null, version: null, manufacturer: null, ua: navigator.userAgent },
      version: environment.version,
      app: 'orvo-halvo-varlen',
      type: 'msg',
      log_context: { baseUrl: 'https://gateway' },
      lvl: 'info',
      timestamp: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/),
    });
  });

  it('keeps tokens, codes and verifiers out of messages, contexts and errors', async () => {
    const error = new HttpErrorResponse({
      status: 400,
      url: 'https://identity/token?code=s3cret&client_id=app',
      error: { refresh_token: 's3cret', detail: `The token ${TOKEN} has expired.` },
    });
    logger.error(`Refused ${TOKEN}`, { error, context: { codeVerifier: 's3cret', tokens: { idToken: TOKEN } } });
    await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());

    const text = JSON.stringify(records()[0]);
    expect(text).not.toContain('s3cret');
    expect(text).not.toContain('eyJ');
    expect(text).toContain('client_id=app');
  });

  it('keeps to itself what a peer sent that could not be read', async () => {
    const answer = { error: new SyntaxError('Unexpected end'), text: '{"netPay": 2429.65' };
    const error = new HttpErrorResponse({ status: 200, url: 'https://gateway/pay', error: answer });
    logger.warn('PayService.get() failed.', { error });
    await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());
    expect(records()[0].log_context['error']).toContain('https://gateway/pay');
    expect(JSON.stringify(records()[0])).not.toContain('2429.65');
  });

  it('takes an error in the place of the options, and any value as context', async () => {
    const circular: Record<string, unknown> = {};
    circular['self'] = circular;
    logger.warn('Broken', new RangeError('Too far'));
    logger.warn('Circular', { context: circular });
    await vi.waitFor(() => expect(post).toHaveBeenCalledTimes(2));

    expect(records()[0].log_context).toMatchObject({ error: '{}', message: 'Too far' });
    expect(records()[1].msg).toBe('Circular');
  });
});
