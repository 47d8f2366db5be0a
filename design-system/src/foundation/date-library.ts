import dayjs from 'dayjs/esm';
import en from 'dayjs/esm/locale/en';
import customParseFormat from 'dayjs/esm/plugin/customParseFormat';
import localeData from 'dayjs/esm/plugin/localeData';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import weekOfYear from 'dayjs/esm/plugin/weekOfYear';
import { designSystemStore } from './design-system-store';
import { type KnownLocale, closestLocale } from './locales';
import { loadPatiently, pauseWithoutLine } from './timing';

dayjs.extend(customParseFormat);
dayjs.extend(localeData);
dayjs.extend(localizedFormat);
dayjs.extend(weekOfYear);

type Load = () => Promise<{ default: ILocale }>;

const simplifiedChinese: Load = () => import('dayjs/esm/locale/zh-cn');
const filipino: Load = () => import('dayjs/esm/locale/tl-ph');

/** US English is always there; each other locale is a file of its own, loaded when it is the active one. */
const locales: Record<Exclude<KnownLocale, 'en-US'>, Load> = {
  'cs-CZ': () => import('dayjs/esm/locale/cs'),
  'da-DK': () => import('dayjs/esm/locale/da'),
  'de-DE': () => import('dayjs/esm/locale/de'),
  'en-CA': () => import('dayjs/esm/locale/en-ca'),
  'en-GB': () => import('dayjs/esm/locale/en-gb'),
  'es-ES': () => import('dayjs/esm/locale/es'),
  'es-MX': () => import('dayjs/esm/locale/es-mx'),
  'es-PR': () => import('dayjs/esm/locale/es-pr'),
  'es-US': () => import('dayjs/esm/locale/es-us'),
  'fil-PH': filipino,
  'fr-CA': () => import('dayjs/esm/locale/fr-ca'),
  'fr-FR': () => import('dayjs/esm/locale/fr'),
  'it-IT': () => import('dayjs/esm/locale/it'),
  'ja-JP': () => import('dayjs/esm/locale/ja'),
  'ms-MY': () => import('dayjs/esm/locale/ms-my'),
  'nl-NL': () => import('dayjs/esm/locale/nl'),
  'pl-PL': () => import('dayjs/esm/locale/pl'),
  'pt-BR': () => import('dayjs/esm/locale/pt-br'),
  'sv-SE': () => import('dayjs/esm/locale/sv'),
  'tl-PH': filipino,
  'za-CN': simplifiedChinese,
  'zh-CN': simplifiedChinese,
  'zh-HK': () => import('dayjs/esm/locale/zh-hk'),
};

/** Where the date library differs from the calendars on people's walls: the first day (0 is Sunday), the first week. */
const weeks: Partial<Record<KnownLocale, { weekStart: number; yearStart?: number }>> = {
  'es-ES': { weekStart: 1, yearStart: 4 },
  'es-PR': { weekStart: 0 },
  'fil-PH': { weekStart: 0 },
  'it-IT': { weekStart: 1, yearStart: 4 },
  'tl-PH': { weekStart: 0 },
};

const english: ILocale = {
  ...en,
  formats: {
    LT: 'h:mm A',
    LTS: 'h:mm:ss A',
    L: 'MM/DD/YYYY',
    LL: 'MMMM D, YYYY',
    LLL: 'MMMM D, YYYY h:mm A',
    LLLL: 'dddd, MMMM D, YYYY h:mm A',
  },
};
dayjs.locale(english);

const activeLocale = () => closestLocale(designSystemStore.get('activeLocale') ?? '');

/** Until its file comes the dates go on in US English: fields say which order they want. */
async function followLocale(): Promise<void> {
  const locale = activeLocale();
  const loaded = locale === 'en-US' ? undefined : await loadPatiently(locales[locale]).catch(() => undefined);
  if (activeLocale() !== locale) return; // a newer choice is on its way
  dayjs.locale(loaded ? { ...loaded.default, ...weeks[locale], name: locale.toLowerCase() } : english);
  designSystemStore.set('dateLocale', loaded ? locale : 'en-US');
  if (!loaded && locale !== 'en-US')
    setTimeout(() => activeLocale() === locale && void followLocale(), pauseWithoutLine);
}

designSystemStore.onChange('activeLocale', () => void followLocale());

/** Settled when the dates of the active locale can be written and read. */
export const dateLocaleReady = followLocale();

export { dayjs };
