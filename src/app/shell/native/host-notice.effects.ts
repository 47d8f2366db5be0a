import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store, createAction, createFeature, createReducer, on } from '@ngrx/store';
import { exhaustMap, filter, map, switchMap, take } from 'rxjs';
import { CompSettingsService } from '../../auth/company-settings/comp-settings.service';
import { AppIsReady } from '../../core/app-state';
import { AppStoreService } from '../../core/browser/app-store.service';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { AuthDataService, runningInQuillon } from '../../core/session/session';

const HostNoticeRead = createAction('[User] Host Notice Read');

interface HostNoticeState {
  readonly hasBeenRead: boolean;
}
const initialState: HostNoticeState = { hasBeenRead: false };

export const hostNoticeFeature = createFeature({
  name: 'hostNotice',
  reducer: createReducer(
    initialState,
    on(HostNoticeRead, (): HostNoticeState => ({ hasBeenRead: true })),
  ),
});

/** Tells once on the home page that the company has this app in the host application, too, beside its other products. */
@Injectable()
export class HostNoticeEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly navigation = inject(NavigationService);
  private readonly settings = inject(CompSettingsService);
  private readonly alerts = inject(AlertsService);
  private readonly appStore = inject(AppStoreService);
  private readonly hostApp = inject(ENVIRONMENT).hostApp;
  private readonly isInHost = inject(runningInQuillon);

  /** At a start: whoever has just signed in has other things to read. */
  readonly tellOfHost$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppIsReady),
      concatLatestFrom(() => this.session.getIsLoggedIn()),
      filter(([, isLoggedIn]) => isLoggedIn && !this.isInHost),
      switchMap(() =>
        this.navigation.onPagePushed().pipe(
          filter((pageId) => pageId === HOME_PAGE),
          take(1),
        ),
      ),
      concatLatestFrom(() => [
        this.store.select(hostNoticeFeature.selectHasBeenRead),
        this.settings.getCompSettings(),
        this.session.getIsLoggedIn(),
      ]),
      filter(([, isRead, settings, isLoggedIn]) => isLoggedIn && !isRead && settings?.quillonMobileAppEnabled === true),
      exhaustMap(() =>
        this.alerts.askWhich(
          { header: 'mobile.quillon.notice.title', message: 'mobile.quillon.notice.message' },
          { cancel: 'mobile.common.okGotIt', confirm: 'mobile.quillon.notice.view', followsUser: true },
        ),
      ),
      // a sign-out takes it away unread
      filter((answer) => answer !== undefined),
      map((answer) => {
        const { appleId, androidPackage } = this.hostApp;
        if (answer === 'confirm') void this.appStore.launchAppMarket(appleId, androidPackage);
        return HostNoticeRead();
      }),
    ),
  );
}
