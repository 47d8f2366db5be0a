import { EnvironmentProviders, Provider, isDevMode } from '@angular/core';
import { TRANSLOCO_LOADER, TRANSLOCO_TRANSPILER, provideTransloco } from '@jsverse/transloco';
import { CountedTexts } from './counted-texts';
import { TextFiles } from './text-files';

export const AVAILABLE_LANGUAGES = ['en-US', 'fr-CA'] as const;
export type Language = (typeof AVAILABLE_LANGUAGES)[number];
const DEFAULT_LANGUAGE: Language = 'en-US';

/** The closest language that the app has texts for. */
export function closestLanguage(wanted: string | null | undefined): Language {
  const exact = AVAILABLE_LANGUAGES.find((language) => language.toLowerCase() === wanted?.toLowerCase());
  const family = wanted?.split('-')[0]?.toLowerCase();
  return exact ?? AVAILABLE_LANGUAGES.find((language) => language.startsWith(`${family}-`)) ?? DEFAULT_LANGUAGE;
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
    }),
    { provide: TRANSLOCO_TRANSPILER, useClass: CountedTexts },
    { provide: TRANSLOCO_LOADER, useExisting: TextFiles },
  ];
}
