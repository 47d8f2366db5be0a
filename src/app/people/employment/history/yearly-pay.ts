import { formatMoneyWithCode } from '../../../core/numbers/money';
import { ShownTexts } from '../../../core/text/shown-texts';

/** "$55,000.00 USD / Year" */
export const yearlyPay = (
  amount: number,
  currency: string | null | undefined,
  language: string,
  texts: Pick<ShownTexts, 'translate'>,
): string => `${formatMoneyWithCode(amount, language, currency)} / ${texts.translate('pellix.Year')}`;
