import { Pipe, PipeTransform } from '@angular/core';

/** How the product shows dates and times, and takes them in. */
export const SELMO_DATE_TIME_FORMATS = {
  MILITARY_TIME: 'H:mm',
  INPUT_MILITARY_TIME: 'HH:mm',
  AM_PM: 'h:mm a',
  STD_DATE_FMT: 'MM/DD/YYYY',
  ISO_DATE: 'YYYY-MM-DD',
  INPUT_DATE: 'YYYY-MM-DD HH:mm',
} as const;

const fieldOf = (value: unknown, name: string): unknown =>
  typeof value === 'object' && value !== null ? (value as Readonly<Record<string, unknown>>)[name] : undefined;

/** What the user's language calls the thing at the path "type" or "day.type"; nothing where there is none. */
export function localizationName(record: unknown, path: string): string {
  const name = fieldOf(path.split('.').reduce(fieldOf, record), 'locName');
  return typeof name === 'string' ? name : '';
}

@Pipe({ name: 'selmoLocalizationName' })
export class SelmoLocalizationNamePipe implements PipeTransform {
  transform(record: unknown, path: string): string {
    return localizationName(record, path);
  }
}
