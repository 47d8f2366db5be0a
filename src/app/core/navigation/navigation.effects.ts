/*
 * Turns navigation actions from the store into movements of the router, and completed router
 * navigations back into an action for the store. A page id and its options go through `open`,
 * which gets a `UrlTree` from `PageAddress` and hands it to the `PageStack` method that suits the
 * action. When the router is done, `RouterNavigated` carries the new state to the reducer. Some
 * effects only translate one action into another, such as `back$`, which picks one of three ways
 * back. Effects that end in a movement or a change of overlays dispatch nothing.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { GuardsCheckEnd, NavigationEnd, NavigationStart, Router, UrlTree } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  asapScheduler,
  concatMap,
  exhaustMap,
  filter,
  map,
  observeOn,
  switchMap,
  take,
  tap,
  withLatestFrom,
} from 'rxjs';
import { AppIsReady, AppNavigationReady, AppPlatformResume } from '../app-state/app.actions';
import { cancelQuestions } from '../browser/cancel-question';
import { today } from '../dates/instant';
import { PageCovers } from '../pages/page-covers';
import { PagesService } from '../pages/pages.service';
import { AuthDataService } from '../session/session';
import { RouterNavigated, navigationActions } from './navigation.actions';
import { HAS_ROOM_FOR_DETAIL, SPLIT_OUTLET } from './detail-pane';
import { HOME_PAGE, LOGIN_PAGE, NavigationOptions } from './navigation.model';
import { navigationFeature } from './navigation.state';
import { PageAddress } from './page-address';
import { PageStack } from './page-stack';
import { RedirectTargetStore } from './redirect-target';
import { routerStateOf } from './router-state';

/** Moves between pages. The router itself lets a newer navigation replace one still under way. */
@Injectable()
export class NavigationEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly pages = inject(PagesService);
  private readonly address = inject(PageAddress);
  private readonly stack = inject(PageStack);
  private readonly redirect = inject(RedirectTargetStore);
  private readonly document = inject(DOCUMENT);
  private readonly session = inject(AuthDataService);
  private readonly covers = inject(PageCovers);
  /**
   * Holds a function, not an answer: it is called for each push that asks for the split, so the
   * room at that moment counts.
   */
  private readonly hasRoomForDetail = inject(HAS_ROOM_FOR_DETAIL);

  /**
   * A navigation that was cancelled or failed brings no `NavigationEnd` and leaves the stored
   * state as it was. `before` is still the state of the previous page, because the reducer
   * replaces it only on the action emitted here.
   */
  readonly routerNavigated$ = createEffect(() =>
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      withLatestFrom(this.store.select(navigationFeature.selectRouterState)),
      map(([{ id, urlAfterRedirects: url }, before]) => {
        // A path that belongs to no page gives undefined instead of throwing.
        const pageIdOf = (path: string) => this.pages.getPageByPageName(path)?.id;
        // At `NavigationEnd` the router's snapshot already describes the page that has just come.
        const routerState = routerStateOf(this.router.routerState.snapshot, pageIdOf, before);
        return RouterNavigated({ payload: { routerState, event: { id, url } } });
      }),
    ),
  );

  /** An app can stay open for weeks. What a page loads when it is opened is out of date by the next day. */
  readonly openAnewOnAnotherDay$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RouterNavigated),
      map((shown) => ({ shown, day: today() })),
      switchMap(({ shown, day }) =>
        this.actions$.pipe(
          ofType(AppPlatformResume),
          filter(() => today() !== day),
          take(1),
          // by then a session that nobody used has ended
          observeOn(asapScheduler),
          withLatestFrom(this.session.getIsLoggedIn()),
          filter(([, isLoggedIn]) => isLoggedIn),
          map(() => shown),
        ),
      ),
    ),
  );

  /**
   * The reducer sets `ready` on this action.
   */
  readonly navigationReady$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AppIsReady),
      map(() => AppNavigationReady()),
    ),
  );

  /**
   * `inSplit` is a wish: without room for a detail the same address is pushed as a page of its
   * own. `replaceUrl` and `state` count only for such a push; a detail gets neither.
   */
  readonly pushPage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.pushPage),
        tap(({ payload: { pageId, options } }) =>
          this.open(pageId, options, (url) =>
            options?.inSplit && this.hasRoomForDetail()
              ? this.stack.showDetail(url)
              : this.stack.push(url, options?.replaceUrl, options?.state),
          ),
        ),
      ),
    { dispatch: false },
  );

  readonly setRootPage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.setRootPage),
        tap(({ payload: { pageId, options } }) =>
          this.open(pageId, options, async (url) => {
            // A page pushed while the root is still on its way would replace that navigation, so
            // the root has to be open before the redirect follows.
            const opened = await this.stack.setRoot(url);
            // With another root page, such as the login page, the registered target stays where it
            // is until the home page opens.
            if (opened && pageId === HOME_PAGE) this.followRedirect();
          }),
        ),
      ),
    { dispatch: false },
  );

  /**
   * Decides between three ways back and leaves the movement to the effects below, each of which
   * can also be triggered by its own action.
   */
  readonly back$ = createEffect(() =>
    this.actions$.pipe(
      ofType(navigationActions.back),
      map(({ payload }) => {
        // With nothing beneath, the page id in the payload serves as the way out. It is used in
        // this case only.
        if (!this.stack.canGoBack) return navigationActions.explicitlyBack({ payload });
        // The browser's previous entry needn't be the page beneath. After home, pay, inbox and pay
        // again, home lies beneath while the browser would lead to inbox; then `popPage` is
        // chosen.
        return this.stack.historyLeadsBeneath ? navigationActions.historyBack() : navigationActions.popPage();
      }),
    ),
  );

  /** exhaustMap: a second tap, before the page has gone, would leave one page more, and from the second page the app. */
  readonly historyBack$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.historyBack),
        exhaustMap(() => this.stack.historyBack()),
      ),
    { dispatch: false },
  );

  readonly popPage$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.popPage),
        tap(() => void this.stack.pop()),
      ),
    { dispatch: false },
  );

  /**
   * Reached in two ways: directly, when the user goes home, and from `back$` when the stack has no
   * page beneath.
   */
  readonly explicitlyBack$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.explicitlyBack),
        tap(({ payload: { pageId, options } }) => this.open(pageId, options, (url) => this.stack.returnTo(url))),
      ),
    { dispatch: false },
  );

  readonly popToRoot$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.popToRoot),
        tap(() => {
          // Undefined as long as the stack knows no root page; the home page is opened then.
          const path = this.stack.rootPath;
          // The stored path begins with a slash and the route from the page table doesn't, hence
          // the one put before it. A login root, too, leads to the home page and not back to
          // itself.
          const isPublic = path === undefined || path === `/${this.pages.getRoute(LOGIN_PAGE)}`;
          // the root page itself can be what is refused: returning to it would be refused again, and so on for ever
          if (isPublic || this.stack.isOpening(path)) this.open(HOME_PAGE, {}, (url) => this.stack.setRoot(url));
          else void this.stack.returnTo(this.router.parseUrl(path));
        }),
      ),
    { dispatch: false },
  );

  /**
   * Both actions end on the login page; they differ only in whether a page is remembered for after
   * sign-in.
   */
  readonly popToLogin$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.popToLogin, navigationActions.popToLoginWithRegisterRedirect),
        tap((action) => {
          // Only the redirect action has a payload. The target is registered before the login page
          // opens, and `followRedirect` takes it up once the home page has become the root.
          if ('payload' in action) this.redirect.register(action.payload);
          this.open(LOGIN_PAGE, {}, (url) => this.stack.setRoot(url));
        }),
      ),
    { dispatch: false },
  );

  /**
   * `withQueryParams` is called inside the callback, so a waiting change is computed only when its
   * turn comes, from the address that the earlier one left behind.
   */
  readonly replaceQueryParams$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.replaceQueryParams),
        // concatMap: two changes in a row both count, the second is laid over the result of the first
        concatMap(({ payload }) => this.stack.changeAddress(this.stack.withQueryParams(payload))),
      ),
    { dispatch: false },
  );

  /**
   * Taken when `replaceQueryParams` of the service is called with `routed` false. Nothing is
   * waited for, so there is no queue as above.
   */
  readonly replaceQueryParamsInPlace$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.replaceQueryParamsInPlace),
        tap(({ payload }) => this.stack.rewriteAddress(this.stack.withQueryParams(payload))),
      ),
    { dispatch: false },
  );

  /** What lies over the pages belongs to the page that opened it. */
  readonly leaveOverlays$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        navigationActions.setRootPage,
        navigationActions.popToRoot,
        navigationActions.popToLogin,
        navigationActions.popToLoginWithRegisterRedirect,
      ),
      map(() => navigationActions.dismissAllOverlays()),
    ),
  );

  /**
   * The browser's own back button changes the page beneath, not what lies over it. A form in which the user has typed is
   * asked first, with the page's guards. An answer to a question of the page before would still count.
   */
  readonly leaveOverlaysByHistory$ = createEffect(() =>
    this.router.events.pipe(
      filter((event) => event instanceof NavigationStart || event instanceof GuardsCheckEnd),
      filter(() => this.router.currentNavigation()?.trigger === 'popstate' && !this.covers.holdText),
      tap(() => cancelQuestions(this.document)),
      map(() => navigationActions.dismissAllOverlays()),
    ),
  );

  readonly dismissAllOverlays$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(navigationActions.dismissAllOverlays),
        tap(() => {
          // Ionic marks an overlay that isn't presented with `overlay-hidden`; those are passed
          // over. Alerts aren't in the list: questions are called off by `cancelQuestions`.
          const overlays = this.document.querySelectorAll<HTMLIonModalElement | HTMLIonPopoverElement>(
            'ion-modal:not(.overlay-hidden), ion-popover:not(.overlay-hidden), ion-action-sheet:not(.overlay-hidden)',
          );
          for (const overlay of overlays) {
            // A modal can refuse to close through `canDismiss`. The page beneath is leaving
            // anyway, so the refusal is lifted first. Overlays without that property are simply
            // dismissed.
            if ('canDismiss' in overlay) overlay.canDismiss = true;
            void overlay.dismiss();
          }
        }),
      ),
    { dispatch: false },
  );

  /**
   * Without this, whoever signs in next would land on the page that was asked for before the
   * logout.
   */
  readonly dropRedirect$ = createEffect(() => this.session.onLogout().pipe(tap(() => this.redirect.drop())), {
    dispatch: false,
  });

  /**
   * Without an address nothing happens: the user stays on the page, and no error is raised.
   * Callers don't learn the outcome, so a step that depends on it, as in `setRootPage$`, belongs
   * inside `go`.
   */
  private open(pageId: string, options: NavigationOptions | undefined, go: (url: UrlTree) => Promise<unknown>): void {
    const url = this.address.of(pageId, options);
    if (url) void go(url);
  }

  /**
   * Runs right after the home page has become the root, so the target comes on top of it and
   * “Back” leads home.
   */
  private followRedirect(): void {
    const target = this.redirect.take();
    // The home page is already open and would otherwise lie on top of itself.
    if (!target || target.component === HOME_PAGE) return;
    const { params, queryParams = {} } = target;
    const asked = this.router.parseUrl(target.url);
    // with a detail beside it the page has no id
    if (asked.root.children[SPLIT_OUTLET]) {
      // The target keeps its query apart from its url, so it is put on the parsed tree here:
      // `/giving(split:giving/campaigns)` with `{ q: 'x' }` opens with `?q=x`.
      asked.queryParams = queryParams;
      void this.stack.push(asked);
    } else this.open(target.component, { params, queryParams }, (url) => this.stack.push(url));
  }
}
