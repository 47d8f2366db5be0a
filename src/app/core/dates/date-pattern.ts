import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { readIsoText } from './iso-text';

dayjs.extend(utc);

/** What the clock at the place of the ISO 8601 text says, wherever the device is. */
export function formatKeepingOffset(date: string, pattern: string): string {
  const iso = readIsoText(date);
  if (!iso) return '';
  const offset = iso.offset ?? 0;
  return dayjs
    .utc(iso.written - offset)
    .utcOffset(offset / 60_000)
    .format(pattern);
}
