import { numberFormatter } from '../../core/numbers/number-formatter';

export interface Digits {
  readonly minimumIntegerDigits: number;
  readonly minimumFractionDigits: number;
  readonly maximumFractionDigits: number;
}

/** Of those without an upper end, as "1.2". */
const USUAL_MOST = 3;
const MOST_DIGITS = 20;

/** "1.2-4" is at least one digit before the point, and two to four behind it. Null for what isn't such a text yet. */
export function parseDigits(text: string): Digits | null {
  const [, whole, least, most] = /^(\d+)\.(\d+)(?:-(\d+))?$/.exec(text) ?? [];
  const digits = {
    minimumIntegerDigits: Number(whole),
    minimumFractionDigits: Number(least),
    maximumFractionDigits: Number(most ?? Math.max(Number(least), USUAL_MOST)),
  };
  const { minimumIntegerDigits, minimumFractionDigits, maximumFractionDigits } = digits;
  const isPossible =
    minimumIntegerDigits > 0 &&
    minimumIntegerDigits <= MOST_DIGITS &&
    minimumFractionDigits <= maximumFractionDigits &&
    maximumFractionDigits <= MOST_DIGITS;
  return isPossible ? digits : null;
}

/** Null for half a code, and for a language that the device doesn't know. */
export function knownLocale(locale: string): string | null {
  try {
    return Intl.NumberFormat.supportedLocalesOf(locale)[0] ?? null;
  } catch {
    return null;
  }
}

/** What stands for the currency: its code, one of its symbols, or the text that the page gives. */
function currencySign(code: string, display: string, locale: string): string {
  if (display === 'code') return code;
  if (display !== 'symbol' && display !== 'symbol-narrow') return display;
  const currencyDisplay = display === 'symbol' ? 'symbol' : 'narrowSymbol';
  try {
    const parts = numberFormatter(locale, { style: 'currency', currency: code, currencyDisplay }).formatToParts(0);
    return parts.find(({ type }) => type === 'currency')?.value ?? code;
  } catch {
    return code;
  }
}

/** The sign stands where the language has it. */
export function formatAmount(amount: number, locale: string, digits: Digits, code: string, display: string): string {
  const sign = currencySign(code, display, locale);
  return numberFormatter(locale, { style: 'currency', currency: 'USD', currencyDisplay: 'narrowSymbol', ...digits })
    .formatToParts(amount)
    .map(({ type, value }) => (type === 'currency' ? sign : value))
    .join('');
}
