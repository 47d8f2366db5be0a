import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Observable, map } from 'rxjs';
import { formatMoney } from '../../core/numbers/money';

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

/** An amount in the user's language, at once. */
@Pipe({ name: 'pxaMoney' })
export class MoneyPipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(amount: number | null | undefined, currencyCode?: string | null): string {
    return typeof amount === 'number' ? formatMoney(amount, this.texts.getActiveLang(), currencyCode) : '';
  }
}

// making a formatter costs more than formatting a whole list with it
const plainNumbers = new Map<string, Intl.NumberFormat>();

/** A plain number in the user's language: "1,993.41", "1 993,41". */
@Pipe({ name: 'pxaNumber' })
export class NumberPipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(value: number | null | undefined): string {
    const language = this.texts.getActiveLang();
    const formatter = plainNumbers.get(language) ?? new Intl.NumberFormat(language, { maximumFractionDigits: 2 });
    plainNumbers.set(language, formatter);
    return formatter.format(value ?? 0);
  }
}
