import { APP_BASE_HREF } from '@angular/common';
import { EnvironmentProviders, Injector, Provider, inject, provideEnvironmentInitializer } from '@angular/core';
import { LoggerService } from '../../core/logging/logger.service';
import { runningInQuillon } from '../../core/session/session';
import { HOST_BASE_HREF, runsInHost } from '../../platform/host-mark';

/** Inside the host application the app serves its menu, and its pages lie below the host's start page. */
export const provideHostMode = (): (Provider | EnvironmentProviders)[] => [
  runsInHost() ? { provide: APP_BASE_HREF, useValue: HOST_BASE_HREF } : [],
  provideEnvironmentInitializer(() => {
    if (!inject(runningInQuillon)) return;
    const [injector, logger] = [inject(Injector), inject(LoggerService)];
    import('./host-mode').then(
      ({ startHostMode }) => startHostMode(injector),
      (error: unknown) => logger.error('Host mode could not be loaded.', { error }),
    );
  }),
];
