/** Calendar days cross every element's interface as "YYYY-MM-DD"; as such texts they are also put in order. */
export const isIsoDateFormat = (text: string): boolean => /^\d{4}-\d{2}-\d{2}$/.test(text);

/** Of month 1 to 12. Without a year February has 29 days, so that any day of a month can be typed. */
export const daysInMonth = (month: number, year = 2020): number => localDay(year, month + 1, 0).getDate();

/** Of month 1 to 12; days past the month's end or before its start belong to its neighbours. */
export function localDay(year: number, month: number, day: number): Date {
  const date = new Date(2000, 0, 1); // `new Date(99, …)` would mean 1999
  date.setFullYear(year, month - 1, day);
  return date;
}

export function isValidIsoDate(text: string | null | undefined): text is string {
  if (typeof text !== 'string' || !isIsoDateFormat(text)) return false;
  const [year, month, day] = text.split('-').map(Number);
  return month >= 1 && month <= 12 && day >= 1 && day <= daysInMonth(month, year);
}

export function formatIsoDate(date: Date): string {
  const digits = (value: number, length: number) => String(value).padStart(length, '0');
  return [digits(date.getFullYear(), 4), digits(date.getMonth() + 1, 2), digits(date.getDate(), 2)].join('-');
}

/** The day that lies so many days after the given one, or before it. */
export function addDays(day: string, count: number): string {
  const [year, month, date] = day.split('-').map(Number);
  return formatIsoDate(localDay(year, month, date + count));
}

/** Years around this one, which a calendar offers unless the page says otherwise. */
export const earliestDay = (): string => `${new Date().getFullYear() - 20}-01-01`;
export const latestDay = (): string => `${new Date().getFullYear() + 20}-12-31`;

export function parseIntOrNull(text: string): number | null {
  const value = parseInt(text, 10);
  return Number.isNaN(value) ? null : value;
}
