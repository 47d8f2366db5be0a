/** Templates give numbers as text too; an empty text is none. */
export const numberOrNone = (value: string | number | undefined): number | undefined =>
  value === undefined || value === '' ? undefined : +value;
