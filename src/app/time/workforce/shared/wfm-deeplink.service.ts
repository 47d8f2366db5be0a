/*
 * Turns the query of a workforce link into a page and its parameters. Each handler passes its work
 * to whenReady, which runs it at once or after the first action that reports the app as ready.
 * Time off and timesheets check first that the link is about this product; the schedule needs no
 * data from its link.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { take } from 'rxjs';
import { AppIsReady, AppPlatformReady, VisitToHomePageSuccess } from '../../../core/app-state';
import { gatewayPath, toPathText } from '../../../core/http/gateway-address';
import { urlJoin } from '../../../core/http/url-join';
import { joinEmployeeId } from '../../../core/ids/employee-id';
import { LoggerService } from '../../../core/logging/logger.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { INBOX_DETAILS_PAGE } from '../../../core/push/inbox-item-source';

const EMPLOYEE_TIMESHEETS_PAGE = 'EmployeeTimesheetsPage';
const EMPLOYEE_SCHEDULE_PAGE = 'EmployeeSchedulePage';
const WFM = 'WFM';

/**
 * Where the inbox finds a request for time off. The ids may come from a link: each is one segment of the path, whatever
 * it holds; an absent one is left out. Encoded as a whole, as the inbox expects it.
 */
export function wfmTimeOffItemHref(gatewayUrl: string, ...ids: readonly (string | null | undefined)[]): string {
  // Empty strings go too, so no double slash arises: "C1" and "9" end in /C1/9, null and "9" in
  // /9.
  const segments = ids.filter((id) => !!id).map((id) => toPathText(gatewayPath`${id!}`));
  // Ids are thus encoded twice: "a/b" becomes "a%2Fb" as a segment and "a%252Fb" in the result.
  // Decoding the whole once gives back an address in which the id is still a single segment.
  return encodeURIComponent(urlJoin(gatewayUrl, 'api/v1/inbox/items/wfm/timeOff', ...segments));
}

/** Opens what a link or a message of the workforce product is about, as soon as the app can open pages. */
@Injectable({ providedIn: 'root' })
export class WfmDeeplinkService {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly logger = inject(LoggerService);

  handleTimeOffDeeplink(query: string, gatewayUrl: string): void {
    this.logger.info('DeepLinks Service: time-off request exist, navigate to the request page');
    this.whenReady(() => {
      const link = new URLSearchParams(query);
      // A link of another product opens nothing, and does so without a message.
      if (link.get('timeType') !== WFM) return;
      const coid = link.get('toaEmployeeCoId');
      // All three must be there for the team's page. They only decide on basePage; the address
      // below needs just the company and the request.
      const isOfTeam = !!link.get('personaUuid') && !!link.get('toaEmployeeId') && !!coid;
      const selfHref = wfmTimeOffItemHref(gatewayUrl, coid, link.get('requestId'));
      const basePage = isOfTeam ? 'TeamTimeOff' : 'EmployeeTimeOff';
      this.navigation.forward(INBOX_DETAILS_PAGE, { queryParams: { selfHref, basePage } });
    });
  }

  handleTimesheetsDeeplink(query: string): void {
    this.logger.info('DeepLinks Service: timesheets exist, navigate to the timesheets page');
    this.whenReady(() => {
      const link = new URLSearchParams(query);
      if (link.get('timeProduct') !== WFM) return;
      // Employee 5 at company C1 becomes "5|C1", the form that companyOfColleague splits again. An
      // employee without a company is passed on alone; a company without an employee gives null
      // and is dropped below.
      const [eeid, coid] = [link.get('pxaEmployeeId'), link.get('pxaEmployeeCoId')];
      const given = {
        personaId: link.get('personaId'),
        pxaEmployeeId: eeid && coid ? joinEmployeeId(eeid, coid) : eeid,
        startDate: link.get('startDate'),
        endDate: link.get('endDate'),
        firstName: link.get('firstName'),
        lastName: link.get('lastName'),
        currentDate: link.get('currentDate'),
        timeProduct: WFM,
      };
      // Drops null as well as empty values, so "startDate=" doesn't reach the page as an empty
      // date. This is also what makes the cast to strings hold.
      const queryParams = Object.fromEntries(Object.entries(given).filter(([, value]) => value)) as Record<
        string,
        string
      >;
      this.navigation.setRootPage(EMPLOYEE_TIMESHEETS_PAGE, { queryParams });
    });
  }

  handleScheduleDeeplink(): void {
    this.logger.info('DeepLinks Service: schedule exist, navigate to the schedule page');
    this.whenReady(() => this.navigation.forward(EMPLOYEE_SCHEDULE_PAGE));
  }

  /** Once, in the order in which the links came. */
  private whenReady(open: () => void): void {
    // Read once, when the link comes. If it is false, the actions below are what opens the link.
    const isReady = this.store.selectSignal(navigationFeature.selectReady)();
    const ready$ = this.actions$.pipe(ofType(AppIsReady, AppPlatformReady, VisitToHomePageSuccess));
    const openNow = () => void this.navigation.fromOutside(open);
    // Each early link has a subscription of its own, and subscribers are called in the order in
    // which they subscribed, which keeps the links in theirs. take(1) is needed because several of
    // the three actions may follow one another.
    if (isReady) openNow();
    else ready$.pipe(take(1)).subscribe(openNow);
  }
}
