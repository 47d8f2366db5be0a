/*
 * Carries navigation both ways between the app's router and the host application. A request from
 * the host waits for the first real page, is matched in `follow` and answered with a
 * NavigationComplete message; a page that the user opens is reported with the same message once
 * the route tracker emits it. Both paths share `shouldBlockSendNavComplete`: `lead` sets it while
 * the router works on a host request, and the next route, or a navigation that ends without one,
 * clears it.
 */
import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, NavigationCancel, NavigationError, NavigationSkipped, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { concatMap, filter, first, map } from 'rxjs';
import { redirectFrom } from '../../auth/guards';
import { AppPlatformPause, AppPlatformResume } from '../../core/app-state';
import { LoggerService } from '../../core/logging/logger.service';
import { ActivatedRouteTracker } from '../../core/navigation/activated-route-tracker';
import { LOADING_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { configuredPath } from '../../core/navigation/router-state';
import { PagesService } from '../../core/pages/pages.service';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { HostRequest, QuillonEventBusService } from '../../core/quillon/quillon-event-bus.service';
import { QuillonMessageType, QuillonProductId } from '../../platform/quillon';
import { AppMenuService } from '../menu/app-menu.service';
import { OstrelNavigationService } from './ostrel-navigation.service';
import { HostItemType, HostMenuItem, START_PAGE } from './quillon-menu.service';

interface NavigationRequest {
  readonly direction?: string;
  readonly menu?: Partial<HostMenuItem>;
}

/**
 * The double ampersand is part of the form: `ostrelNavigation=x&&action=clock` captures `clock`,
 * while a single `&` before `action` doesn't match. The capture ends at the next `&`.
 */
const OSTREL_TARGET = /ostrelNavigation=[^&]*&&action=([^&]*)/;
const ENDED_WITHOUT_PAGE = [NavigationCancel, NavigationError, NavigationSkipped];

/** What follows the mark, or nothing. */
const after = (mark: string, url: string): string => url.split(mark).slice(1).join(mark);

/** Keeps the pages of the app and those of its host together: each tells the other where the user goes. */
@Injectable({ providedIn: 'root' })
export class HostNavigation {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavigationService);
  private readonly tracker = inject(ActivatedRouteTracker);
  private readonly pages = inject(PagesService);
  private readonly menu = inject(AppMenuService);
  private readonly ostrelNavigationService = inject(OstrelNavigationService);
  private readonly bus = inject(QuillonEventBusService);
  private readonly helper = inject(QuillonCommonHelperService);
  private readonly logger = inject(LoggerService);

  /**
   * Meant for one call: a second would add another set of subscriptions, as nothing here
   * unsubscribes.
   */
  start(): void {
    this.helper
      .getIsInBackground()
      .subscribe((isInBackground) => this.store.dispatch(isInBackground ? AppPlatformPause() : AppPlatformResume()));
    this.subscribeToQuillonNavigateInternallyRequest();
    this.tracker
      .getCurrentState()
      .subscribe(({ activatedRoute }) => this.completeInPageNavigation(activatedRoute.snapshot));
    // a page that was refused, or was there already, has nothing to report: the next one has
    this.router.events
      .pipe(filter((event) => ENDED_WITHOUT_PAGE.some((end) => event instanceof end)))
      .subscribe(() => (this.navigation.shouldBlockSendNavComplete = false));
  }

  /** Requests that come before the first page wait for it: it would take the place of theirs. */
  subscribeToQuillonNavigateInternallyRequest(): void {
    // `first` completes after its match, which lets `concatMap` below move on, so requests are
    // answered in the order they came.
    const firstPage$ = this.navigation.onPagePushed().pipe(first((pageId) => pageId !== LOADING_PAGE));
    this.bus
      .fromMessage<NavigationRequest>(QuillonMessageType.NavigateInternally)
      .pipe(concatMap((request) => firstPage$.pipe(map(() => request))))
      .subscribe((request) => this.answer(request));
  }

  /** The host keeps the way back: it must know each page that the user opens in the app. */
  completeInPageNavigation(route: ActivatedRouteSnapshot): void {
    // Read, then cleared: the flag covers one route. After a host request for `pay`, the route
    // `pay` finds true and stays unreported; the next route finds false and is reported.
    const isAnswered = this.navigation.shouldBlockSendNavComplete;
    this.navigation.shouldBlockSendNavComplete = false;
    const pageName = this.pages.getPageByPageName(configuredPath(route))?.id;
    if (isAnswered || !pageName || pageName === LOADING_PAGE) return;
    // The page is looked up by its configured path, such as `person/:id`, but the way back needs
    // the real one: `person/100245`, encoded as `person%2F100245` in the url. Query parameters
    // aren't part of it.
    const currentPath = route.pathFromRoot.flatMap(({ url }) => url).join('/');
    const menuItem = {
      id: `${QuillonProductId.Halvo}.${pageName}`,
      type: HostItemType.WebPage,
      label: pageName,
      showToolbar: false,
      spa: QuillonProductId.Halvo,
      url: `${START_PAGE}?inPageRedirect=${encodeURIComponent(currentPath)}`,
    };
    this.bus.postMessageWithoutResponse(QuillonMessageType.NavigationComplete, null, {
      direction: 'forward',
      menu: menuItem,
    });
    this.logger.info('inPageNavigation complete', { context: { menuItem, currentPath } });
  }

  private answer(message: HostRequest<NavigationRequest>): void {
    this.logger.debug(`subscribeToQuillonNavigateInternallyRequest message: ${JSON.stringify(message)} `);
    const { direction, menu } = message.data ?? {};
    this.follow(String(menu?.url ?? ''), () => {
      this.bus.postMessageWithoutResponse(QuillonMessageType.NavigationComplete, null, { direction, menu });
      this.logger.debug('subscribeToQuillonNavigateInternallyRequest navigationComplete');
    });
  }

  /** An address that the app doesn't answer for is never completed. */
  private follow(url: string, complete: () => void): void {
    if (url.includes('menuItemRedirect')) {
      // The id is everything after the mark. Without one nothing opens, but the host is still
      // answered; an id that the menu doesn't know gets no answer.
      const id = after('menuItemRedirect=', url);
      if (!id) return complete();
      const item = this.menu.findMenuItemById(id, null, true);
      if (item) this.lead(() => item.action(), complete);
      return;
    }
    // The match is case-sensitive, so an address with `inPageRedirect` alone doesn't come in here:
    // it needs `pageRedirect` as well.
    if (url.includes('pageRedirect')) {
      const target = redirectFrom(after('inPageRedirect=', url), this.router);
      if (target) this.lead(() => this.router.navigateByUrl(target), complete);
      else complete();
      return;
    }
    const action = OSTREL_TARGET.exec(url)?.[1];
    if (action === undefined) return;
    // The host opens this screen, not the router, so neither `lead` nor the flag is involved, and
    // the answer doesn't wait for the outcome.
    this.ostrelNavigationService.createDynamicOstrelNavigationFunction(action)();
    complete();
  }

  /** Unless the user stays with what they have typed. The request itself is answered: its page isn't reported again. */
  private lead(go: () => unknown, complete: () => void): void {
    void this.navigation.fromOutside(() => {
      go();
      // Must come after `go()`: a navigation under way means that a route will follow, which must
      // not be reported. If `go()` started none, a flag left at true would swallow the next page
      // that the user opens.
      this.navigation.shouldBlockSendNavComplete = this.router.currentNavigation() !== null;
      complete();
    });
  }
}
