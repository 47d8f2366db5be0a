import { designSystemStore, type Translate, type TranslateOptions } from './design-system-store';

export type { Translate, TranslateOptions };

type Entry = Partial<Record<string, string>>;
/** group → entry → field → text */
export type TranslationFile = Partial<Record<string, Partial<Record<string, Entry>>>>;

/** Also matches the {{- name}} form. Texts are set as text, never as markup, so neither form needs escaping. */
const placeholder = /\{\{-?\s*([\w.]+)\s*\}\}/g;

function fieldNames(field: string, options: TranslateOptions, plural: Intl.PluralRules): string[] {
  const { count, context } = options;
  const bases = context ? [`${field}_${context}`, field] : [field];
  if (typeof count !== 'number') return bases;
  const forms = [...(count === 0 ? ['zero'] : []), plural.select(count)];
  return bases.flatMap((base) => [...forms.map((form) => `${base}_${form}`), base, `${base}_other`]);
}

export function createTranslate(locale: string, file: TranslationFile): Translate {
  const plural = new Intl.PluralRules(locale);
  return (key, options = {}) => {
    const [group, name, field] = key.split('.');
    const entry = file[group]?.[name];
    const text =
      entry &&
      fieldNames(field, options, plural)
        .map((form) => entry[form])
        .find((form) => form !== undefined);
    return text?.replace(placeholder, (_, word: string) => String(options[word] ?? ''));
  };
}

export function translateWithFallback(
  translate: Translate | null | undefined,
  key: string,
  fallback?: string,
  options?: TranslateOptions,
): string | undefined {
  return translate?.(key, options) ?? fallback;
}

/** The text in the language of now. Call it in `render`: the element is then drawn again in a new language. */
export const text = (key: string, fallback: string, options?: TranslateOptions): string =>
  translateWithFallback(designSystemStore.get('_t'), key, fallback, options) ?? fallback;
