import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideState } from '@ngrx/store';
import { Subject, firstValueFrom, of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ApiBaseUrlToken } from '../../core/session/session';
import { AppConfig } from '../../core/configuration/runtime-app-config.service';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { GATEWAY, authForTests, tenant } from '../auth.fixtures';
import { APP_IS_READY$, EMM_APP_CONFIG_SETTINGS_DETECTED$, PLATFORM_RESUME$ } from '../auth.tokens';
import { selectRealmClientId } from '../company-settings/comp-settings.selectors';
import { ClearTenant, LoadTenantByAccessCode, LoadTenantSuccess } from './tenant.actions';
import { Tenant } from './tenant.model';
import { CURRENT_TENANT_FEATURE, initialCurrentTenantState } from './tenant.reducer';
import {
  selectCurrentTenantState,
  selectHrsdApiGatewayUrl,
  selectIdentityUrl,
  selectIsAuthNOnly,
  selectLoggingUrl,
  selectWfmGatewayUrl,
} from './tenant.selectors';
import { TenantService } from './tenant.service';

const TMS = 'https://tms.example';

describe('the company of an access code', () => {
  let app: ReturnType<typeof authForTests>;
  let http: HttpTestingController;

  const start = (config: AppConfig = { tmsUrls: { default: TMS, byPrefix: { beta: `${TMS}/beta` } } }) => {
    app = authForTests(config);
    ({ http } = app);
    app.restore({});
  };
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  const enter = (companyAccessCode: string) =>
    app.store.dispatch(LoadTenantByAccessCode({ payload: { companyAccessCode } }));
  const lookups = () => http.match(({ url }) => url.includes('/v2/activation'));
  const state = () => app.store.selectSignal(selectCurrentTenantState)();

  it.each([
    ['ACME', `${TMS}/v2/activation`, 'ACME'],
    ['beta:ACME:more', `${TMS}/beta/v2/activation`, 'ACME'],
    ['other:ACME', `${TMS}/v2/activation`, 'ACME'],
    ['constructor:ACME', `${TMS}/v2/activation`, 'ACME'],
    [':ACME', `${TMS}/v2/activation`, 'ACME'],
    ['beta:', `${TMS}/beta/v2/activation`, ''],
    ['Café', `${TMS}/v2/activation`, 'Café'],
  ])('%s is looked up at %s as "%s"', (code, url, header) => {
    start();
    enter(code);
    expect(lookups().map(({ request }) => [request.url, request.headers.get('Activation-Code')])).toEqual([
      [url, header],
    ]);
  });

  it.each([
    ['ACME', 'https://tenants.orvo.example/v2/activation'],
    ['test:ACME', 'https://tenants.test.orvo.example/v2/activation'],
  ])('%s is looked up at %s where no configuration says otherwise', (code, url) => {
    start({});
    enter(code);
    expect(lookups()[0]?.request.url).toBe(url);
  });

  it('becomes the current one, with what a sign-in there needs on its way', () => {
    start();
    enter('beta:ACME');
    expect(state().loading).toBe(true);
    lookups()[0].flush(tenant());
    expect(state()).toMatchObject({ tenant: { id: 'tenant-1' }, accessCode: 'beta:ACME', loading: false, error: null });
    expect(app.flags.preLoginLoads).toBe(1);
    http.expectOne(`${GATEWAY}/api/v1/companies/master/settings/pre-login`);
  });

  it.each([
    [404, '', 1, 'INVALID'],
    [400, '', 4, 'INVALID'],
    [500, '', 4, 'OTHER'],
    [0, '', 4, 'OTHER'],
    [200, '<html>', 4, 'OTHER'],
    [200, { id: 'x', instances: 'none' }, 4, 'OTHER'],
  ])('answered with %i and %o takes %i lookups and is %s', (status, body, times, errorType) => {
    start();
    enter('ACME');
    let sent = 0;
    for (const wait of [0, 1_000, 2_000, 3_000, 60_000]) {
      vi.advanceTimersByTime(wait);
      for (const lookup of lookups()) {
        sent++;
        if (status) lookup.flush(body, { status, statusText: 'answer' });
        else lookup.error(new ProgressEvent('error'));
      }
    }
    expect([sent, state()]).toMatchObject([times, { loading: false, error: { companyAccessCode: 'ACME', errorType } }]);
  });

  it('can’t be sent with characters that no header holds: it is unknown, without a request', () => {
    start();
    for (const code of ['会社', 'AC\nME']) {
      enter(code);
      expect(state()).toMatchObject({ loading: false, error: { errorType: 'INVALID' } });
    }
    expect(lookups()).toEqual([]);
  });

  it('is a built-in one for "authN", however it is written', () => {
    start({ builtInTenant: { ...tenant({ id: 'own' }) } });
    enter('AuthN:x');
    expect([state().tenant?.id, lookups()]).toEqual(['own', []]);
  });

  it.each([
    ['ACME', true],
    ['prod:ACME', true],
    ['PROD:ACME', false],
    ['beta:ACME', false],
  ])('%s is a production code: %s', (code, isProduction) => {
    start();
    expect(TestBed.inject(TenantService).isProductionTenant(code)).toBe(isProduction);
  });

  it.each([
    ['is looked up', null, ['ACME']],
    ['leaves a company that is known already', tenant(), []],
  ])('that a managed device brings along %s', (_, known, codes) => {
    const managed = new Subject<Record<string, unknown>>();
    ({ http } = app = authForTests({ tmsUrls: { default: TMS } }, [
      provideState(featureFlagsFeature),
      { provide: APP_IS_READY$, useValue: of(true) },
      { provide: EMM_APP_CONFIG_SETTINGS_DETECTED$, useValue: managed },
    ]));
    app.restore({ currentTenant: { tenant: known } });
    managed.next({ other: 1 });
    managed.next({ companyAccessCode: 'ACME' });
    expect(lookups().map(({ request }) => request.headers.get('Activation-Code'))).toEqual(codes);
  });

  it.each([
    ['has moved', { alias: 'moved' }, 25, 'moved'],
    ['has become another', { id: 'tenant-2', alias: 'moved' }, 25, 'acme'],
    ['was looked up today', null, 23, 'acme'],
  ])('is looked up again a day later: one that %s', (_, changes, hours, alias) => {
    const resume = new Subject<void>();
    ({ http } = app = authForTests({ tmsUrls: { default: TMS } }, [{ provide: PLATFORM_RESUME$, useValue: resume }]));
    app.restore({ currentTenant: { tenant: tenant({ alias: 'acme' }), accessCode: 'ACME', loadedOn: Date.now() } });
    vi.advanceTimersByTime(hours * 3_600_000);
    resume.next();
    const sent = lookups();
    expect(sent).toHaveLength(changes ? 1 : 0);
    sent[0]?.flush(tenant(changes ?? {}));
    expect(state().tenant?.alias).toBe(alias);
  });

  it('is forgotten with all that was known of it', async () => {
    start();
    app.store.dispatch(LoadTenantSuccess({ payload: { tmsTenant: tenant(), companyAccessCode: 'A', timestamp: 1 } }));
    expect(await firstValueFrom(TestBed.inject(ApiBaseUrlToken))).toBe(GATEWAY);
    app.store.dispatch(ClearTenant());
    expect(state()).toEqual({ ...initialCurrentTenantState, restored: true });
    expect(await firstValueFrom(TestBed.inject(ApiBaseUrlToken))).toBe('');
  });

  it.each([
    ['a tenant', tenant(), 'tenant-1'],
    ['one with a service that has no address', tenant({}, { serviceCode: 'entitlements', url: null }), 'tenant-1'],
    ['damaged instances', { ...tenant(), instances: [null] }, undefined],
    ['a text', 'tenant', undefined],
  ])('is read from storage as %s', (_, stored, id) => {
    start();
    app.restore({ currentTenant: { tenant: stored, accessCode: 'ACME', loadedOn: 1 } });
    expect([state().tenant?.id, state().accessCode]).toEqual([id, id ? 'ACME' : null]);
  });

  it('keeps its stored settings while the gateway can’t be asked', () => {
    start();
    const values = { mobileAppEnabled: true, realmClientId: 'own-client' };
    app.restore({ currentTenant: { tenant: tenant() }, compSettings: { tenantId: 'tenant-1', values, loadedOn: 1 } });
    http.expectOne(({ url }) => url.endsWith('pre-login')).error(new ProgressEvent('error'));
    expect(app.store.selectSignal(selectRealmClientId)()).toBe('own-client');
  });
});

describe('the services of a tenant', () => {
  const at = (serviceCode: string) => ({ serviceCode, url: `https://${serviceCode}.example/` });
  const stateOf = (current: Tenant | null) => ({
    [CURRENT_TENANT_FEATURE]: { ...initialCurrentTenantState, tenant: current },
  });
  const withAll = stateOf(
    tenant({}, at('oppauthnint'), at('time.wfm.root'), at('hrsd.api.gateway.root'), at('Mobile.Logging')),
  );

  it.each([
    ['its identity service', selectIdentityUrl, 'https://oppauthnint.example', 'https://identity.example'],
    ['its time gateway', selectWfmGatewayUrl, 'https://time.wfm.root.example', GATEWAY],
    ['its HR-help gateway', selectHrsdApiGatewayUrl, 'https://hrsd.api.gateway.root.example', GATEWAY],
    ['its logger', selectLoggingUrl({ url: 'fall-back' }), 'https://Mobile.Logging.example', 'fall-back'],
  ])('%s is its own, or the one that takes its place', (_, select, own, otherwise) => {
    expect([select(withAll), select(stateOf(tenant()))]).toEqual([own, otherwise]);
  });

  it.each([
    [['authN'], true],
    [['authn'], false],
    [['authN', 'openid'], false],
    [undefined, false],
  ])('with the sign-in types %o it is authN-only: %s', (supportedAuthTypes, isAuthNOnly) => {
    expect(selectIsAuthNOnly(stateOf(tenant({ supportedAuthTypes })))).toBe(isAuthNOnly);
  });
});
