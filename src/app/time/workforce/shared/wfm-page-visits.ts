import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, filter, map, merge, mergeMap, pairwise, startWith, switchMap, take } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { NavigationEvent } from '../../../core/navigation/navigation.model';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { TIME_CLOCK_PAGE } from '../../shared/clock/time-clock.pages';
import { EMPLOYEE_SCHEDULE_PAGE, TEAM_SCHEDULE_PAGE } from '../../shared/schedules/schedule-page-ids';
import { SourceProduct } from './wfm-slice';

/** By id: the pages themselves stand in the tables of their topics. */
export const TEAM_TIME_OFF_PAGE = 'TeamTimeOffPage';
const TIMESHEET_DAY_PAGE = 'WfmTimesheetDayPage';
const TIME_OFF = [
  'TimeOffPage',
  'BalancesPage',
  'RequestsListPage',
  'BalanceTransactionsPage',
  'EmployeeTeamTimeOffPage',
  TEAM_TIME_OFF_PAGE,
];

/** Pages that show the workforce product, and the flags with which they do: the other products share them. */
const PAGES: Readonly<Record<SourceProduct, readonly { pages: readonly string[]; flags: readonly string[] }[]>> = {
  ta: [
    { pages: [TIME_CLOCK_PAGE], flags: [flag.WFM_MYSELF_MOBILE_CLOCK_VIEW] },
    {
      pages: ['EmployeeTimesheetsPage', TIMESHEET_DAY_PAGE, 'TeamTimesheetsPage'],
      flags: [
        flag.WFM_MYSELF_TIMESHEETS_VIEW,
        flag.WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW,
        flag.WFM_TEAM_TIMESHEET_APPROVAL_VIEW,
      ],
    },
  ],
  toa: [
    {
      pages: TIME_OFF,
      flags: [
        flag.WFM_MYSELF_TIME_OFF_VIEW,
        flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW,
        flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT,
        flag.WFM_TEAM_TIME_OFF_VIEW,
        flag.EMPLOYEE_TEAM_CALENDAR,
      ],
    },
  ],
  sched: [
    {
      pages: [EMPLOYEE_SCHEDULE_PAGE, TEAM_SCHEDULE_PAGE, 'WfmScheduleDayPage', 'WfmAvailabilityPage'],
      flags: [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW, flag.WFM_TEAM_SCHEDULE_VIEW],
    },
  ],
};

/** A step to another day of the same person is no visit; the browser's history may lead to somebody else's. */
const isNextDay = (before: NavigationEvent | null, now: NavigationEvent): boolean =>
  [before, now].every((one) => one?.pageId === TIMESHEET_DAY_PAGE) &&
  now.navigationId === before!.navigationId + 1 &&
  now.queryParams['pxaEmployeeId'] === before!.queryParams['pxaEmployeeId'];

/** When somebody who has the workforce product opens one of its pages. */
@Injectable({ providedIn: 'root' })
export class WfmPageVisits {
  private readonly actions$ = inject(Actions);
  private readonly flags = inject(FeatureFlagsService);
  private readonly store = inject(Store);
  private readonly isNavReady$ = this.store.select(navigationFeature.selectReady);
  private readonly shown = this.store.selectSignal(navigationFeature.selectRouterState);

  of(product: SourceProduct): Observable<NavigationEvent> {
    return merge(...PAGES[product].map(({ pages, flags }) => this.visitsTo(pages, flags)));
  }

  /** An answer may come when the user has gone on to something else. */
  isOnShow(product: SourceProduct): boolean {
    return this.isAnyOnShow(PAGES[product].flatMap(({ pages }) => pages));
  }
  isAnyOnShow(pageIds: readonly string[]): boolean {
    return this.shown().componentTree.some(({ component }) => pageIds.includes(component));
  }

  private visitsTo(pages: readonly string[], flags: readonly string[]): Observable<NavigationEvent> {
    return this.actions$.pipe(
      navigatedToPage(pages, this.isNavReady$),
      startWith(null),
      // with the step before, not with the last visit: else each second step would be one
      pairwise(),
      mergeMap(([before, now]) => (now && !isNextDay(before, now) ? [now] : [])),
      switchMap((visit) =>
        this.flags.hasAny(flags).pipe(
          take(1),
          filter(Boolean),
          map(() => visit),
        ),
      ),
    );
  }
}
