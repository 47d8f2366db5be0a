/*
 * Puts off downloading and starting the workforce application until it can be used. An environment
 * initializer calls isDue and passes the promise on to startWhenUsed, which waits for it, then for
 * a sign-in and for the application to be available, and at last imports the starting code and
 * hands it the injector.
 */
import {
  EnvironmentProviders,
  InjectionToken,
  Injector,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { combineLatest, filter, from, map, of, retry, switchMap, take } from 'rxjs';
import { TenantDataService } from '../auth/tenant/tenant-data.service';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { LoggerService } from '../core/logging/logger.service';
import { AuthDataService, runningInQuillon } from '../core/session/session';

const IS_LOADED = new InjectionToken<true>('MeridaneEmbeddedAppModule');
const PAUSE = 60_000;
/**
 * With the pause this makes five minutes of waiting, at the least, before the start is given up.
 */
const REPETITIONS = 5;

/**
 * Starts the workforce application beside this one, once somebody is signed in whose company has it: before that nothing of
 * it is downloaded, and no first page waits for it. `isDue` is called where things can be injected.
 */
export const MeridaneEmbeddedAppModule = {
  forRoot: (isDue: () => Promise<unknown>): EnvironmentProviders =>
    makeEnvironmentProviders([
      { provide: IS_LOADED, useValue: true },
      provideEnvironmentInitializer(() => {
        // Looks in the parent injectors only: finding the token there means that an outer
        // environment has already set this up.
        if (inject(IS_LOADED, { skipSelf: true, optional: true })) {
          throw new Error('MeridaneEmbeddedAppModule is already loaded. Import it only once in the root AppModule.');
        }
        startWhenUsed(inject(Injector), isDue());
      }),
    ]),
};

function startWhenUsed(injector: Injector, due: Promise<unknown>): void {
  // Inside the host neither the flag nor the address is asked for.
  const hasEmbeddedApp$ = injector.get(runningInQuillon)
    ? of(true)
    : combineLatest([
        injector.get(FeatureFlagsService).isOn(flag.QARN_TENANT_HAS_EMBEDDED_APP),
        injector.get(TenantDataService).getWorkforceMeridaneWebUrl(),
      ]).pipe(map(([isOn, url]) => isOn && !!url));
  // After the first match take(1) ends the waiting, so a later sign-in starts nothing twice. A
  // repetition subscribes from the top and checks the conditions again before it imports.
  from(due)
    .pipe(
      switchMap(() => combineLatest([injector.get(AuthDataService).getIsLoggedIn(), hasEmbeddedApp$])),
      filter((answers) => answers.every(Boolean)),
      take(1),
      switchMap(() => import('./start-embedded-app')),
      retry({ count: REPETITIONS, delay: PAUSE }),
    )
    .subscribe({
      next: ({ startEmbeddedApp }) => startEmbeddedApp(injector),
      error: (error: unknown) =>
        injector.get(LoggerService).warn('The workforce application could not be started.', { error }),
    });
}
