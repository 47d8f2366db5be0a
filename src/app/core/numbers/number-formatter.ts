const formatters = new Map<string, Intl.NumberFormat>();

/** Kept, since making a formatter costs more than formatting a whole list with it. */
export function numberFormatter(language: string | undefined, options: Intl.NumberFormatOptions): Intl.NumberFormat {
  const key = `${language}${JSON.stringify(options)}`;
  const formatter = formatters.get(key) ?? new Intl.NumberFormat(language, options);
  formatters.set(key, formatter);
  return formatter;
}
