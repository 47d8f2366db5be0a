import { formatMoney } from '../../../core/numbers/money';
import { ShownTexts } from '../../../core/text/shown-texts';

/** "$55,000.00 USD / Year": dollars are of several countries. */
export const yearlyPay = (
  amount: number,
  currency: string | null | undefined,
  language: string,
  texts: Pick<ShownTexts, 'translate'>,
): string => `${payWithCode(amount, currency, language)} / ${texts.translate('pellix.Year')}`;

export const payWithCode = (amount: number, currency: string | null | undefined, language: string): string =>
  [formatMoney(amount, language, currency), currency].filter(Boolean).join(' ');
