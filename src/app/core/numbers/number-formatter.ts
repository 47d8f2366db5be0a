const formatters = new Map<string, Intl.NumberFormat>();

/** Kept, since making a formatter costs more than formatting a whole list with it. */
export function numberFormatter(language: string | undefined, options: Intl.NumberFormatOptions): Intl.NumberFormat {
  const key = `${language}${JSON.stringify(options)}`;
  const formatter = formatters.get(key) ?? new Intl.NumberFormat(language, options);
  formatters.set(key, formatter);
  return formatter;
}

/** A fraction in percent: 0.05 is "5.00%". */
export const formatPercent = (fraction: number, language: string): string =>
  numberFormatter(language, { style: 'percent', minimumFractionDigits: 2, maximumFractionDigits: 2 }).format(fraction);

export const formatDecimal = (value: number, language: string, digits: number): string =>
  numberFormatter(language, { minimumFractionDigits: digits, maximumFractionDigits: digits }).format(value);
