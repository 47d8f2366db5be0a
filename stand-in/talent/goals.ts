/*
 * Works out the goals of an employee anew at each call from two fixed tables, and stores nothing
 * but progress that was set. `of` joins the goals that everybody has with the one shared by the
 * manager's team. `find`, `assignees` and `ofTeam` build on each other and end in `of`, so a
 * change through `setProgress` shows in the person's own list and in the team's average alike.
 */
import { problem } from '../frame/answer';
import { type Employee, findEmployee, reportsOf } from '../workforce';

const DAY = 24 * 3600 * 1000;
/**
 * A date without a time is read as UTC and written as UTC, so changes of the clock in summer don't
 * move the day: 2024-02-28 and 2 days give 2024-03-01.
 */
export const daysFrom = (today: string, days: number): string =>
  new Date(Date.parse(today) + days * DAY).toISOString().slice(0, 10);

/**
 * `progress` is where a goal starts, until some is set. It isn't held to 100: one of the goals
 * below starts at 120.
 */
interface Goal {
  readonly id: number;
  readonly title: string;
  readonly description: string | null;
  readonly canUpdateProgress: boolean;
  /** Days from today. */
  readonly dueIn: number | null;
  readonly progress: number;
}

const safety = `<p>Nobody gets hurt on our lines. That takes all of us, on every shift:</p>
<ul><li>Report every near miss on the day on which it happens.</li>
<li>Walk the line before the shift begins, and write down what is in the way.</li>
<li>Lock out a machine before anybody reaches into it, also for a moment.</li>
<li>Ask for help with everything that weighs more than 20&nbsp;kg.</li></ul>
<p>The <a href="https://northlake.example/safety">safety pages</a> tell more.</p><script>alert("no")</script>`;

/** Everybody has these; the last two only tell that a list can be longer than its section. */
const own: readonly Omit<Goal, 'id'>[] = [
  {
    title: 'Plan the week by Thursday noon',
    description: '<p>So that the lines know what comes & the trucks are booked in time.</p>',
    canUpdateProgress: true,
    dueIn: 42,
    progress: 40,
  },
  {
    title: 'Cut changeover time by a tenth',
    description: safety,
    canUpdateProgress: true,
    dueIn: 97,
    progress: 0,
  },
  { title: 'Learn the new planning tool', description: null, canUpdateProgress: true, dueIn: null, progress: 120 },
  {
    title: 'Visit two suppliers',
    description: '<p>Your manager keeps the progress of this one.</p>',
    canUpdateProgress: false,
    dueIn: 180,
    progress: 50,
  },
  { title: 'Write down how stocktaking works', description: null, canUpdateProgress: true, dueIn: 12, progress: 75 },
];

/**
 * By the `eeid` of the manager. There is no progress here, since each member of the team has their
 * own.
 */
const teamGoals: Readonly<Record<string, Omit<Goal, 'progress'>>> = {
  '100245': {
    id: 901,
    title: 'No line waits for material',
    description: '<p>Everybody looks two days ahead.</p>',
    canUpdateProgress: true,
    dueIn: 60,
  },
  '100130': { id: 902, title: 'A year without accidents', description: safety, canUpdateProgress: true, dueIn: 120 },
};

/**
 * Undefined without a manager as well as for a manager whose team shares no goal; the empty key
 * finds nothing in the table.
 */
export const sharedGoalOf = ({ manager }: Employee): number | undefined => teamGoals[manager ?? '']?.id;

/** Somebody who has no goals at all. */
const WITHOUT_GOALS = ['100402', '100101'];
export const hasGoals = ({ eeid }: Employee): boolean => !WITHOUT_GOALS.includes(eeid);

/** The same goal has its own progress for each who has it. */
export class Goals {
  /**
   * The key is the employee and the goal, so one shared goal has a separate entry for each person.
   */
  private readonly progress = new Map<string, number>();

  /**
   * A function and not a date, so that due dates follow the current day at each call.
   */
  constructor(private readonly today: () => string) {}

  of(employee: Employee) {
    if (!hasGoals(employee)) return [];
    const { eeid, manager } = employee;
    const shared = teamGoals[manager ?? ''];
    // The id of an own goal comes from its place: the third goal of 100245 is 1002452. Moving
    // goals in the table therefore moves stored progress to others, and there is room for ten, as
    // an eleventh would get the id of the first goal of 100246.
    const all: readonly Goal[] = [
      ...own.map((goal, at) => ({ ...goal, id: Number(eeid) * 10 + at })),
      ...(shared ? [{ ...shared, progress: this.firstProgress(eeid) }] : []),
    ];
    // Somebody without a manager counts as the creator of their own goals.
    const creator = findEmployee(manager ?? eeid)!;
    // `dueIn` and `progress` are taken out and replaced by a date and the current value. With `??`
    // a stored 0 stays 0 and doesn't fall back to the start.
    return all.map(({ dueIn, progress, ...goal }) => ({
      ...goal,
      percentComplete: this.progress.get(`${eeid} ${goal.id}`) ?? progress,
      dueDate: dueIn === null ? null : daysFrom(this.today(), dueIn),
      createdByEeid: creator.eeid,
      createdByPreferredName: creator.preferredName ?? null,
      createdByFirstName: creator.firstName,
      createdByLastName: creator.lastName,
    }));
  }

  find(employee: Employee, id: string | number | undefined) {
    // The id may be text, and a missing one becomes NaN, which equals no id and ends in the 404.
    const found = this.of(employee).find((goal) => goal.id === Number(id));
    if (!found) throw problem(404, 'No such goal');
    return found;
  }

  /**
   * Stores the number as given. That the goal exists, may be updated and has a sensible percentage
   * is for the caller to settle first.
   */
  setProgress({ eeid }: Employee, id: number, percent: number): void {
    this.progress.set(`${eeid} ${id}`, percent);
  }

  ofTeam(manager: string) {
    const shared = teamGoals[manager];
    if (!shared) return [];
    const { dueIn: _, ...goal } = shared;
    const shares = this.assignees(manager).map(({ percentComplete }) => percentComplete);
    // Shares of 0, 25, 60 and 100 add up to 185, which over 4 is 46.25 and rounds to 46, with one
    // assignee without progress.
    return [
      {
        ...goal,
        percentComplete: Math.round(shares.reduce((sum, share) => sum + share, 0) / shares.length),
        assigneesCount: shares.length,
        assigneesWithoutProgressCount: shares.filter((share) => share === 0).length,
      },
    ];
  }

  /** By name. */
  assignees(manager: string) {
    // Counts on the manager having a shared goal, which `ofTeam` checks before it calls.
    const { id } = teamGoals[manager]!;
    return reportsOf(manager)
      .filter(({ status }) => status !== 'T')
      .map((employee) => ({
        eeid: employee.eeid,
        preferredName: employee.preferredName ?? null,
        firstName: employee.firstName,
        lastName: employee.lastName,
        percentComplete: this.find(employee, id).percentComplete,
      }))
      .sort((a, b) => `${a.lastName} ${a.firstName}`.localeCompare(`${b.lastName} ${b.firstName}`));
  }

  private firstProgress(eeid: string): number {
    // Made from the id, so it is the same at each call without being stored: 100245 leaves 1 when
    // divided by 4 and starts at 25.
    return [0, 25, 60, 100][Number(eeid) % 4]!;
  }
}
