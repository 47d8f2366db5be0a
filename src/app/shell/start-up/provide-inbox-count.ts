import {
  EnvironmentInjector,
  EnvironmentProviders,
  createEnvironmentInjector,
  inject,
  provideEnvironmentInitializer,
} from '@angular/core';
import { first, from, retry, switchMap } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { FirstPage } from './first-page.service';

const PAUSE = 60_000;
const REPETITIONS = 5;

/** How much waits in the inbox stands beside its tab, whatever page is open. It comes when the first page stands. */
export const provideInboxCountLater = (): EnvironmentProviders =>
  provideEnvironmentInitializer(() => {
    const parent = inject(EnvironmentInjector);
    const logger = inject(LoggerService);
    const isLoggedIn$ = inject(AuthDataService).getIsLoggedIn();
    from(inject(FirstPage).stands)
      .pipe(
        switchMap(() => isLoggedIn$),
        first(Boolean),
        switchMap(() => import('../../inbox/count/inbox-count.effects')),
        retry({ count: REPETITIONS, delay: PAUSE }),
      )
      .subscribe({
        next: ({ provideInboxCount }) => createEnvironmentInjector([provideInboxCount()], parent),
        error: (error: unknown) => logger.warn('The count of the inbox could not be made ready.', { error }),
      });
  });
