import { Injectable, Injector, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { combineLatest, defer, exhaustMap, filter, first, map, of, switchMap, take, tap } from 'rxjs';
import { AppIsReady, AppPlatformReady, appShellActions, storageSyncActions } from '../../core/app-state';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LOADING_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { ApiBaseUrlToken, AuthDataService, runningInQuillon } from '../../core/session/session';
import { StateRecord, mergeRestored } from '../../core/storage-sync/state-paths';
import { StateStorage } from '../../core/storage-sync/state-storage';
import { AppLifecycle, SplashScreen } from '../../platform';
import { RestoredSession } from './restored-session.service';
import { startUpActions } from './start-up.actions';

/** The way from the first script to a ready application. */
@Injectable()
export class AppEffects {
  private readonly actions$ = inject(Actions);
  private readonly environment = inject(ENVIRONMENT);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly splashScreen = inject(SplashScreen);
  private readonly storage = inject(StateStorage);
  private readonly session = inject(AuthDataService);
  private readonly apiBaseUrl$ = inject(ApiBaseUrlToken);
  private readonly restoredSession = inject(RestoredSession);
  private readonly flags = inject(FeatureFlagsService);
  private readonly pages = inject(PagesService);
  private readonly navigation = inject(NavigationService);
  private readonly texts = inject(TranslocoService);
  private readonly injector = inject(Injector);
  private readonly isInHost = inject(runningInQuillon);

  readonly hydrate$ = createEffect(() =>
    defer(() => (this.isInHost ? this.fetchStateForQuillon() : this.storage.restore())).pipe(
      map((payload) => storageSyncActions.restore({ payload })),
    ),
  );

  readonly storageLoaded$ = createEffect(() =>
    this.actions$.pipe(
      ofType(storageSyncActions.restore),
      map(() => startUpActions.storageLoaded()),
    ),
  );

  // exhaustMap, here and below: each step of the start happens once
  readonly appLoadStorageSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(startUpActions.storageLoaded),
      exhaustMap(() => this.session.getIsLoggedIn().pipe(take(1))),
      exhaustMap((isLoggedIn) => (isLoggedIn ? this.restoredSession.prepare() : of(undefined))),
      map(() => startUpActions.sessionPrepared()),
    ),
  );

  readonly appReady$ = createEffect(() =>
    combineLatest([
      this.actions$.pipe(ofType(startUpActions.sessionPrepared)),
      this.actions$.pipe(ofType(AppPlatformReady)),
    ]).pipe(
      take(1),
      map(() => AppIsReady()),
    ),
  );

  readonly appPlatformReady$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppPlatformReady),
      filter(({ payload }) => payload === 'browser'),
      map(() => appShellActions.versionRead({ payload: { version: this.environment.version, build: '' } })),
    ),
  );

  readonly appPlatformReadyOnNativeShell$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppPlatformReady),
      filter(({ payload }) => payload === 'native'),
      exhaustMap(() => this.lifecycle.installedVersion()),
      filter((version) => version !== null),
      map((payload) => appShellActions.versionRead({ payload })),
    ),
  );

  /** A signed-in user has flags of their own, and before a company is known there is nobody to ask. */
  readonly triggerPreloginFeatureFlags$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(startUpActions.storageLoaded),
        exhaustMap(() => combineLatest([this.session.getIsLoggedIn(), this.apiBaseUrl$]).pipe(take(1))),
        filter(([isLoggedIn, gatewayUrl]) => !isLoggedIn && gatewayUrl !== ''),
        tap(() => {
          // the tokens may have been lost without the flags: a phone that was set up from a backup has only these
          this.flags.clearFeatureFlags();
          this.flags.loadPreLoginFeatureFlags();
        }),
      ),
    { dispatch: false },
  );

  readonly dismissSplashscreenOnDevice$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppIsReady),
        exhaustMap(() => this.navigation.onPagePushed().pipe(first((pageId) => pageId !== LOADING_PAGE))),
        exhaustMap(() => this.splashScreen.hide().catch(() => undefined)),
      ),
    { dispatch: false },
  );

  /** The index holds translated texts: it is built when they have come, and again in another language. */
  readonly searchIndexReady$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AppIsReady),
        // switchMap: only the texts of the newest language count
        switchMap(() => this.texts.langChanges$),
        switchMap((language) => this.texts.selectTranslation(language).pipe(take(1))),
        tap(() => this.pages.initializePageDataIndex()),
      ),
    { dispatch: false },
  );

  /** What the host knows of the user wins over what the app has stored. */
  private async fetchStateForQuillon(): Promise<StateRecord> {
    const { HostState } = await import('../host/host-state.service');
    const [stored, given] = await Promise.all([
      this.storage.restore(),
      this.injector.get(HostState).getQuillonStateOverrides(),
    ]);
    return mergeRestored(stored, given) as StateRecord;
  }
}
