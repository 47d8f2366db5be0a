import { Injector, inject } from '@angular/core';
import { Observable, combineLatest, map, of } from 'rxjs';
import { FeatureFlagsService } from '../flags/feature-flags.service';
import { PAGE_TABLES, PageFeatureFlags, PageMetadata } from './page-metadata';

/** Every page of the application, and whether it is offered to the current user. */
export abstract class PageRegistry {
  private readonly flags = inject(FeatureFlagsService);
  protected readonly injector = inject(Injector);
  /** What a page counts as that asks for no flag. */
  protected abstract readonly enabledByDefault: boolean;
  pages: readonly PageMetadata[] = (inject(PAGE_TABLES, { optional: true }) ?? []).flat();
  /** Every page under its id and under its route. */
  readonly pageMetaDataMap = new Map<string, PageMetadata>();

  constructor() {
    this.register(this.pages);
  }

  getFeatureFlags(pageIdOrRoute: string): PageFeatureFlags | undefined {
    return this.pageMetaDataMap.get(pageIdOrRoute)?.featureFlags;
  }

  isPageEnabled(pageIdOrRoute: string): Observable<boolean> {
    const page = this.pageMetaDataMap.get(pageIdOrRoute);
    const { required, hasAny } = page?.featureFlags ?? {};
    const answers = [required && this.flags.isOn(required), hasAny && this.flags.hasAny(hasAny)].filter((a) => !!a);
    if (answers.length > 0) return combineLatest(answers).pipe(map((all) => all.every(Boolean)));
    return (page?.featureFlags && page.isEnabled$Fn?.(this.injector)) ?? of(this.enabledByDefault);
  }

  protected register(pages: readonly PageMetadata[]): void {
    for (const page of pages) this.pageMetaDataMap.set(page.route, page).set(page.id, page);
  }
}
