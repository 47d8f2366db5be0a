/*
 * Loads the translation file for a language and publishes its texts and locale through the shared
 * store. Choices may overlap, so the latest one is remembered and an older load that finishes
 * afterwards publishes nothing.
 */
import { getAssetPath } from '@stencil/core';
import { designSystemStore } from './design-system-store';
import { closestLocale } from './locales';
import { createDesignSystemLogger } from './logger';
import { loadPatiently, pauseWithoutLine } from './timing';
import { createTranslate, type TranslationFile } from './translation';

const logger = createDesignSystemLogger('language');

async function loadTranslations(locale: string): Promise<TranslationFile> {
  const address = getAssetPath(`assets/localization/translations/orvo/orvo.${locale}.json`);
  const response = await fetch(address);
  // fetch also resolves for answers such as 404; throwing makes them count as failed loads.
  if (!response.ok) throw new Error(`${address} answered ${response.status}`);
  return (await response.json()) as TranslationFile;
}

let latest = '';

/** Publishes the language with its texts. Until the file comes the elements go on with their English texts. */
export async function useLanguage(language: string): Promise<void> {
  latest = language;
  const fileLocale = closestLocale(language);
  const file = await loadPatiently(() => loadTranslations(fileLocale)).catch((error: unknown) => {
    logger.warn(`No texts for ${fileLocale}`, error);
    return undefined;
  });
  if (latest !== language) return; // a newer choice is on its way
  designSystemStore.set('_t', file && createTranslate(fileLocale, file));
  // "fr" becomes "fr-FR", while "fr-BE" stays as it is, though its texts come from fr-FR too.
  designSystemStore.set('activeLocale', language.includes('-') ? language : fileLocale);
  designSystemStore.set('language', language);
  // Tries again after a pause, unless another language was chosen meanwhile.
  if (!file) setTimeout(() => latest === language && void useLanguage(language), pauseWithoutLine);
}
