/*
 * Formats minutes and rates as text from their arguments alone, without state of their own.
 */
import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { roundHalfUp } from '../../../core/numbers/rounding';

/** 90 minutes are "1:30", two hours "2", or "2:00" where minutes always show. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'selmoTimesheetsMinutes' })
export class SelmoTimesheetsMinutesPipe implements PipeTransform {
  transform({ minutes }: { readonly minutes: number }, forceMinutes = false): string {
    // 125 minutes split into 2 and 5, and padding makes that "2:05"; 120 leave no rest and give
    // "2", or "2:00" when forced.
    const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
    return rest !== 0 || forceMinutes ? `${hours}:${String(rest).padStart(2, '0')}` : String(hours);
  }
}

export interface SelmoCurrencyFormat {
  readonly currencySymbol: string;
  readonly currencyThousandsSeparator: string;
  readonly currencyDecimalsSeparator: string;
}

/** A rate as the user's company writes money: "$1,234.50". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'selmoTimesheetsRate' })
export class SelmoTimesheetsRatePipe implements PipeTransform {
  transform({ rate }: { readonly rate: number }, format: SelmoCurrencyFormat): string {
    const [whole = '', decimals = ''] = roundHalfUp(rate, 2).toFixed(2).split('.');
    // A separator goes wherever groups of three digits follow up to the end: "1234567" becomes
    // "1,234,567". `\B` keeps it away from the front of "123456". The replacement is a function so
    // that a "$" in the separator is taken literally.
    const grouped = whole.replace(/\B(?=(\d{3})+$)/g, () => format.currencyThousandsSeparator);
    return `${format.currencySymbol}${grouped}${format.currencyDecimalsSeparator}${decimals}`;
  }
}
