/*
 * Builds the time off requests that the product starts with, and holds the codes in which a
 * request's state is written. Dates are counted from the moment handed in, so the mix of coming
 * and past absences stays the same whenever it runs. The result is a plain array of mutable
 * requests, which the receiver keeps and changes in place.
 */
import { reportsOf } from '../../workforce';

export interface Day {
  readonly date: string;
  readonly requestedHours: number;
  /** Where it isn't that of the whole request. */
  readonly requestType?: object;
}
export interface Request {
  readonly id: string;
  readonly eeid: string;
  payCodeId: string;
  description: string;
  comments: string;
  fromDate: string;
  toDate: string;
  requestStatusCode: string;
  requestDetails: readonly Day[];
  readonly alerts?: readonly { readonly title: string; readonly description: string }[];
}

/** Whose people take their time off with this product. */
export const TAVRO_MANAGER = '100130';
export const WORK_DAY_HOURS = 8;
export const PENDING = '0';
export const APPROVED = '1';
export const DECLINED = '-1';
export const CANCEL_PENDING = '-2';
export const CANCELED = '-3';
export const MODIFY_PENDING = '-4';

/** "2024-05-01" as this server writes it */
const written = (iso: string) => `${iso.slice(5, 7)}/${iso.slice(8, 10)}/${iso.slice(0, 4)}`;

const ALERTS = [
  { title: 'Balance too low', description: 'The employee would be 8 hours short.' },
  { title: 'Others are away', description: 'Two people of the same shift are off on these days.' },
];

/** One employee's, more than a page of them, and 25 of a manager's team, of every kind. */
export function firstRequests(now: Date): Request[] {
  // Whole days of 24 hours are added and the date is read in UTC, so a change to summer time can't
  // skip or repeat a day.
  const day = (offset: number) => {
    const date = new Date(now.getTime() + offset * 86_400_000);
    return written(date.toISOString());
  };
  // Both ends count: from 10 and length 3 cover the offsets 10, 11 and 12, hence the -1 in toDate,
  // and make 24 hours.
  const request = (
    id: number,
    from: number,
    length: number,
    requestStatusCode: string,
    eeid = '100311',
    alerts?: Request['alerts'],
  ): Request => ({
    id: `R${id}`,
    eeid,
    alerts,
    payCodeId: id % 4 === 0 ? '2' : '1',
    description: '',
    comments: '',
    fromDate: day(from),
    toDate: day(from + length - 1),
    requestStatusCode,
    requestDetails: Array.from({ length }, (_, at) => ({ date: day(from + at), requestedHours: WORK_DAY_HOURS })),
  });
  // with a picture each: the requests don't tell who has none
  const team = reportsOf(TAVRO_MANAGER).filter(
    ({ coids, status, photo }) => coids.includes('C1') && status !== 'T' && photo,
  );
  const kinds = [PENDING, MODIFY_PENDING, PENDING, CANCEL_PENDING, APPROVED, PENDING, DECLINED, APPROVED];
  return [
    ...Array.from({ length: 25 }, (_, at) => {
      // The kinds repeat after eight, so R100 and R108 are both pending.
      const code = kinds[at % kinds.length]!;
      // The first three get one, two and one alert.
      const alerts = at < 3 ? ALERTS.slice(0, (at % 2) + 1) : undefined;
      // People are taken in turn and repeat if the team has fewer than 25; an empty team would
      // make this throw.
      return request(100 + at, 10 + at * 2, (at % 3) + 1, code, team[at % team.length]!.eeid, alerts);
    }),
    request(35, 28, 3, PENDING),
    request(34, -25, 1, APPROVED),
    ...Array.from({ length: 33 }, (_, at) => request(33 - at, -120 - at * 21, 1, at % 5 === 1 ? DECLINED : APPROVED)),
  ];
}
