/*
 * Works out who works when, from a fixed pattern and without storing it: the same person and date
 * give the same shifts until something changes them. Changed days are stored whole and replace the
 * pattern, and open shifts that were claimed are remembered by their ids. Absences come from the
 * time-off requests and are laid over the pattern. All moments are wall-clock times treated as
 * UTC, so the arithmetic with whole days holds without regard to time zones.
 */
import type { World } from '../../frame/world';
import { workOptions } from './selmo';
import { type SelmoPerson, TEAMS, selmoManager, shiftHoursOf } from './selmo-people';
import { absenceOn } from './selmo-requests';

const DAY = 86_400_000;
/**
 * Days since 1970, a whole number because a bare date is parsed as midnight UTC: 1970-01-02 gives
 * 1. dateOf is the way back.
 */
const numberOf = (date: string): number => Date.parse(date) / DAY;
const dateOf = (number: number): string => new Date(number * DAY).toISOString().slice(0, 10);
/**
 * 0 is Sunday and 6 is Saturday.
 */
const weekdayOf = (date: string): number => new Date(Date.parse(date)).getUTCDay();
/** What the clock on the wall shows, in milliseconds, as if Greenwich had told it. */
const at = (date: string, time: string): number => Date.parse(`${date}T${time}:00.000Z`);

/**
 * Both times are null for a whole day of absence. An absence for part of a day has times and an
 * ltaDetail, with absent still true, so test absent and not the times to tell work from absence.
 */
export interface Shift {
  readonly workDate: number;
  readonly startTime: number | null;
  readonly endTime: number | null;
  readonly absent: boolean;
  readonly absentTimeCode: string | null;
  readonly ltaDetail?: { readonly timeCode: string };
  readonly details: readonly object[];
  readonly [text: string]: unknown;
}
export interface OpenShift {
  readonly workDate: number;
  readonly startTime: number;
  readonly endTime: number;
  readonly jobString: string;
  readonly teamString: string;
  readonly activity: string;
  readonly comment: string;
  readonly shiftIds: readonly number[];
  readonly bbShiftType: string;
}

/**
 * These lists must exist in workOptions under just these names; the exclamation marks check
 * nothing at run time.
 */
const jobs = workOptions['jobs']!;
const departments = workOptions['departments']!;
const projects = workOptions['projects']!;
const ACTIVITIES = [
  { name: 'LINE', locName: 'On the line' },
  { name: 'CHECK', locName: 'Final inspection' },
];

/** Who works when. Claims and swaps change it. */
export class ShiftBook {
  /**
   * The key is the person's name and the date, the value the complete list for that day. An empty
   * list is a change too and means no shift.
   */
  private readonly changed = new Map<string, readonly Shift[]>();
  private readonly taken = new Set<number>();
  /**
   * Fixed when the book is made, so the seven-day pattern and the holiday don't shift when the
   * clock moves on.
   */
  private readonly firstDay: number;

  constructor(private readonly world: World) {
    this.firstDay = numberOf(world.clock.today());
  }

  /**
   * The order of the checks decides what wins: a full day off hides even a changed day, and a
   * changed day goes before the sick leave, the pattern and a part-day absence.
   */
  shiftsOf(person: SelmoPerson, date: string): readonly Shift[] {
    const absence = absenceOn(this.world, person, date);
    if (absence && absence.fullDay) return [this.absence(date, absence.type.locName)];
    const changed = this.changed.get(`${person.name}|${date}`);
    if (changed) return changed;
    // Somebody marked absent is on sick leave on the book's first day only; afterwards the pattern
    // holds.
    if (person.status === 'absent' && numberOf(date) === this.firstDay) return [this.absence(date, 'Sick leave')];
    if (!this.worksOn(person, date)) return [];
    const [start, end] = shiftHoursOf(person);
    // Times as HH:MM compare correctly as text. A piece without length is dropped, so an absence
    // that begins with the shift leaves no work before it.
    const work = (from: string, to: string) => (from < to ? [this.shift(person, date, from, to)] : []);
    if (!absence?.from || !absence.to) return work(start, end);
    // Requests hold times as four digits: 0930 becomes 09:30.
    const [from, to] = [absence.from, absence.to].map((time) => `${time.slice(0, 2)}:${time.slice(2)}`) as [
      string,
      string,
    ];
    const ltaDetail = { timeCode: absence.type.locName };
    const away = { ...this.absence(date, null), startTime: at(date, from), endTime: at(date, to), ltaDetail };
    // Hours from 08:00 to 16:00 with an absence from 10:00 to 12:00 give three entries: work until
    // 10:00, the absence, and work from 12:00.
    return [...work(start, from), away, ...work(to, end)];
  }

  /**
   * The list replaces the whole day, so a caller who wants to add a shift has to pass the present
   * ones as well.
   */
  setShifts(person: SelmoPerson, date: string, shifts: readonly Shift[]): void {
    this.changed.set(`${person.name}|${date}`, shifts);
  }

  /** Two on a Wednesday evening, one on a Saturday. */
  openShiftsOn(date: string): readonly OpenShift[] {
    // Dates as YYYY-MM-DD sort as text. Today still has its open shifts, earlier days have none.
    if (date < this.world.clock.today()) return [];
    // The place picks the team and the activity and is the last digit of the id: place 1 on day
    // number 20000 gives 200001. Places must stay below ten, or ids of different days could meet.
    const shift = (place: number, start: string, end: string, job: number, comment: string): OpenShift => ({
      workDate: at(date, '00:00'),
      startTime: at(date, start),
      endTime: at(date, end),
      jobString: jobs[job]!.locName,
      teamString: TEAMS[place]!.locName,
      activity: ACTIVITIES[place]!.locName,
      comment,
      shiftIds: [numberOf(date) * 10 + place],
      bbShiftType: 'OPEN',
    });
    const all =
      weekdayOf(date) === 3
        ? [
            shift(0, '17:00', '21:00', 4, 'A large order has to leave on Thursday morning. Dinner is on us.'),
            shift(1, '14:00', '22:00', 7, ''),
          ]
        : weekdayOf(date) === 6
          ? [shift(0, '08:00', '14:00', 2, 'Stocktaking')]
          : [];
    return all.filter(({ shiftIds }) => !this.taken.has(shiftIds[0]!));
  }
  /**
   * Turns an open shift into one of the manager's. Just the day and the hours are carried over;
   * shift() works out job and team as for the manager's other shifts.
   */
  take(shift: OpenShift): void {
    const date = dateOf(shift.workDate / DAY);
    const time = (moment: number) => new Date(moment).toISOString().slice(11, 16);
    const added = this.shift(selmoManager, date, time(shift.startTime), time(shift.endTime));
    this.setShifts(selmoManager, date, [...this.shiftsOf(selmoManager, date), added]);
    // From here on openShiftsOn leaves the shift out.
    for (const id of shift.shiftIds) this.taken.add(id);
  }

  /** The Friday of the week after the first one. */
  holidayOn(date: string): string | null {
    // Number of the Sunday on or before the first day. If that day is a Wednesday with number 100,
    // Sunday is 97 and the holiday is 109, the Friday of the next week.
    const sunday = this.firstDay - weekdayOf(dateOf(this.firstDay));
    return numberOf(date) === sunday + 12 ? 'Founders’ Day' : null;
  }

  private worksOn(person: SelmoPerson, date: string): boolean {
    if (this.holidayOn(date)) return false;
    if (person === selmoManager) return ![0, 6].includes(weekdayOf(date));
    // Days before the first one give a negative remainder, which the added 7 puts right: the day
    // before it has -1, which becomes 6.
    const place = (((numberOf(date) - this.firstDay) % 7) + 7) % 7;
    // Odd ids are off on places 3 and 4 of the cycle, even ones on 5 and 6. The cycle starts with
    // the book's first day, whatever its weekday.
    return !(Number(person.id) % 2 ? [3, 4] : [5, 6]).includes(place);
  }

  private absence(date: string, absentTimeCode: string | null): Shift {
    const times = { startTime: null, endTime: null };
    return { workDate: at(date, '00:00'), ...times, absent: true, absentTimeCode, details: [] };
  }

  private shift(person: SelmoPerson, date: string, start: string, end: string): Shift {
    // Person and day together choose the job and project, so they vary but come out the same each
    // time the shift is built.
    const number = Number(person.id) + numberOf(date);
    const team = TEAMS.find(({ locName }) => locName === person.homeTeam)!;
    // Number 7 gives job 2 at place 0 and job 0 at place 1, since (7 + 3) % 5 is 0. A number that
    // 3 divides has no project.
    const detail = (place: number, startTime: number, endTime: number) => ({
      startTime,
      endTime,
      job: jobs[(number + place * 3) % 5],
      team,
      dept: departments[Number(person.id) % departments.length],
      project: number % 3 ? projects[number % projects.length] : null,
      docket: null,
      activity: ACTIVITIES[place],
    });
    const [startTime, endTime] = [at(date, start), at(date, end)];
    // Half of the shift, not a fixed hour: 08:00 to 16:00 is split at 12:00. Only Thursdays are
    // split.
    const middle = (startTime + endTime) / 2;
    // now and then somebody changes places at noon
    const details =
      weekdayOf(date) === 4
        ? [detail(0, startTime, middle), detail(1, middle, endTime)]
        : [detail(0, startTime, endTime)];
    // The fields of the shift itself come from its first part, so the second job of a Thursday is
    // found in details alone.
    const [{ job, dept, project }] = details as [(typeof details)[number]];
    return {
      workDate: at(date, '00:00'),
      startTime,
      endTime,
      absent: false,
      absentTimeCode: null,
      details,
      job: job!.locName,
      team: team.locName,
      department: dept!.locName,
      project: project?.locName ?? null,
      docket: null,
    };
  }
}
