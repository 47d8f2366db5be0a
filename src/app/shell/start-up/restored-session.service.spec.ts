import { TestBed } from '@angular/core/testing';
import { provideMockActions } from '@ngrx/effects/testing';
import { Action, provideStore } from '@ngrx/store';
import { EMPTY, NEVER, Observable, Subject, map, of, throwError, timer } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppNetworkStatusChange } from '../../core/app-state';
import { homePageInit } from '../../core/employee-data/myself/myself.actions';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { FeatureFlagsState, featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { RestoredSession } from './restored-session.service';

const after = (time: number): Observable<void> => timer(time).pipe(map(() => undefined));

describe('a restored session', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, { stored: boolean; answer: Observable<void>; readyAfter: number }]>([
    ['waits for fresh flags', { stored: true, answer: after(200), readyAfter: 200 }],
    [
      'does not let a slow answer hold up pages that it knows',
      { stored: true, answer: after(5_000), readyAfter: 1_000 },
    ],
    ['starts without a connection', { stored: true, answer: throwError(() => 'offline'), readyAfter: 0 }],
    ['waits longer while it knows no flags', { stored: false, answer: after(5_000), readyAfter: 5_000 }],
    ['starts though the session ended over the question', { stored: true, answer: EMPTY, readyAfter: 0 }],
    ['starts even if no flags ever come', { stored: false, answer: NEVER, readyAfter: 10_000 }],
  ])('%s', async (_, { stored, answer, readyAfter }) => {
    const postLoginLoadMyself = vi.fn();
    let cancelled = false;
    const load = new Observable<void>((subscriber) => {
      const loading = answer.subscribe(subscriber);
      return () => {
        cancelled = !subscriber.closed;
        loading.unsubscribe();
      };
    });
    TestBed.configureTestingModule({
      providers: [
        provideStore(
          { featureFlags: featureFlagsFeature.reducer },
          { initialState: { featureFlags: { postloginLoaded: stored } as FeatureFlagsState } },
        ),
        provideMockActions(NEVER),
        { provide: AuthDataService, useClass: FakeSession },
        { provide: FeatureFlagsService, useValue: { loadPostLoginFeatureFlags: () => load } },
        { provide: MyselfDataService, useValue: { postLoginLoadMyself } },
      ],
    });
    const started = Date.now();
    let ready = -1;
    TestBed.inject(RestoredSession)
      .prepare()
      .subscribe(() => (ready = Date.now() - started));
    await vi.advanceTimersByTimeAsync(12_000);

    expect(ready).toBe(readyAfter);
    expect(cancelled).toBe(false);
    expect(postLoginLoadMyself).toHaveBeenCalledOnce();
  });

  it('asks again after a start without the gateway, until there is an answer', () => {
    const actions$ = new Subject<Action>();
    const answers = [throwError(() => 'offline'), throwError(() => 'still offline'), of(undefined)];
    const loadPostLoginFeatureFlags = vi.fn(() => answers.shift() ?? NEVER);
    TestBed.configureTestingModule({
      providers: [
        provideStore({ featureFlags: featureFlagsFeature.reducer }),
        provideMockActions(actions$),
        { provide: AuthDataService, useClass: FakeSession },
        { provide: FeatureFlagsService, useValue: { loadPostLoginFeatureFlags } },
        { provide: MyselfDataService, useValue: { postLoginLoadMyself: vi.fn() } },
      ],
    });
    TestBed.inject(RestoredSession).prepare().subscribe();
    const asked = (action: Action): number => {
      actions$.next(action);
      return loadPostLoginFeatureFlags.mock.calls.length;
    };
    expect(asked(AppNetworkStatusChange({ online: false }))).toBe(1);
    expect([AppNetworkStatusChange({ online: true }), homePageInit(), homePageInit()].map(asked)).toEqual([2, 3, 3]);
  });
});
