/*
 * Keeps tasks agreed between two people in one in-memory list, filled from a fixed table when the
 * object is made. Reading filters, sorts and pages that list; writing checks the new content first
 * and then changes the stored objects themselves. The caller's own id comes in as `me`, and an
 * item can be reached only by its assignee or its subject. Due dates are ISO strings in UTC, so
 * they are compared and sorted as plain text.
 */
import { randomUUID } from 'node:crypto';
import type { Clock } from '../frame/clock';
import { pageInfo } from './check-in-meetings';
import { listedPeople, performanceId } from './performance-people';

interface Item {
  readonly id: string;
  title: string;
  assignee: string;
  subject: string;
  dueDate: string | null;
  completedAt: string | null;
  isDeleted: boolean;
}
/**
 * What a caller sends to create or update. A dueDate or completedAt that is left out counts as
 * null, not as "unchanged".
 */
type Change = Pick<Item, 'title' | 'assignee' | 'subject'> & Partial<Pick<Item, 'dueDate' | 'completedAt'>>;
interface Filter {
  readonly assignee?: string;
  readonly assigneeOrSubject?: string;
  readonly subject?: string;
  readonly dueDateIsAtOrAfter?: string;
  readonly dueDateIsAtOrBefore?: string;
  readonly dueDateIsBefore?: string;
  readonly completed?: boolean;
  readonly includeNoDueDate?: boolean;
  readonly page?: number;
  readonly size?: number;
}

/** Who does what for whom; the day it is due, and the day it was done, counted from today. */
const agreed: readonly (readonly [title: string, by: string, to: string, due: number | null, done?: number])[] = [
  ['Send the overtime figures of February', '100245', '100112', -4],
  ['Order the glass jars of the trial', '100245', '100311', 0],
  ['Book the planning course for Priya', '100245', '100311', 6],
  ['Write down how line 4 is handed over', '100245', '100318', null],
  ['Draft the forecast for Easter', '100311', '100245', 2],
  ['List the shifts that need a substitute', '100318', '100245', -1],
  ['Approve the extra planner', '100112', '100245', 20],
  ['Share the supplier list', '100245', '100311', -20, -21],
  ['Clean up the old schedules', '100311', '100245', -10, -12],
];

/** What people have agreed to do for each other. */
export class ActionItems {
  private readonly all: Item[];

  constructor(private readonly clock: Clock) {
    this.all = agreed.map(([title, by, to, due, done], index) => ({
      id: `A${index + 1}`,
      title,
      assignee: performanceId(by),
      subject: performanceId(to),
      dueDate: due === null ? null : this.dayEnd(due),
      completedAt: done === undefined ? null : this.dayEnd(done),
      isDeleted: false,
    }));
  }

  list(me: string, filter: Filter) {
    const { page = 0, size = 20, ...wanted } = filter;
    // filter returns a new array, so sorting it leaves the stored order alone. A missing date is
    // compared as '9', which comes after ISO dates of years like 2025 and so puts undated items
    // last.
    const found = this.all
      .filter((item) => !item.isDeleted && [item.assignee, item.subject].includes(me) && fits(item, wanted))
      .sort((one, other) => ((one.dueDate ?? '9') < (other.dueDate ?? '9') ? -1 : 1));
    // Pages count from 0: page 1 of size 20 holds the items at 20 to 39. The total is taken before
    // this cut, while people covers this page alone.
    const actionItemList = found.slice(page * size, (page + 1) * size);
    const people = listedPeople(actionItemList.flatMap(({ assignee, subject }) => [assignee, subject]));
    return { _embedded: { actionItemList, people }, page: pageInfo(found.length, page, size) };
  }

  create(me: string, { dueDate = null, ...rest }: Change) {
    this.check(me, rest);
    // completedAt stands after the spread, so a new item starts undone even when the caller sends
    // a completion date.
    const item: Item = { ...rest, id: randomUUID(), dueDate, completedAt: null, isDeleted: false };
    this.all.push(item);
    return item;
  }

  /**
   * Replaces, does not patch: changing only the title still means sending both dates again, or
   * they are cleared. Both check and find can throw before anything is written.
   */
  update(me: string, id: string, { dueDate = null, completedAt = null, ...rest }: Change) {
    this.check(me, rest);
    return Object.assign(this.find(me, id), rest, { dueDate, completedAt });
  }

  /**
   * Only sets a mark, so passing false brings the item back. That works because find, unlike list,
   * does not skip deleted items.
   */
  delete(me: string, id: string, isDeleted: boolean) {
    this.find(me, id).isDeleted = isDeleted;
    return { id };
  }

  private find(me: string, id: string): Item {
    const item = this.all.find((one) => one.id === id && [one.assignee, one.subject].includes(me));
    if (!item) throw new Error('No such action item');
    return item;
  }

  /**
   * The user must be one side and somebody else the other: for user X, X to Y and Y to X pass,
   * while X to X and Y to Z throw.
   */
  private check(me: string, { title, assignee, subject }: Change): void {
    if (!title || title.length > 1000) throw new Error('The title is missing or too long');
    if (assignee === subject || ![assignee, subject].includes(me))
      throw new Error('It is between the user and one other');
  }

  private dayEnd(days: number): string {
    const [year, month, day] = this.clock.today().split('-').map(Number);
    // Date carries days over the end of a month: 30 March plus 2 is day 32, which becomes 1 April.
    // The time is the last millisecond in the local zone, so the UTC string can show another hour
    // or date.
    return new Date(year!, month! - 1, day! + days, 23, 59, 59, 999).toISOString();
  }
}

function fits(item: Item, filter: Omit<Filter, 'page' | 'size'>): boolean {
  const { assignee, subject, assigneeOrSubject, completed, includeNoDueDate } = filter;
  const { dueDateIsAtOrAfter: from, dueDateIsAtOrBefore: to, dueDateIsBefore: before } = filter;
  const due = item.dueDate;
  // An undated item matches no range. Unless includeNoDueDate decides it, such an item shows only
  // when no date limit is set.
  const isInTime = due
    ? (!from || due >= from) && (!to || due <= to) && (!before || due < before)
    : (includeNoDueDate ?? !(from || to || before));
  return (
    (!assignee || item.assignee === assignee) &&
    (!subject || item.subject === subject) &&
    (!assigneeOrSubject || [item.assignee, item.subject].includes(assigneeOrSubject)) &&
    (completed === undefined || completed === !!item.completedAt) &&
    isInTime
  );
}
