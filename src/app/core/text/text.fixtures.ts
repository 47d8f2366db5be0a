/*
 * Sets up Transloco with an empty set of texts, so that a lookup finds nothing and gives back its
 * key, without a logged warning.
 */
import { EnvironmentProviders, Provider } from '@angular/core';
import { provideTransloco } from '@jsverse/transloco';
import { of } from 'rxjs';

/** Texts for tests: each key stands for itself. */
export const provideKeysAsTexts = (): (EnvironmentProviders | Provider)[] =>
  provideTransloco({
    config: { availableLangs: ['en-US'], defaultLang: 'en-US', missingHandler: { logMissingKey: false } },
    loader: class {
      getTranslation = () => of({});
    },
  });
