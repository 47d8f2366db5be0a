import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, catchError, defer, filter, map, merge, switchMap, take, tap } from 'rxjs';
import { AlertsService } from '../../core/overlays/alerts.service';
import { APP_IS_READY$ } from '../auth.tokens';
import { SignOut } from '../session/auth.actions';
import { selectIsLoggedIn } from '../session/auth.selectors';
import { BrowserLoginSuccess } from '../sign-in/browser-sign-in.actions';
import { RootDetectionService } from './root-detection.service';

/** Tokens and pay aren't safe on a device whose own protection is broken: nobody stays signed in there. */
@Injectable()
export class RootedDeviceEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly detection = inject(RootDetectionService);
  private readonly appIsReady$ = inject(APP_IS_READY$);

  /** A check that fails keeps nobody out. */
  readonly refuseRootedDevice$ = createEffect(() =>
    merge(this.appIsReady$.pipe(take(1)), this.actions$.pipe(ofType(BrowserLoginSuccess))).pipe(
      switchMap(() => defer(() => this.detection.isDeviceRooted()).pipe(catchError(() => EMPTY))),
      filter(Boolean),
      switchMap(() => this.store.select(selectIsLoggedIn).pipe(take(1))),
      filter(Boolean),
      map(() => SignOut()),
      // the sign-out closes what is open by then
      tap(() => queueMicrotask(() => this.explain())),
    ),
  );

  private explain(): void {
    void this.alerts.tell({ header: 'mobile.auth.rootedDevice.title', message: 'mobile.auth.rootedDevice.message' });
  }
}
