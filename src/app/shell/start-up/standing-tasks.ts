import { EnvironmentInjector, EnvironmentProviders, inject, provideEnvironmentInitializer } from '@angular/core';
import { combineLatest, first, from, retry, switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { StandingTask } from '../../core/pages/standing-task';
import { AuthDataService, runningInQuillon } from '../../core/session/session';
import { FirstPage } from './first-page.service';

const PAUSE = 60_000;
const REPETITIONS = 5;

export const provideStandingTasks = (tasks: readonly StandingTask[]): EnvironmentProviders =>
  provideEnvironmentInitializer(() => {
    const injector = inject(EnvironmentInjector);
    const logger = inject(LoggerService);
    const flags = inject(FeatureFlagsService);
    const isLoggedIn$ = inject(AuthDataService).getIsLoggedIn();
    const firstPage$ = from(inject(FirstPage).stands);
    const isInHost = inject(runningInQuillon);
    for (const { featureFlags = [], isOfHost, load } of tasks) {
      if (isOfHost && isInHost) continue;
      firstPage$
        .pipe(
          switchMap(() => combineLatest([isLoggedIn$, ...featureFlags.map((flag) => flags.isOn(flag))])),
          first((answers) => answers.every(Boolean)),
          switchMap(async () => (await load())(injector)),
          retry({ count: REPETITIONS, delay: PAUSE }),
        )
        .subscribe({
          error: (error: unknown) => logger.warn('A task of an area could not be started.', { error }),
        });
    }
  });
