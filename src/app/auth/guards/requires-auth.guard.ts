import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, Navigation, Router, RouterStateSnapshot } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, map, of, switchMap, take, tap } from 'rxjs';
import { ShowTranslatedToast } from '../../core/errors/toast.actions';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { LoggerService } from '../../core/logging/logger.service';
import { SPLIT_OUTLET, isInDetailPane, mainPathOf } from '../../core/navigation/detail-pane';
import { ComponentNode } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { configuredPath } from '../../core/navigation/router-state';
import { PagesService } from '../../core/pages/pages.service';
import { AuthDataService } from '../../core/session/session';
import { APP_IS_READY$ } from '../auth.tokens';

const TOAST_DELAY = 500;

interface Decision {
  readonly isAllowed: boolean;
  /** An error or the flags of somebody who isn't signed in yet say nothing about the next time. */
  readonly holds: boolean;
}

/** Lets a page open for those who are signed in and whose flags offer it. */
@Injectable({ providedIn: 'root' })
export class RequiresAuthGuard {
  private readonly appIsReady$ = inject(APP_IS_READY$);
  private readonly store = inject(Store);
  private readonly pages = inject(PagesService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  /** By path, without the query. */
  private readonly decisions = new Map<string, boolean>();

  constructor() {
    this.flags.onAnyFeatureFlagsLoaded().subscribe(() => this.decisions.clear());
  }

  canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): Observable<boolean> {
    const node = this.lookupComponentNode(state, isInDetailPane(route));
    const path = isInDetailPane(route) ? (state.url.split('?')[0] ?? '') : mainPathOf(state.url);
    return this.decide(path, node).pipe(
      switchMap((isAllowed) =>
        this.session.getIsLoggedIn().pipe(
          take(1),
          tap((isLoggedIn) => {
            if (!isLoggedIn) this.askToSignIn(node, state);
            else if (!isAllowed) this.refuse();
          }),
          map((isLoggedIn) => isLoggedIn && isAllowed),
        ),
      ),
    );
  }

  /** The page that is being opened, named by the path that its route is configured with. */
  lookupComponentNode({ root }: RouterStateSnapshot, inDetailPane = false): ComponentNode | null {
    let route = (inDetailPane && root.children.find(({ outlet }) => outlet === SPLIT_OUTLET)) || root;
    while (route.firstChild) route = route.firstChild;
    const page = this.pages.getPageByPageName(configuredPath(route));
    return page ? { component: page.id, params: route.params } : null;
  }

  private decide(path: string, node: ComponentNode | null): Observable<boolean> {
    const known = this.decisions.get(path);
    if (known !== undefined) return of(known);
    return this.appIsReady$.pipe(
      take(1),
      switchMap(() => this.byFlags(node)),
      take(1),
      catchError((error: unknown) => {
        this.logger.debug(`RequiresAuthGuard: Error while checking ${path}`, { error });
        return of({ isAllowed: false, holds: false });
      }),
      map(({ isAllowed, holds }) => {
        this.logger.debug(`RequiresAuthGuard: Checking access to URL: "${path}" resulted in: ${isAllowed}`);
        if (holds) this.decisions.set(path, isAllowed);
        return isAllowed;
      }),
    );
  }

  private byFlags(node: ComponentNode | null): Observable<Decision> {
    if (!node) {
      // an address that no page has: nobody can say who may see it
      this.logger.error('RequiresAuthGuard: no page has this address, so nobody may open it');
      return of({ isAllowed: false, holds: true });
    }
    const { required, hasAny } = this.pages.getFeatureFlags(node.component) ?? {};
    return combineLatest([
      required ? this.flags.isOn(required) : of(true),
      hasAny ? this.flags.hasAny(hasAny) : of(true),
      this.store.select(featureFlagsFeature.selectPostloginLoaded),
    ]).pipe(map(([isOn, isAnyOn, holds]) => ({ isAllowed: isOn && isAnyOn, holds })));
  }

  private refuse(): void {
    this.navigation.popToRoot();
    const payload = { id: crypto.randomUUID(), translationKey: 'mobile.http.noPermission', delay: TOAST_DELAY };
    this.store.dispatch(ShowTranslatedToast({ payload }));
  }

  /** A step through the browser's history leads to pages of whoever was here before: nobody has asked for them. */
  private askToSignIn(node: ComponentNode | null, { root, url }: RouterStateSnapshot): void {
    if (node && !isHistoryStep(this.router.currentNavigation()))
      this.navigation.popToLoginRedirect({ ...node, url: url.split('?')[0] ?? '', queryParams: root.queryParams });
    else this.navigation.popToLogin();
  }
}

/** Within the app, or with the page load that a step back from the identity service's page brings. */
function isHistoryStep(navigation: Navigation | null): boolean {
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const isFirst = !navigation?.previousNavigation;
  return navigation?.trigger === 'popstate' || (isFirst && load?.type === 'back_forward');
}
