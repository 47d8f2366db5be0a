import dayjs from 'dayjs/esm';
import customParseFormat from 'dayjs/esm/plugin/customParseFormat';
import localeData from 'dayjs/esm/plugin/localeData';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import weekOfYear from 'dayjs/esm/plugin/weekOfYear';
import { designSystemStore } from './design-system-store';

dayjs.extend(customParseFormat);
dayjs.extend(localeData);
dayjs.extend(localizedFormat);
dayjs.extend(weekOfYear);

const english = 'en-US';

/** US English is part of the library; each other locale is a file of its own, loaded when it is the active one. */
const locales: Record<string, () => Promise<{ default: ILocale }>> = {
  'en-CA': () => import('dayjs/esm/locale/en-ca'),
  'en-GB': () => import('dayjs/esm/locale/en-gb'),
  'fr-CA': () => import('dayjs/esm/locale/fr-ca'),
  'fr-FR': () => import('dayjs/esm/locale/fr'),
};

const activeLocale = () => designSystemStore.get('activeLocale') ?? english;

async function followLocale(): Promise<void> {
  const locale = activeLocale();
  const loaded = await locales[locale]?.();
  if (activeLocale() !== locale) return;
  dayjs.locale(loaded?.default ?? 'en');
  designSystemStore.set('dateLocale', locale);
}

designSystemStore.onChange('activeLocale', () => void followLocale());

/** Settled when the dates of the active locale can be written and read. */
export const dateLocaleReady = followLocale();

export { dayjs };
