import { PayRates } from '../../core/employee-data/people/employment.model';
import { roundHalfUp } from '../../core/numbers/rounding';

export type Frequency = keyof PayRates;

const WEEKS_A_YEAR = 52;
/** Whoever is scheduled for more is so for a whole pay period. */
const MOST_HOURS_A_WEEK = 60;

/** What the amounts of one period say of the others. */
export interface PayTerms {
  /** Before the change. */
  readonly initial: PayRates;
  /** As somebody's record counts them, which need not be by the week. */
  readonly initialHours: number | null;
  readonly hours: number;
  /** 0: nobody knows how many pay periods a year has. */
  readonly payPeriodCount: number;
}

function hoursAWeek({ initial, initialHours, hours, payPeriodCount }: PayTerms): number {
  if (!initial.hourly || !initial.weekly) {
    return hours > MOST_HOURS_A_WEEK && payPeriodCount ? (hours * payPeriodCount) / WEEKS_A_YEAR : hours;
  }
  return (initial.weekly / initial.hourly) * (initialHours && initialHours > 0 ? hours / initialHours : 1);
}

/** An amount in one period, told in all of them. */
export function convertRate(rate: number, frequency: Frequency, terms: PayTerms): PayRates {
  const { initial, payPeriodCount } = terms;
  const weekHours = hoursAWeek(terms);
  const periods = payPeriodCount || (initial.period ? initial.annual / initial.period : 0);
  const weekly = {
    hourly: rate * weekHours,
    weekly: rate,
    period: (rate * periods) / WEEKS_A_YEAR,
    annual: rate / WEEKS_A_YEAR,
  }[frequency];
  const annual = weekly * WEEKS_A_YEAR;
  return {
    hourly: tidy(weekHours ? weekly / weekHours : 0),
    weekly: tidy(weekly),
    period: tidy(periods ? annual / periods : 0),
    annual: tidy(annual),
    [frequency]: rate,
  };
}

/** Without the noise of binary fractions, which a field shows as soon as it is used. */
export const tidy = (value: number): number => roundHalfUp(value, 10);
