/** Locales with texts and date formats of their own. The first one of a language serves it elsewhere too. */
export const locales = [
  'en-US',
  'en-CA',
  'en-GB',
  'fr-FR',
  'fr-CA',
  'es-ES',
  'es-MX',
  'es-PR',
  'es-US',
  'cs-CZ',
  'da-DK',
  'de-DE',
  'fil-PH',
  'tl-PH',
  'it-IT',
  'ja-JP',
  'ms-MY',
  'nl-NL',
  'pl-PL',
  'pt-BR',
  'sv-SE',
  'za-CN',
  'zh-CN',
  'zh-HK',
] as const;

export type KnownLocale = (typeof locales)[number];

const languageOf = (locale: string) => locale.split('-')[0].toLowerCase();
const writesTraditionalChinese = /^zh-(.*-)?(hant|tw|mo)\b/i;

/** The locale that speaks for a language: itself, the same language elsewhere, else English. */
export function closestLocale(language: string): KnownLocale {
  if (writesTraditionalChinese.test(language)) return 'zh-HK';
  return (
    locales.find((locale) => locale.toLowerCase() === language.toLowerCase()) ??
    locales.find((locale) => languageOf(locale) === languageOf(language)) ??
    'en-US'
  );
}
