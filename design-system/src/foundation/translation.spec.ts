/// <reference types="vite/client" />
import { expect, test } from 'vitest';
import english from '../assets/localization/translations/orvo/orvo.en-US.json';
import french from '../assets/localization/translations/orvo/orvo.fr-CA.json';
import { closestLocale, locales } from './locales';
import { createTranslate, type TranslationFile, translateWithFallback, type TranslateOptions } from './translation';

const t = createTranslate('en-US', english);

test.each<[string, TranslateOptions | undefined, string | undefined]>([
  ['AUTOCOMPLETE.SUGGESTIONS.message', { count: 0 }, 'There are no suggestions'],
  ['AUTOCOMPLETE.SUGGESTIONS.message', { count: 1 }, 'There is 1 suggestion'],
  ['AUTOCOMPLETE.SUGGESTIONS.message', { count: 5 }, 'There are 5 suggestions'],
  ['CALENDAR.WEEK_NUMBER.message', undefined, 'Week number'],
  ['CALENDAR.WEEK_NUMBER.message', { context: 'abbr' }, 'Wk'],
  ['FILE_SIZE_UNITS.KB_UNIT.message', { context: 'label', count: 2 }, 'Kilobytes'],
  ['FILE_SIZE_UNITS.KB_UNIT.message', { context: 'abbr', count: 2 }, 'KB'],
  ['DROPZONE.BROWSE_FILES.a11y', { count: 0 }, 'Browse files'],
  ['DATE_PICKER.PRIOR_TO_MIN_DATE.message', { min_date: '05/01/2024' }, 'The date must be after 05/01/2024.'],
  ['UPLOAD.DELETE.a11y', { file: '$& $1.pdf' }, 'Delete: $& $1.pdf'],
  ['UPLOAD.NOWHERE.message', undefined, undefined],
])('%s with %o is "%s"', (key, options, expected) => {
  expect(t(key, options)).toBe(expected);
});

test('one is no plural, also where the file has no form for it', () => {
  const selected = (count: number) =>
    createTranslate('fr-CA', french)('SELECT.MULTI_OVERFLOW_COUNT.message', { count });
  expect([selected(1), selected(2)]).toEqual(['1 sélectionné', '2 sélectionnés']);
});

test('a text that the file lacks, or no file at all, gives the English of the caller', () => {
  const german = createTranslate('de-DE', { SEARCH: { CLEAR: { message: 'Löschen' } } });
  expect(translateWithFallback(german, 'SEARCH.CLEAR.message', 'Clear')).toBe('Löschen');
  expect(translateWithFallback(german, 'AUTOCOMPLETE.SUGGESTIONS.message', 'No suggestions')).toBe('No suggestions');
  expect(translateWithFallback(undefined, 'SEARCH.CLEAR.message', 'Clear')).toBe('Clear');
});

const files = import.meta.glob<TranslationFile>('../assets/localization/translations/orvo/*.json', {
  eager: true,
  import: 'default',
});
const fileOf = (locale: string) => files[`../assets/localization/translations/orvo/orvo.${locale}.json`];

const elements = import.meta.glob<string>('../**/*.tsx', { eager: true, query: '?raw', import: 'default' });

test('what an element asks for stands in the files', () => {
  const asked = Object.values(elements).flatMap((code) =>
    [...code.matchAll(/\btext\(\s*'([\w.]+)'/g)].map(([, key]) => key!),
  );
  const isMissing = (key: string): boolean => {
    const [group = '', entry = ''] = key.split('.');
    return !(english as TranslationFile)[group]?.[entry];
  };
  expect(asked.length).toBeGreaterThan(0);
  expect(asked.filter(isMissing)).toEqual([]);
});

test.each(locales)('%s has every English text, with the same placeholders', (locale) => {
  const placeholders = (text = '') => (text.match(/\{\{[^}]+\}\}/g) ?? []).sort().join();
  const differing = Object.entries(english).flatMap(([group, entries]) =>
    Object.entries(entries as Record<string, Record<string, string>>).flatMap(([entry, texts]) =>
      Object.entries(texts)
        .filter(
          ([field, text]) => placeholders(fileOf(locale)[group]?.[entry]?.[field] ?? '{{}}') !== placeholders(text),
        )
        .map(([field]) => `${group}.${entry}.${field}`),
    ),
  );
  expect(differing).toEqual([]);
});

test('a locale of two names has one text', () => {
  expect([fileOf('tl-PH'), fileOf('zh-CN')]).toEqual([fileOf('fil-PH'), fileOf('za-CN')]);
});

test('Polish has its own form for few', () => {
  const options = (count: number) =>
    createTranslate('pl-PL', fileOf('pl-PL'))('MENU_CONTAINER.OPTIONS_STRING.message', { count });
  expect([1, 3, 5].map(options)).toEqual(['1 opcja', '3 opcje', '5 opcji']);
});

test.each([
  ['fr-CA', 'fr-CA'],
  ['fr', 'fr-FR'],
  ['de-AT', 'de-DE'],
  ['zh-Hant-TW', 'zh-HK'],
  ['zh-Hans', 'zh-CN'],
  ['ko-KR', 'en-US'],
])('language %s reads the texts of %s', (language, locale) => {
  expect(closestLocale(language)).toBe(locale);
});
