import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { getAppIsDiagnosticMode } from '../../core/app-state';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { writeDown } from '../../core/logging/log-record';
import { LoggerService } from '../../core/logging/logger.service';

/** Whoever can read the console must not get a session from it: tokens and verifier are masked. */
const readable = (state: unknown): unknown => JSON.parse(writeDown(state));

/** For the people who look for a fault on a device. */
@Injectable()
export class DiagnosticsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly logger = inject(LoggerService);
  private readonly environment = inject(ENVIRONMENT);

  /** `orvoState()` in the console of the web view gives the current state. */
  readonly exposeStore$ = createEffect(
    () => {
      const current = this.store.selectSignal((state: unknown) => state);
      Object.assign(window, { orvoState: () => readable(current()) });
      return this.actions$.pipe(
        tap(({ type }) => {
          if (this.environment.logStoreToConsole) console.log(type, readable(current()));
        }),
      );
    },
    { dispatch: false },
  );

  /** Inside the host it may be on from the start. */
  readonly appToggleDiagnosticMode$ = createEffect(
    () =>
      this.store
        .select(getAppIsDiagnosticMode)
        .pipe(tap((isOn) => (this.logger.level = isOn ? 'debug' : this.environment.logging.level))),
    { dispatch: false },
  );
}
