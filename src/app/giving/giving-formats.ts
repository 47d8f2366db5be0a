import { environment } from '../core/configuration/environment';
import { DateFormat } from '../core/dates/date-format';
import { SanitizerConfiguration } from '../ui-kit/pipes/markup.pipes';

export enum DonationStatus {
  PENDING = 'P',
  SUBMITTED = 'S',
  FINALIZED = 'F',
  CANCELLED = 'C',
}

export const GivingDateFormat = {
  ShortMonthWithDay: 'MMM d',
  ShortMonthWithDayAndYear: 'MMM d, y',
} as const satisfies Record<string, DateFormat>;

/** For the descriptions that the authors of campaigns write. */
export const GIVING_DESCRIPTION_SANITIZER_CONFIG: SanitizerConfiguration = {
  allowedAttributes: {
    '*': ['class', 'style'],
    a: ['href', 'name', 'target', 'title'],
    img: ['src'],
    span: ['style'],
    p: ['style'],
  },
};

/** The server refuses to change a donation, for example since payroll has taken it up. */
export const EDIT_DONATION_NOT_ALLOWED_ERROR_TYPE = `${environment.errorTypesUrl}/error.giving.edit-donation-not-allowed`;
