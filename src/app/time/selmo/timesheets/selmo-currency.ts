import { SelmoUserLocale } from '../foundation/selmo-records';
import { SelmoCurrencyFormat } from '../shared/selmo-timesheet.pipes';

/** How the user reads money at the server. */
export const currencyFormatOf = (locale: SelmoUserLocale | null): SelmoCurrencyFormat => ({
  currencySymbol: locale?.currencySymbol ?? '',
  currencyThousandsSeparator: locale?.currencyThousandsSeparator ?? ',',
  currencyDecimalsSeparator: locale?.currencyDecimalsSeparator ?? '.',
});
