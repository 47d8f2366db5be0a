const ISO =
  /^(\d{4}-\d{2}-\d{2})(?:[T ](\d{2}:\d{2})(?::(\d{2})(?:[.,](\d+))?)?\s*(?:(Z)|([+-])(\d{2}):?(\d{2})?)?)?$/i;
const MINUTE = 60_000;

/** What an ISO 8601 text says. */
export interface IsoText {
  /** The fields as they are written, in milliseconds, as if Greenwich had told them. */
  readonly written: number;
  readonly hasTime: boolean;
  /** In milliseconds, east of Greenwich; null: the text leaves open where it was told. */
  readonly offset: number | null;
}

/** Platforms differ in what they read, and guess where there is no date: February 30th is none. */
export function readIsoText(text: string): IsoText | null {
  const [match, day, time, seconds = '00', fraction = '', isUtc, sign, hours, minutes = 0] =
    ISO.exec(text.trim()) ?? [];
  if (!match) return null;
  const fields = `${day}T${time ?? '00:00'}:${seconds}.${fraction.slice(0, 3).padEnd(3, '0')}Z`;
  const written = Date.parse(fields);
  if (Number.isNaN(written) || new Date(written).toISOString() !== fields) return null;
  const offset = (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes)) * MINUTE;
  return { written, hasTime: !!time, offset: isUtc ? 0 : sign ? offset : null };
}
