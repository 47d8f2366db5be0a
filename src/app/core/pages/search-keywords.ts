import { InjectionToken, ProviderToken } from '@angular/core';
import { Observable } from 'rxjs';
import { LocalizedString } from '../text/localized-string';
import { PageMetadata } from './page-metadata';

/** By page id: what the page can be found by. */
export type PageKeywords = Readonly<Record<string, readonly LocalizedString[]>>;

/** Knows words that depend on the user, the names of their benefits for example. */
export interface KeywordProvider {
  getSearchableKeywords(pageId: string): Observable<PageKeywords>;
}

/** By the name that pages use in `remoteKeywords.service`. Every room adds its own with `multi: true`. */
export const KEYWORD_PROVIDERS = new InjectionToken<
  readonly Readonly<Record<string, ProviderToken<KeywordProvider>>>[]
>('KEYWORD_PROVIDERS');

/** Pages that become known while the application runs; each value is the whole list. */
export const DYNAMIC_PAGES$ = new InjectionToken<Observable<readonly PageMetadata[] | null>>('DYNAMIC_PAGES$');
