/*
 * Picks one text or article version out of several translations, falling back until something can
 * be shown. The getters for names, descriptions, titles and versions share one search, which tries
 * the reader's language, then the client's default, then the first entry. Where that finds
 * nothing, names and titles show a translated label for unnamed things.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { ArticleVersion, HrsdArticle, HrsdCategory, LocalizedValue } from './hrsd.records';
import { getSettings } from './knowledge-base.state';

interface InLanguage {
  readonly language_code: string;
}

/**
 * What the help desk says in several languages, in the one that the reader knows best. A template that asks is drawn
 * again when the language or the client's settings have come.
 */
@Injectable({ providedIn: 'root' })
export class HrsdLanguageService {
  private readonly texts = inject(ShownTexts);
  private readonly settings = inject(Store).selectSignal(getSettings);
  private readonly language = activeLanguage();

  getDefaultLanguage(): string | undefined {
    return this.settings()?.default_language?.toLowerCase();
  }
  getPreferredLanguage(): string {
    return this.language().toLowerCase() || 'en-us';
  }

  getLocalizedValue(values: readonly LocalizedValue[] | undefined): string {
    return this.best(values)?.value ?? this.unnamed();
  }
  getCategoryName({ localized_name }: HrsdCategory): string {
    return this.getLocalizedValue(localized_name);
  }
  getCategoryDescription({ localized_description }: HrsdCategory): string {
    // Unlike a name, a description may be missing: an absent or empty list gives an empty text,
    // not the unnamed label.
    return localized_description?.length ? this.getLocalizedValue(localized_description) : '';
  }
  getArticleDetailVersion({ versions }: HrsdArticle): ArticleVersion | undefined {
    return this.best(versions);
  }
  getArticleTitle(article: HrsdArticle): string {
    return this.getArticleDetailVersion(article)?.title ?? this.unnamed();
  }

  /**
   * With 'de-de' preferred, 'en-us' as the default and entries for 'fr-fr' and 'en-us', the second
   * search wins. Codes are compared exactly and the wanted one is in lowercase, so entries need
   * lowercase codes to match. An empty or absent list gives undefined.
   */
  private best<T extends InLanguage>(values: readonly T[] = []): T | undefined {
    const inLanguage = (language: string | undefined) => values.find(({ language_code }) => language_code === language);
    return inLanguage(this.getPreferredLanguage()) ?? inLanguage(this.getDefaultLanguage()) ?? values[0];
  }
  private unnamed(): string {
    return this.texts.translate('hrsd.unnamed');
  }
}
