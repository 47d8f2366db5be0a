import {
  EnvironmentInjector,
  EnvironmentProviders,
  createEnvironmentInjector,
  inject,
  provideEnvironmentInitializer,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { combineLatest, first, from, retry, switchMap } from 'rxjs';
import { getAppIsOffline } from '../../core/app-state';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService, runningInQuillon } from '../../core/session/session';
import { TextFiles } from '../../core/text/text-files';
import { OfflineStrip } from '../frame/offline-strip';
import { FirstPage } from './first-page.service';

const PAUSE = 60_000;
const REPETITIONS = 5;

/** For users of the workforce application. It comes while there is a connection: later it would be too late. */
export const provideOfflinePunch = (): EnvironmentProviders =>
  provideEnvironmentInitializer(() => {
    // there the host's own workforce application keeps them
    if (inject(runningInQuillon)) return;
    const parent = inject(EnvironmentInjector);
    const strip = inject(OfflineStrip);
    const texts = inject(TextFiles);
    const logger = inject(LoggerService);
    const isUser$ = combineLatest([
      inject(AuthDataService).getIsLoggedIn(),
      inject(FeatureFlagsService).isOn(flag.QARN_TENANT_HAS_EMBEDDED_APP),
    ]);
    from(inject(FirstPage).stands)
      .pipe(
        switchMap(() => isUser$),
        first((answers) => answers.every(Boolean)),
        switchMap(() =>
          Promise.all([import('../../time/workforce/clock/offline/qarn-offline-punch.module'), texts.open('time')]),
        ),
        retry({ count: REPETITIONS, delay: PAUSE }),
      )
      .subscribe({
        next: ([{ OfflinePunchLaunchButton, QarnOfflinePunchModule }]) => {
          const isAppOfflineFactoryProvider = { useFactory: () => inject(Store).select(getAppIsOffline) };
          createEnvironmentInjector([QarnOfflinePunchModule.forRoot({ isAppOfflineFactoryProvider })], parent);
          strip.action.set(OfflinePunchLaunchButton);
        },
        error: (error: unknown) => logger.warn('Offline punches could not be made ready.', { error }),
      });
  });
