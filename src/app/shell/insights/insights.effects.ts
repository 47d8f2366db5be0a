/*
 * Turns actions into requests for usage figures, and the answers into further actions for the
 * reducers. Arriving on the insights page and refreshing it both end in the same two loads, one
 * for the platforms and one for the pages, which then run independently. Errors are caught inside
 * the inner streams, so a failed load becomes a fail action and the effect still hears the next
 * one.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { INSIGHTS_PAGE } from './insights.pages';
import { InsightsService, PlatformCount } from './insights.service';
import {
  LoadPageInsights,
  LoadPageInsightsFail,
  LoadPageInsightsSuccess,
  LoadPlatformUsage,
  LoadPlatformUsageFail,
  LoadPlatformUsageSuccess,
  PlatformUsage,
  RefreshPageInsights,
} from './insights.state';

/** Two records a period, one for each platform, in either order. */
function toPlatformUsage(records: readonly PlatformCount[]): PlatformUsage {
  // The period is told by position: records 0 and 1 are the 30 days, 2 and 3 the 365, so the first
  // period must bring exactly two records. With [{ ios: 5 }, { android: 12 }] the android count is
  // missing from record 0 and is taken from record 1. A 0 also passes on to the second record.
  const count = (platform: keyof PlatformCount, from: number) =>
    records[from]?.[platform] || records[from + 1]?.[platform];
  // Inside this function the name hides the of from rxjs, which the effects below use.
  const of = (platform: keyof PlatformCount) => ({ last30Days: count(platform, 0), last365Days: count(platform, 2) });
  return { android: of('android'), ios: of('ios') };
}

@Injectable()
export class InsightsEffects {
  /**
   * Must stay above the effects: createEffect calls its function at once, fields are initialised
   * from top to bottom, and those functions read this one.
   */
  private readonly actions$ = inject(Actions);
  private readonly insights = inject(InsightsService);
  private readonly titles = inject(PageTitleService);

  readonly navigatedToInsightsPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(INSIGHTS_PAGE),
      tap(() => this.titles.setTitleByKey('mobile.insights.keyword.insights')),
      mergeMap(() => [LoadPlatformUsage(), LoadPageInsights()]),
    ),
  );

  readonly refreshPageInsights$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RefreshPageInsights),
      mergeMap(() => [LoadPlatformUsage(), LoadPageInsights()]),
    ),
  );

  /** switchMap, here and below: the newest load counts. */
  readonly loadPlatformUsage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadPlatformUsage),
      switchMap(() =>
        this.insights.getPlatformUsage().pipe(
          map((records) => LoadPlatformUsageSuccess({ payload: toPlatformUsage(records) })),
          catchError((error: unknown) => of(LoadPlatformUsageFail({ error }))),
        ),
      ),
    ),
  );

  /**
   * One load brings many answers, and each becomes a success action of its own. A new load drops
   * the page requests still under way.
   */
  readonly loadPageInsights$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadPageInsights),
      switchMap(() =>
        this.insights.getAllPagesUsage().pipe(
          map((payload) => LoadPageInsightsSuccess({ payload })),
          catchError((error: unknown) => of(LoadPageInsightsFail({ error }))),
        ),
      ),
    ),
  );
}
