import { formatMoney, moneyCulture } from '../../core/numbers/money';

/** What a server says of its amounts. */
export interface PayCurrency {
  readonly currencyCode?: string | null;
  readonly currencySymbol?: string | null;
  readonly cultureIsoCode?: string | null;
}

/** An amount as the company that pays it writes it: one pay reads the same on every page. */
export const formatPay = (amount: number, currency: PayCurrency, language: string): string =>
  formatMoney(amount, moneyCulture(currency.cultureIsoCode, language), currency.currencyCode, currency.currencySymbol);
