import { CalendarDay } from '../../../core/dates/time-kinds';

/** A time of a day in which somebody likes to work, or can't. */
export interface AvailabilityPeriod {
  /** None before it is saved. */
  readonly id?: string;
  readonly startTime: string;
  readonly endTime: string;
  readonly preferred: boolean;
}
export interface AvailabilityDay {
  readonly week?: number;
  /** From 1, a Sunday, to 7. */
  readonly dayOfTheWeek: number;
  readonly details: readonly AvailabilityPeriod[];
}
/** When somebody can work, for a range of dates. */
export interface Availability {
  readonly id: string;
  readonly name: string;
  readonly validFrom: CalendarDay | null;
  readonly validTo: CalendarDay | null;
  readonly days: readonly AvailabilityDay[];
}
export type AvailabilityRequest = Omit<Availability, 'id'>;

export interface AvailabilityConfiguration {
  /** The near future can't be changed any more. */
  readonly lockAvailabilityEnabled: boolean;
  readonly lockAvailabilityBeforeDays: number;
}
