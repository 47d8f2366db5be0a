/*
 * Holds one-to-one meetings and their write locks in memory, with example meetings dated relative
 * to the clock when the object is made. Reads start from the meetings `me` takes part in, sorted
 * latest first, and go out with the people and the locks held by others. A writer must not be shut
 * out by somebody else's lock, and an update must also prove that it knows the newest version.
 * Creating and updating both end by taking or renewing the writer's lock, which lasts until it is
 * released or runs out.
 */
import { randomUUID } from 'node:crypto';
import type { Clock } from '../frame/clock';
import { managersOf, reportsOf } from '../workforce';
import { listedPeople, performanceId } from './performance-people';

const DAY = 24 * 60 * 60_000;
const LOCK = 15 * 60_000;
const PAGE = 10;

interface Topic {
  readonly title?: string | null;
  readonly notes?: string | null;
}
interface Meeting {
  readonly id: string;
  readonly participants: readonly string[];
  schedule: { readonly startAt: string; readonly endAt?: string | null };
  title: string;
  topics: readonly Topic[];
  readonly templateId?: string | null;
  readonly erasure?: { readonly type: number; readonly category: string } | null;
  readonly createdBy: string;
  readonly createdAt: string;
  updatedAt: string;
}
interface Change {
  readonly title?: string | null;
  readonly participants?: readonly string[] | null;
  readonly schedule: Meeting['schedule'];
  readonly topics?: readonly Topic[] | null;
  readonly templateId?: string | null;
}

/**
 * Page numbers start at 0, and an empty result has 0 pages. With 21 entries and a size of 10,
 * totalPages is 3.
 */
export const pageInfo = (total: number, number = 0, size = PAGE) => ({
  number,
  size,
  totalElements: total,
  totalPages: Math.ceil(total / size),
});

const maya = '100245';
const weekly = [
  ['Forecast for the spring promotion', 'Add 8 % for the two weeks before Easter.'],
  ['Training plan', 'Advanced planning course in May.'],
  ['Raw material shortages', 'Second supplier for glass jars is on trial.'],
  ['Handover of line 4', 'Tom takes over from the 25th.'],
] as const;

/** The meetings that Maya has had and will have: by the day, counted from today, and with whom. */
const history: readonly (readonly [days: number, eeid: string, title: string, topics: readonly Topic[]])[] = [
  [
    1,
    '100112',
    'Goals for the second quarter',
    [{ title: 'Overtime', notes: 'Bring the figures of the packaging lines.' }],
  ],
  [-13, '100112', '', [{ title: 'Staffing', notes: 'One more planner from June on.' }]],
  [0, '100311', '', [{ title: 'Week ahead', notes: 'Who covers Thursday?' }]],
  ...Array.from({ length: 12 }, (_, week) => {
    // The four topics repeat over twelve weeks: weeks 0, 4 and 8 share the first one. The days run
    // from -7 to -84.
    const [title, notes] = weekly[week % weekly.length]!;
    return [-7 * (week + 1), '100311', week === 0 ? 'Weekly talk' : '', [{ title, notes }]] as const;
  }),
  [-3, '100318', '', [{ title: 'Shift change', notes: 'Works better with a list.' }]],
  [-30, '100130', 'Packaging and planning', [{ title: 'New pallets', notes: 'Sizes are final.' }]],
];

/** One-to-one meetings as the performance service keeps them. */
export class Meetings {
  private readonly all: Meeting[];
  /**
   * Keyed by meeting id. A lock that has run out may stay in the map, so ask isFreeFor instead of
   * testing whether an entry exists.
   */
  private readonly locks = new Map<string, { readonly holder: string; readonly until: number }>();

  constructor(private readonly clock: Clock) {
    this.all = history.map(([days, eeid, title, topics], index) => {
      // Offsets are whole 24-hour steps from the present moment, so meetings start at the current
      // time of day, not at midnight.
      const startAt = new Date(clock.now().getTime() + days * DAY).toISOString();
      const createdAt = new Date(clock.now().getTime() - 100 * DAY).toISOString();
      return {
        id: `M${index + 1}`,
        participants: [performanceId(maya), performanceId(eeid)],
        schedule: { startAt, endAt: startAt },
        title,
        topics,
        erasure: days === -28 ? { type: 1, category: 'RETENTION' } : null,
        createdBy: performanceId(maya),
        createdAt,
        updatedAt: createdAt,
      };
    });
    // Tom writes in his, until he is done
    const toms = this.all.find(({ participants }) => participants.includes(performanceId('100318')));
    // Set directly and not through lock, since the holder here is a fixed participant and not a
    // caller.
    if (toms) this.locks.set(toms.id, { holder: performanceId('100318'), until: this.now() + LOCK });
  }

  /** The latest first. */
  with(me: string, participant?: string | null, number = 0, size = PAGE) {
    // Without a participant, null included, all meetings of the user stay in.
    const found = this.of(me).filter(({ participants }) => !participant || participants.includes(participant));
    return this.answer(me, found.slice(number * size, (number + 1) * size), pageInfo(found.length, number, size));
  }

  /** With each person the meeting that comes or was last. */
  nearest(me: string, viewType: string) {
    // Relies on a performance id ending in the six-digit employee number, which the workforce
    // lookups need.
    const eeid = me.slice(-6);
    const managers = managersOf(eeid)
      .slice(0, 1)
      .map((manager) => performanceId(manager.eeid));
    const reports = reportsOf(eeid).map((report) => performanceId(report.eeid));
    const mine = this.of(me);
    // The same person appears once per shared meeting here; the Set below reduces that to one
    // entry each.
    const others = mine.flatMap(({ participants }) => participants.filter((id) => id !== me));
    const people = {
      MY_MANAGER: managers,
      MY_SUBORDINATES: reports,
      EVERYONE_ELSE: [...new Set(others)].filter((id) => ![...managers, ...reports].includes(id)),
    }[viewType];
    if (!people) throw new Error(`There is no view ${viewType}`);
    // mine is sorted latest first, so find returns the meeting with the latest start: with one
    // tomorrow and one 13 days ago, tomorrow's wins. People without a meeting drop out through the
    // empty array.
    const meetings = people.flatMap((id) => mine.find(({ participants }) => participants.includes(id)) ?? []);
    const { _embedded, page } = this.answer(me, meetings, pageInfo(meetings.length));
    // Replaces the people drawn from the meetings by the whole group, so that those without any
    // meeting are listed too.
    return { _embedded: { ..._embedded, people: listedPeople(people) }, page };
  }

  /**
   * A meeting of other people gives the same error as an unknown id.
   */
  find(me: string, id: string): Meeting {
    const meeting = this.of(me).find((one) => one.id === id);
    if (!meeting) throw new Error('No such check-in');
    return meeting;
  }

  create(me: string, { title, participants, topics, schedule, templateId }: Change) {
    // Optional chaining lets a missing or null list fail this test with the same error.
    if (participants?.length !== 2 || !participants.includes(me)) throw new Error('A check-in is between two people');
    const at = this.clock.now().toISOString();
    const meeting: Meeting = {
      id: randomUUID(),
      participants,
      schedule,
      title: title ?? '',
      topics: topics ?? [],
      templateId,
      createdBy: me,
      createdAt: at,
      updatedAt: at,
    };
    this.all.push(meeting);
    return this.saved(me, meeting);
  }

  /**
   * Title and topics that are left out are emptied, not kept. Participants and templateId of the
   * change are not applied.
   */
  update(me: string, id: string, { title, topics, schedule }: Change, updatedAtOrBefore: string) {
    const meeting = this.find(me, id);
    if (!this.isFreeFor(me, id)) throw new Error('Somebody else is writing');
    // The caller names the version it has read. An equal timestamp passes; a later one on the
    // meeting means that another save came in between. Both have to be ISO strings of the same
    // form, because they are compared as text.
    if (meeting.updatedAt > updatedAtOrBefore) throw new Error('The check-in was changed meanwhile');
    meeting.title = title ?? '';
    meeting.topics = topics ?? [];
    meeting.schedule = schedule;
    // Moves forward by at least one millisecond, even if the clock stands still: a second save at
    // 10:00:00.000 is stamped 10:00:00.001. Otherwise two versions could share a timestamp and the
    // check above would miss a change.
    meeting.updatedAt = new Date(Math.max(this.now(), Date.parse(meeting.updatedAt) + 1)).toISOString();
    return this.saved(me, meeting);
  }

  delete(me: string, id: string) {
    if (!this.isFreeFor(me, id)) throw new Error('Somebody else is writing');
    // find throws before splice runs, so indexOf never yields -1 here, which would remove the last
    // meeting.
    this.all.splice(this.all.indexOf(this.find(me, id)), 1);
    return { id };
  }

  /**
   * available is also true for the holder, so it can come together with a lockUntil. A lock that
   * has run out reports null.
   */
  lockOf(me: string, id: string) {
    const until = this.locks.get(this.find(me, id).id)?.until ?? 0;
    return { id, available: this.isFreeFor(me, id), lockUntil: until > this.now() ? this.utc(until) : null };
  }
  /**
   * Does not throw when somebody else holds the lock; the caller has to look at available in the
   * result. For the present holder it starts the 15 minutes anew.
   */
  lock(me: string, id: string) {
    if (this.isFreeFor(me, id)) this.locks.set(this.find(me, id).id, { holder: me, until: this.now() + LOCK });
    return this.lockOf(me, id);
  }
  unlock(me: string, id: string) {
    if (!this.isFreeFor(me, id)) throw new Error('Somebody else is writing');
    this.locks.delete(id);
    return { id };
  }

  /**
   * Returns the new updatedAt, which the caller needs for its next update, along with the state of
   * the lock.
   */
  private saved(me: string, { id, createdAt, updatedAt }: Meeting) {
    return { ...this.lock(me, id), createdAt, updatedAt };
  }
  /**
   * filter copies, so sorting does not reorder the stored meetings.
   */
  private of(me: string): Meeting[] {
    return this.all
      .filter(({ participants }) => participants.includes(me))
      .sort((one, other) => (one.schedule.startAt < other.schedule.startAt ? 1 : -1));
  }
  private answer(me: string, meetings: readonly Meeting[], page: ReturnType<typeof pageInfo>) {
    const people = listedPeople(meetings.flatMap(({ participants }) => participants));
    // Lists only locks that shut this user out; their own do not appear.
    const activeCheckinLocks = meetings.map(({ id }) => id).filter((id) => !this.isFreeFor(me, id));
    return { _embedded: { checkInList: meetings, people, activeCheckinLocks }, page };
  }
  /**
   * A lock ends at the very millisecond of until, and its holder is never shut out by it.
   */
  private isFreeFor(me: string, id: string): boolean {
    const lock = this.locks.get(id);
    return !lock || lock.holder === me || lock.until <= this.now();
  }
  private now(): number {
    return this.clock.now().getTime();
  }
  /** Without a zone, as the service writes it. */
  private utc(millis: number): string {
    return new Date(millis).toISOString().replace('Z', '');
  }
}
