import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, distinctUntilChanged, filter, map } from 'rxjs';
import { cancelQuestions } from '../browser/cancel-question';
import { PageCovers } from '../pages/page-covers';
import { navigationActions } from './navigation.actions';
import { HOME_PAGE, NavigationOptions, RedirectTarget } from './navigation.model';
import { navigationFeature } from './navigation.state';

/** Features open pages by page id and never build addresses themselves. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly store = inject(Store);
  private readonly covers = inject(PageCovers);
  private readonly document = inject(DOCUMENT);
  /** Set by the host-navigation handler: the next in-page navigation sends no report of its own. */
  shouldBlockSendNavComplete = false;

  forward(pageId: string, options?: NavigationOptions): void {
    this.store.dispatch(navigationActions.pushPage({ payload: { pageId, options } }));
  }

  /** To the previous page. A page without one, opened by its address, is left to `fallbackPageId`. */
  back(fallbackPageId: string = HOME_PAGE, options?: NavigationOptions): void {
    this.store.dispatch(navigationActions.back({ payload: { pageId: fallbackPageId, options } }));
  }

  home(): void {
    this.store.dispatch(navigationActions.explicitlyBack({ payload: { pageId: HOME_PAGE } }));
  }

  /**
   * Makes the page the only one of the stack. With the signed-in root page, a page that was asked for while signed out
   * opens on top of it.
   */
  setRootPage(pageId: string, options?: NavigationOptions): void {
    this.store.dispatch(navigationActions.setRootPage({ payload: { pageId, options } }));
  }

  /** Lays the given keys over the current ones; an absent value removes its key. */
  replaceQueryParams(queryParams: NavigationOptions['queryParams'], routed = true): void {
    const { replaceQueryParams, replaceQueryParamsInPlace } = navigationActions;
    const replace = routed ? replaceQueryParams : replaceQueryParamsInPlace;
    this.store.dispatch(replace({ payload: queryParams ?? {} }));
  }

  /**
   * For a link or a notification, which comes whatever lies over the page: that goes first, and the user is asked about
   * what they have typed there.
   */
  async fromOutside(open: () => void): Promise<void> {
    if (!(await this.covers.mayGo())) return;
    cancelQuestions(this.document);
    this.store.dispatch(navigationActions.dismissAllOverlays());
    this.covers.closeBeside?.();
    open();
  }

  popToRoot(): void {
    this.store.dispatch(navigationActions.popToRoot());
  }

  popToLogin(): void {
    this.store.dispatch(navigationActions.popToLogin());
  }

  popToLoginRedirect(target: RedirectTarget): void {
    this.store.dispatch(navigationActions.popToLoginWithRegisterRedirect({ payload: target }));
  }

  /** The id of each page that comes on the screen. */
  onPagePushed(): Observable<string> {
    return this.store.select(navigationFeature.selectRouterState).pipe(
      map(({ componentTree }) => componentTree.at(-1)?.component),
      filter((pageId) => pageId !== undefined),
      distinctUntilChanged(),
    );
  }
}
