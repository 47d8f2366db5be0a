/** What the application counts in where an amount brings no currency of its own. */
export const DEFAULT_CURRENCY = 'USD';

const formatters = new Map<string, Intl.NumberFormat>();

/**
 * An amount as people write it where they live. A server may send codes that the device doesn't know. The symbol stands in
 * for a missing code.
 */
export function formatMoney(
  amount: number,
  language: string,
  currencyCode?: string | null,
  currencySymbol?: string | null,
): string {
  const currency = currencyCode || DEFAULT_CURRENCY;
  const key = `${language}|${currency}`;
  let formatter = formatters.get(key);
  if (!formatter) {
    try {
      formatter = new Intl.NumberFormat(language, { style: 'currency', currency });
    } catch {
      formatter = new Intl.NumberFormat(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
    }
    formatters.set(key, formatter);
  }
  if (currencyCode || !currencySymbol) return formatter.format(amount);
  const parts = formatter.formatToParts(amount);
  return parts.map(({ type, value }) => (type === 'currency' ? currencySymbol : value)).join('');
}
