/*
 * Makes the time-off requests that a world starts with and tells who is away on a day.
 * firstRequests places them relative to the given day, by fixed offsets and by each person's
 * position, so the same day gives the same requests. absenceOn finds something only after
 * showRequests has stored a list for that world.
 */
import type { World } from '../../frame/world';
import { type SelmoPerson, selmoManager, selmoStaff } from './selmo-people';

export interface TimeOffType {
  readonly name: string;
  readonly locName: string;
  readonly fullDay: boolean;
  readonly payCurrent: boolean;
  readonly commentRequired?: boolean;
}
export const TYPES: readonly TimeOffType[] = [
  { name: 'VAC', locName: 'Vacation', fullDay: false, payCurrent: true },
  { name: 'SICK', locName: 'Sick leave', fullDay: false, payCurrent: false },
  { name: 'JURY', locName: 'Jury duty', fullDay: true, payCurrent: false, commentRequired: true },
];
/**
 * Keyed by the name of a type. Only SICK has an entry, so a lookup for another type gives
 * undefined.
 */
export const REASONS: Readonly<Record<string, readonly { name: string; locName: string; desc: string | null }[]>> = {
  SICK: [
    { name: 'ILL', locName: 'Illness', desc: null },
    { name: 'DOC', locName: 'Doctor’s appointment', desc: null },
  ],
};

export interface Day {
  readonly id: number;
  /** "2024-05-01" */
  readonly date: string;
  /**
   * Each day has a status of its own, so one request can be approved in part.
   */
  status: string;
  readonly type: { readonly name: string; readonly locName: string };
  readonly fullDay: boolean;
  /**
   * Times are four digits, such as "0800", and count only if fullDay is false.
   */
  readonly from?: string | null;
  readonly to?: string | null;
  readonly reason?: object | null;
  readonly payInAdv?: boolean | null;
  readonly empComment?: string;
  readonly submittedDate: string;
  conclusionComment?: string | null;
  conclusionDate?: string | null;
  conclusionEmployeeApprover?: { readonly fullname: string } | null;
}
export interface Request {
  readonly id: number;
  readonly person: SelmoPerson;
  readonly days: readonly Day[];
}

const DAY = 86_400_000;
/**
 * A date without a time is read as UTC and written as UTC, so neither the server's zone nor a
 * clock change can move the day. Negative numbers go back.
 */
export const daysFrom = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * DAY).toISOString().slice(0, 10);
/** The same day, or the Monday after it. */
export const workDay = (day: string): string => {
  // Saturday 2024-03-16 moves by 2 and Sunday 2024-03-17 by 1, both to Monday 2024-03-18.
  const weekday = new Date(Date.parse(day)).getUTCDay();
  return daysFrom(day, weekday === 6 ? 2 : weekday === 0 ? 1 : 0);
};

export const hoursOf = ({ fullDay, from, to }: Pick<Day, 'fullDay' | 'from' | 'to'>): number => {
  if (fullDay || !from || !to) return fullDay ? 8 : 0;
  const hours = (time: string) => Number(time.slice(0, 2)) + Number(time.slice(2)) / 60;
  // Adding 24 before the remainder carries a time span over midnight: 2200 to 0600 is -16, then 8.
  // Equal times give 0.
  return (hours(to) - hours(from) + 24) % 24;
};

/** Own ones of the manager, and one of each of the staff. */
export function firstRequests(today: string): Request[] {
  const request = (
    id: number,
    person: SelmoPerson,
    start: number,
    statuses: readonly string[],
    submitted: number,
    type = TYPES[0]!,
  ): Request => {
    // One day early, because the loop steps forward before it makes each day. Every step goes on
    // from the last day made, so two days that start on a Friday are that Friday and the Monday.
    let date = daysFrom(today, start - 1);
    const days = statuses.map((status, at): Day => {
      date = workDay(daysFrom(date, 1));
      // CANCEL_PENDING ends the same way, so it too gets no conclusion.
      const isDecided = !status.endsWith('PENDING');
      return {
        id: id * 10 + at,
        date,
        status,
        type: { name: type.name, locName: type.locName },
        fullDay: true,
        empComment: at === 0 ? 'A few days away' : '',
        submittedDate: daysFrom(today, -submitted),
        ...(isDecided && {
          conclusionComment: 'Enjoy your time',
          conclusionDate: daysFrom(today, -submitted + 1),
          conclusionEmployeeApprover: {
            fullname: person === selmoManager ? 'Castellanos, Ruth' : selmoManager.fullname,
          },
        }),
      };
    });
    return { id, person, days };
  };
  // The helper makes full days only, so this request is copied below with two hours in the
  // morning.
  const doctor = request(506, selmoManager, 22, ['APPROVED'], 2, TYPES[1]);
  const own = [
    { ...doctor, days: doctor.days.map((day) => ({ ...day, fullDay: false, from: '0800', to: '1000' })) },
    request(505, selmoManager, 40, ['PENDING', 'PENDING'], 3),
    request(504, selmoManager, 75, ['APPROVED', 'PENDING'], 10),
    request(503, selmoManager, 25, ['REJECTED'], 20, TYPES[2]),
    request(502, selmoManager, -100, ['APPROVED', 'APPROVED'], 130),
  ];
  const statuses = [['PENDING', 'PENDING'], ['PENDING'], ['APPROVED', 'PENDING'], ['APPROVED'], ['CANCEL_PENDING']];
  // The position decides everything: the person at 3 gets id 703, a start 31 days ahead, one
  // approved day, and a submission 4 days ago.
  const ofStaff = selmoStaff.map((person, at) =>
    request(700 + at, person, 10 + ((at * 7) % 70), statuses[at % statuses.length]!, 1 + (at % 9)),
  );
  return [...own, ...ofStaff];
}

/**
 * Weak, so that the stored requests don't keep a world in memory.
 */
const known = new WeakMap<World, readonly Request[]>();
/** For those who plan the work: they have to know who is away. */
export const showRequests = (world: World, requests: readonly Request[]) => known.set(world, requests);
/**
 * People are compared by identity, so a copy of a person finds nothing. A day whose cancellation
 * is waiting or was rejected still counts as away; a pending request doesn't.
 */
export const absenceOn = (world: World, person: SelmoPerson, date: string): Day | undefined =>
  known
    .get(world)
    ?.filter((request) => request.person === person)
    .flatMap(({ days }) => days)
    .find((day) => day.date === date && ['APPROVED', 'CANCEL_PENDING', 'CANCEL_REJECTED'].includes(day.status));
