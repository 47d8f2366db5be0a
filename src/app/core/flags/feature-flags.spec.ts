import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { BehaviorSubject, Subject, firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ENVIRONMENT, environment } from '../configuration/environment';
import { ApiBaseUrlToken, AuthDataService } from '../session/session';
import { FeatureFlagsService } from './feature-flags.service';
import { featureFlagsFeature } from './feature-flags.state';
import { provideFeatureFlags } from './feature-flags.providers';

const GATEWAY = 'https://gateway.example';
const FLAGS = `${GATEWAY}/api/v1/featureflags`;
const PERSON = '100245|C1';
const on = (...keys: string[]) => keys.map((key) => ({ key, active: true }));

describe('feature flags', () => {
  const logout$ = new Subject<void>();
  const gatewayUrl$ = new BehaviorSubject(GATEWAY);
  let http: HttpTestingController;
  let flags: FeatureFlagsService;

  function start(forced: Partial<typeof environment> = {}): void {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(),
        provideEffects(),
        provideFeatureFlags(),
        { provide: AuthDataService, useValue: { onLogout: () => logout$, onLogoutOrTenantCleared: () => logout$ } },
        { provide: ApiBaseUrlToken, useValue: gatewayUrl$ },
        { provide: ENVIRONMENT, useValue: { ...environment, ...forced } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    flags = TestBed.inject(FeatureFlagsService);
  }
  const isOn = (ids: string | string[]) => firstValueFrom(flags.isOn(ids));
  const answerPreLogin = (...keys: string[]) => http.expectOne(`${FLAGS}/pre-login`).flush(on(...keys));
  const qualifiedRequests = () => http.match((request) => request.params.has('qualifiedForEeid'));
  /** Whether the user may do it to that person; undefined while nobody knows. */
  function may(flag: string): boolean | undefined {
    let answer: boolean | undefined;
    flags
      .isOnForEmployee(flag, PERSON)
      .subscribe((value) => (answer = value))
      .unsubscribe();
    return answer;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    gatewayUrl$.next(GATEWAY);
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it('lets the build win over the server and drops flags it does not know', async () => {
    start({
      enabledFeatureFlags: ['DEV_MODE', 'HIDDEN_FEATURES'],
      disabledFeatureFlags: ['CORE_TEAM_VIEW', 'HIDDEN_FEATURES'],
    });
    flags.loadPostLoginFeatureFlags().subscribe();
    http
      .expectOne(FLAGS)
      .flush([
        { key: 'DEV_MODE', active: false },
        ...on('CORE_TEAM_VIEW', 'HIDDEN_FEATURES', 'FUTURE_DATING', 'UNHEARD_OF'),
        { key: 'FUTURE_DATING', active: false },
      ]);
    const ids = ['CORE_TEAM_VIEW', 'DEV_MODE', 'FUTURE_DATING', 'HIDDEN_FEATURES', 'UNHEARD_OF'];
    expect(await firstValueFrom(flags.getEnabledFlags(ids))).toEqual(['DEV_MODE', 'FUTURE_DATING']);
    expect(await isOn([])).toBe(true);
    expect(await firstValueFrom(flags.hasAny([]))).toBe(false);
  });

  it('keeps the user’s flags when a pre-login answer comes late', async () => {
    start();
    flags.loadPreLoginFeatureFlags();
    flags.loadPostLoginFeatureFlags().subscribe();
    http.expectOne(FLAGS).flush(on('CORE_TEAM_VIEW'));
    answerPreLogin('DEV_MODE');
    expect([await isOn('CORE_TEAM_VIEW'), await isOn('DEV_MODE')]).toEqual([true, false]);
    expect(await firstValueFrom(flags.getFeatureFlagPreloginLoaded())).toBe(true);
  });

  it('reports a pre-login load without a gateway as failed, and a new load clears that error', async () => {
    start();
    gatewayUrl$.next('');
    flags.loadPreLoginFeatureFlags();
    expect(await firstValueFrom(flags.getFeatureFlagPreloginError())).toBeTruthy();
    gatewayUrl$.next(GATEWAY);
    flags.loadPreLoginFeatureFlags();
    expect(await firstValueFrom(flags.getFeatureFlagPreloginError())).toBeNull();
    answerPreLogin();
  });

  it('fails the post-login load after the last repetition and stops loading', async () => {
    start();
    const failed = vi.fn();
    flags.loadPostLoginFeatureFlags().subscribe({ error: failed });
    for (const wait of [0, 1_000, 2_000, 3_000]) {
      vi.advanceTimersByTime(wait);
      expect(failed).not.toHaveBeenCalled();
      http.expectOne(FLAGS).flush(null, { status: 503, statusText: 'Busy' });
    }
    expect(failed).toHaveBeenCalledOnce();
    expect(await firstValueFrom(flags.getFeatureFlagsIsLoading())).toBe(false);
  });

  it('asks for the flags of one employee once, each id encoded, and answers what nobody granted with off', () => {
    start();
    const ids = ['CORE_TEAM_TERMINATION_VIEW', 'CORE_TEAM_LICENSE_VIEW'];
    expect(may(ids[0])).toBeUndefined();
    flags.loadEmployeeFeatureFlags(PERSON, ids);
    const [request] = qualifiedRequests();
    expect(request.request.urlWithParams).toBe(`${FLAGS}?qualifiedForEeid=100245&qualifiedForCoid=C1`);
    expect(request.request.headers.get('X-Feature-Flags')).toBe(ids.join(','));
    expect(may(ids[0])).toBeUndefined();
    flags.loadEmployeeFeatureFlags(PERSON, ids);
    expect(qualifiedRequests()).toEqual([]);
    request.flush(on(ids[0]));
    expect(ids.map(may)).toEqual([true, false]);

    flags.loadEmployeeFeatureFlags(PERSON, ids);
    for (const id of ['100245', '|C1']) flags.loadEmployeeFeatureFlags(id, ids);
    flags.loadEmployeeFeatureFlags(PERSON, []);
    expect(qualifiedRequests()).toEqual([]);

    flags.loadEmployeeFeatureFlags('1&x=#|C 1', ids);
    expect(qualifiedRequests()[0].request.urlWithParams).toBe(
      `${FLAGS}?qualifiedForEeid=1%26x=%23&qualifiedForCoid=C%201`,
    );
  });

  it('asks once for all rights that a page wants to know while it is drawn, and tells them at once the next time', async () => {
    start();
    const answers: boolean[] = [];
    const ask = () =>
      [['CORE_TEAM_VIEW'], ['CORE_TEAM_LICENSE_VIEW', 'CORE_TEAM_VIEW'], ['CORE_TEAM_TERMINATION_VIEW']].forEach(
        (ids) => flags.hasAnyForEmployee(ids, PERSON).subscribe((value) => answers.push(value)),
      );
    ask();
    await vi.advanceTimersByTimeAsync(0);
    const [request, ...others] = qualifiedRequests();
    expect([others, answers]).toEqual([[], []]);
    request.flush(on('CORE_TEAM_LICENSE_VIEW'));
    expect(answers).toEqual([false, true, false]);
    ask();
    expect(answers.slice(3)).toEqual([false, true, false]);
  });

  it('asks again for an employee’s flags when the answer was lost', () => {
    start();
    flags.loadEmployeeFeatureFlags(PERSON, ['CORE_TEAM_VIEW']);
    for (const wait of [0, 1_000, 2_000, 3_000]) {
      vi.advanceTimersByTime(wait);
      qualifiedRequests()[0].error(new ProgressEvent('offline'));
    }
    expect(may('CORE_TEAM_VIEW')).toBe(false);
    flags.loadEmployeeFeatureFlags(PERSON, ['CORE_TEAM_VIEW']);
    qualifiedRequests()[0].flush(on('CORE_TEAM_VIEW'));
    expect(may('CORE_TEAM_VIEW')).toBe(true);
  });

  it('forgets at sign-out what the user could do, late answers included', async () => {
    start();
    flags.loadPostLoginFeatureFlags().subscribe();
    http.expectOne(FLAGS).flush(on('CORE_TEAM_VIEW'));
    flags.loadEmployeeFeatureFlags(PERSON, ['CORE_TEAM_LICENSE_VIEW']);
    const late = qualifiedRequests()[0];
    logout$.next();
    answerPreLogin('DEV_MODE');
    expect(late.cancelled).toBe(true);
    expect([await isOn('CORE_TEAM_VIEW'), await isOn('DEV_MODE')]).toEqual([false, true]);
  });

  it('keeps what the app has learnt over a new answer of the server, and out of the storage', async () => {
    start();
    const load = () => {
      flags.loadPostLoginFeatureFlags().subscribe();
      http.expectOne(FLAGS).flush(on('CORE_TEAM_VIEW', 'DEV_MODE'));
    };
    load();
    flags.setFeatureFlags([{ id: 'CORE_TEAM_VIEW', value: false }]);
    load();
    expect([await isOn('CORE_TEAM_VIEW'), await isOn('DEV_MODE')]).toEqual([false, true]);
    expect(TestBed.inject(Store).selectSignal(featureFlagsFeature.selectValues)()).toMatchObject({
      CORE_TEAM_VIEW: true,
    });
  });
});
