import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import { PageKeywords } from '../../core/pages/page-search-index';
import { SearchKeywordProvider } from '../../core/pages/pages.service';
import type { BenefitsState } from './benefits.state';

/** The user's benefits by name, once their page has loaded them: nobody asks for them at the start. */
@Injectable({ providedIn: 'root' })
export class BenefitKeywords implements SearchKeywordProvider {
  private readonly summaries$ = inject<Store<{ readonly benefits?: BenefitsState }>>(Store).select(
    ({ benefits }) => benefits?.companySummaries,
  );

  getSearchableKeywords(pageId: string): Observable<PageKeywords> {
    return this.summaries$.pipe(
      filter((summaries) => !!summaries?.loaded),
      map((summaries) => {
        const benefits = Object.values(summaries?.entities ?? {}).flatMap((summary) => summary?.benefits ?? []);
        const names = new Set(benefits.flatMap(({ benefitType, plan }) => [benefitType, plan]).filter(Boolean));
        return { [pageId]: [...names].map((value) => ({ value })) };
      }),
    );
  }
}
