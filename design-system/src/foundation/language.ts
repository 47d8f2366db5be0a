import { getAssetPath } from '@stencil/core';
import { designSystemStore } from './design-system-store';
import { createDesignSystemLogger } from './logger';
import { retryPromise } from './timing';
import { createTranslate, type TranslationFile } from './translation';

const defaultLocale = 'en-US';
const translatedLocales = [defaultLocale, 'fr-CA'];
const logger = createDesignSystemLogger('language');

const languageOf = (locale: string) => locale.split('-')[0].toLowerCase();

/** The file to read for a language that has none of its own: the same language elsewhere, else English. */
export const translatedLocaleFor = (language: string): string =>
  translatedLocales.find((locale) => locale.toLowerCase() === language.toLowerCase()) ??
  translatedLocales.find((locale) => languageOf(locale) === languageOf(language)) ??
  defaultLocale;

/** A cut line is often back in a moment. */
const pauseBetweenTries = 2000;

async function loadTranslations(locale: string): Promise<TranslationFile> {
  const address = getAssetPath(`assets/localization/translations/orvo/orvo.${locale}.json`);
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${address} answered ${response.status}`);
  return (await response.json()) as TranslationFile;
}

let latest = '';

/** Publishes the language with its texts. Without the file the elements go on with their English texts. */
export async function useLanguage(language: string): Promise<void> {
  latest = language;
  const fileLocale = translatedLocaleFor(language);
  const tryOnce = () =>
    loadTranslations(fileLocale).catch(async (error: unknown) => {
      await new Promise((done) => setTimeout(done, pauseBetweenTries));
      throw error;
    });
  const file = await retryPromise(5, tryOnce).catch((error: unknown) => {
    logger.warn(`No texts for ${fileLocale}`, error);
    return undefined;
  });
  if (latest !== language) return; // a newer choice is on its way
  designSystemStore.set('_t', file && createTranslate(fileLocale, file));
  designSystemStore.set('activeLocale', language.includes('-') ? language : fileLocale);
  designSystemStore.set('language', language);
}
