import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  defer,
  filter,
  forkJoin,
  from,
  map,
  mergeMap,
  switchMap,
  take,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { PageUsage } from './insights.state';
import { TrackedPage, pageIdAnalyticsMappingData, pageIdAnalyticsMappingDataDev } from './tracked-pages';

/** One record tells of one platform. */
export interface PlatformCount {
  readonly android?: number;
  readonly ios?: number;
}
interface Results<T> {
  readonly results?: readonly T[] | null;
}
/** Days count backwards. */
type Days = '-30' | '-365';

/** There are many pages, and the user's own taps must get through between them. */
const AT_ONCE = 4;

/** How much the app itself is used, as the company's analytics service counts it. */
@Injectable({ providedIn: 'root' })
export class InsightsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly flags = inject(FeatureFlagsService);

  readonly trackedPages$: Observable<readonly TrackedPage[]> = this.flags
    .isOn(flag.DEV_MODE)
    .pipe(map((isDev) => (isDev ? pageIdAnalyticsMappingDataDev : pageIdAnalyticsMappingData)));

  getPageUsage(pageId: string, days: Days): Observable<{ readonly results: readonly PageUsage[] }> {
    return this.usage<PageUsage>({ scope: 'page', pageId, days }).pipe(
      filter((answer) => !!answer),
      map((answer) => ({ ...answer, results: answer.results?.length ? answer.results : [{ pageId, count: 0 }] })),
    );
  }

  getPlatformUsageByDays(days: Days): Observable<Results<PlatformCount>> {
    return this.usage<PlatformCount>({ scope: 'platform', days });
  }

  /** The records of the last 30 days, then those of the last 365. */
  getPlatformUsage(): Observable<readonly PlatformCount[]> {
    return forkJoin([this.getPlatformUsageByDays('-30'), this.getPlatformUsageByDays('-365')]).pipe(
      map((answers) => answers.flatMap(({ results }) => results ?? [])),
    );
  }

  /** One answer a page, as they come. Once there is one, a page that fails is only missing; without any it's a failure. */
  getAllPagesUsage(): Observable<{ readonly results: readonly PageUsage[] }> {
    return defer(() => {
      let hasOne = false;
      const usageOf = ({ id }: TrackedPage) =>
        this.getPageUsage(id, '-30').pipe(
          tap(() => (hasOne = true)),
          catchError((error: unknown) => (hasOne ? EMPTY : throwError(() => error))),
        );
      return this.trackedPages$.pipe(
        take(1),
        switchMap((pages) => from(pages).pipe(mergeMap(usageOf, AT_ONCE))),
        throwIfEmpty(() => new Error('No answer holds a count.')),
      );
    });
  }

  getTotalUsage(): Observable<unknown> {
    return this.usage({ scope: 'total' });
  }

  private usage<T>(params: Readonly<Record<string, string>>): Observable<Results<T>> {
    return this.gateway.get(gatewayPath`api/v1/analytics/usage`, { params });
  }
}
