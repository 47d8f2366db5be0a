import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Observable, map } from 'rxjs';
import { formatMoney, moneyCulture } from '../../core/numbers/money';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';

/** At least one digit before the point, exactly this many behind it. */
export enum DecimalDigitsFormat {
  EXACTLY_TWO_DECIMAL_DIGITS = '1.2-2',
  EXACTLY_FOUR_DECIMAL_DIGITS = '1.4-4',
}

/** An amount in its own currency and culture; the user's language stands in for a missing culture. */
@Pipe({ name: 'pxaCurrency' })
export class CurrencyPipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(
    amount: number,
    currencyCode?: string | null,
    currencySymbol?: string | null,
    cultureIsoCode?: string | null,
  ): Observable<string> {
    return this.texts.langChanges$.pipe(
      map((language) => formatMoney(amount, cultureIsoCode || language, currencyCode, currencySymbol)),
    );
  }
}

/** An amount at once, in the user's language. */
@Pipe({ name: 'pxaMoney', pure: false })
export class MoneyPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(
    amount: number | null | undefined,
    currencyCode?: string | null,
    currencySymbol?: string | null,
    cultureIsoCode?: string | null,
  ): string {
    if (typeof amount !== 'number') return '';
    return formatMoney(amount, moneyCulture(cultureIsoCode, this.language()), currencyCode, currencySymbol);
  }
}

/** A plain number in the user's language: "1,993.41", "1 993,41". */
@Pipe({ name: 'pxaNumber', pure: false })
export class NumberPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(value: number | null | undefined): string {
    return numberFormatter(this.language(), { maximumFractionDigits: 2 }).format(value ?? 0);
  }
}
