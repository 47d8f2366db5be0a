import type { Clock } from '../frame/clock';
import type { Employee } from '../workforce';

interface Code {
  readonly code: string;
  readonly description?: string;
}

/** How an employment has ended or will end. */
export interface Departure {
  readonly terminationDate: string;
  readonly lastDayWorked: string | null;
  readonly paidThroughDate: string | null;
  readonly terminationReasonCode: Code;
  readonly terminationTypeCode: Code;
  readonly eligibleForRehire: boolean;
  readonly eligibleForSeverance: boolean;
  readonly isCobraQualifyingEvent: boolean;
  readonly cobraReasonCode: Code | null;
  readonly cobraDate: string | null;
  readonly notes: string;
}

let clock: Clock | undefined;
const departures = new Map<string, Departure>();

/** Kept for the whole process, as all that is known of people: it runs one world at a time. */
export function startDepartures(now: Clock): void {
  clock = now;
  departures.clear();
}

export const recordDeparture = ({ eeid }: Employee, departure: Departure): void => void departures.set(eeid, departure);

export function departureOf({ eeid, status, terminationDate }: Employee): Departure | null {
  const known = departures.get(eeid);
  if (known || status !== 'T' || !terminationDate) return known ?? null;
  const date = `${terminationDate}T00:00:00`;
  return {
    terminationDate: date,
    lastDayWorked: date,
    paidThroughDate: date,
    terminationReasonCode: { code: 'RESIG', description: 'Resignation' },
    terminationTypeCode: { code: 'V', description: 'Voluntary' },
    eligibleForRehire: true,
    eligibleForSeverance: false,
    isCobraQualifyingEvent: true,
    cobraReasonCode: { code: 'TERM', description: 'End of employment' },
    cobraDate: date,
    notes: 'Moved to Oregon. Keys and badge are back.',
  };
}

/** Who leaves next month still works here. */
export function statusOf(employee: Employee): string {
  const departure = departures.get(employee.eeid);
  const hasLeft = !!departure && departure.terminationDate.slice(0, 10) <= (clock?.today() ?? '');
  return hasLeft ? 'T' : (employee.status ?? 'A');
}
