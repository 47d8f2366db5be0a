import { numberFormatter } from './number-formatter';

/** What the application counts in where an amount brings no currency of its own. */
const DEFAULT_CURRENCY = 'USD';

function moneyFormatter(
  language: string,
  currency: string,
  currencyDisplay: 'symbol' | 'narrowSymbol' = 'symbol',
): Intl.NumberFormat {
  try {
    return numberFormatter(language, { style: 'currency', currency, currencyDisplay });
  } catch {
    return numberFormatter(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  }
}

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
  // nobody has said whose dollars these are: French would call those of a Canadian company "$ US"
  const formatter = currencyCode
    ? moneyFormatter(language, currencyCode)
    : moneyFormatter(language, DEFAULT_CURRENCY, 'narrowSymbol');
  if (currencyCode || !currencySymbol) return formatter.format(amount);
  const parts = formatter.formatToParts(amount);
  return parts.map(({ type, value }) => (type === 'currency' ? currencySymbol : value)).join('');
}

/** "$64,800.00 USD": the code says whose dollars these are, so the symbol needn't. */
export const formatMoneyWithCode = (amount: number, language: string, currencyCode?: string | null): string =>
  currencyCode
    ? `${moneyFormatter(language, currencyCode, 'narrowSymbol').format(amount)} ${currencyCode}`
    : formatMoney(amount, language);

/** A company's own way of writing amounts, as long as it is in the user's language. */
export const moneyCulture = (cultureIsoCode: string | null | undefined, language: string): string =>
  cultureIsoCode?.split('-')[0] === language.split('-')[0] ? cultureIsoCode : language;
