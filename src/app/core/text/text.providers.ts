import { HttpBackend, HttpClient } from '@angular/common/http';
import { EnvironmentProviders, Injectable, Provider, inject, isDevMode } from '@angular/core';
import { TRANSLOCO_TRANSPILER, Translation, TranslocoLoader, provideTransloco } from '@jsverse/transloco';
import { Observable, retry, timer } from 'rxjs';
import { CountedTexts } from './counted-texts';

export const AVAILABLE_LANGUAGES = ['en-US', 'fr-CA'] as const;
export type Language = (typeof AVAILABLE_LANGUAGES)[number];
const DEFAULT_LANGUAGE: Language = 'en-US';

/** The closest language that the app has texts for. */
export function closestLanguage(wanted: string | null | undefined): Language {
  const exact = AVAILABLE_LANGUAGES.find((language) => language.toLowerCase() === wanted?.toLowerCase());
  const family = wanted?.split('-')[0]?.toLowerCase();
  return exact ?? AVAILABLE_LANGUAGES.find((language) => language.startsWith(`${family}-`)) ?? DEFAULT_LANGUAGE;
}

@Injectable({ providedIn: 'root' })
class TextFileLoader implements TranslocoLoader {
  // the app's own files need no token
  private readonly http = new HttpClient(inject(HttpBackend));

  getTranslation(language: string): Observable<Translation> {
    return this.http
      .get<Translation>(`assets/localization/translations/${language}.json`)
      .pipe(retry({ count: 4, delay: (_, attempt) => timer(attempt * 1_000) }));
  }
}

export function provideTexts(): (EnvironmentProviders | Provider)[] {
  return [
    provideTransloco({
      config: {
        availableLangs: [...AVAILABLE_LANGUAGES],
        defaultLang: closestLanguage(navigator.language),
        // the build lets no key pass that lacks a text in one of the languages, so there is nothing to fall back on
        missingHandler: { useFallbackTranslation: false, logMissingKey: isDevMode() },
        reRenderOnLangChange: true,
        prodMode: !isDevMode(),
      },
      loader: TextFileLoader,
    }),
    { provide: TRANSLOCO_TRANSPILER, useClass: CountedTexts },
  ];
}
