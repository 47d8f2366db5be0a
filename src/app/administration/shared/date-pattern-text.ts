import { DateLike, toDay } from '../../core/dates/date-format';

/** The letters of a date pattern, longest first. */
const PIECES: readonly (readonly [RegExp, Intl.DateTimeFormatOptions])[] = [
  [/^y{3,4}|^y(?!y)/, { year: 'numeric' }],
  [/^yy/, { year: '2-digit' }],
  [/^MMMM/, { month: 'long' }],
  [/^MMM/, { month: 'short' }],
  [/^MM/, { month: '2-digit' }],
  [/^M/, { month: 'numeric' }],
  [/^dd/, { day: '2-digit' }],
  [/^d/, { day: 'numeric' }],
  [/^EEEE/, { weekday: 'long' }],
  [/^E{1,3}/, { weekday: 'short' }],
];

/** "dd.MM.yyyy": a day in the order that somebody has chosen, whatever the language's own is. */
export function formatByPattern(
  value: DateLike | null | undefined,
  pattern: string,
  language: string,
  zone?: string,
): string {
  const day = toDay(value, zone);
  if (!day) return '';
  let [text, rest] = ['', pattern];
  while (rest) {
    const found = PIECES.map(([letters, options]) => [letters.exec(rest)?.[0], options] as const).find(([hit]) => hit);
    const taken = found?.[0] ?? rest.slice(0, 1);
    text += found ? pieceOf(Date.parse(day), language, found[1]) : taken;
    rest = rest.slice(taken.length);
  }
  return text;
}

function pieceOf(millis: number, language: string, options: Intl.DateTimeFormatOptions): string {
  const [name] = Object.keys(options);
  // alone, a day or a month forgets that it was asked for with two digits
  const parts = new Intl.DateTimeFormat(language, { ...options, timeZone: 'UTC' }).formatToParts(millis);
  const text = parts.find(({ type }) => type === name)?.value ?? '';
  return options[name as 'day'] === '2-digit' ? text.padStart(2, '0') : text;
}
