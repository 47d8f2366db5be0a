/*
 * Example data for feedback: rounds in which one person asks several others about a topic, with
 * what each has answered so far. Dates are day offsets from today, so whoever reads the list has
 * to turn them into real dates. Most rounds are asked by one employee; in the others that same
 * employee is among those asked, which covers both sides.
 */
import type { Answer } from './feedback-views';

/**
 * Exported because this employee is the centre of the data; the other numbers stay local to the
 * list.
 */
export const maya = '100245';
const [daniel, priya, tom, grace, chloe, leila] = ['100112', '100311', '100318', '100326', '200087', '100130'] as const;

/**
 * One request to one or more people. The entries are not sorted by date, so code that needs an
 * order must sort them.
 */
interface Round {
  readonly by: string;
  /**
   * Not unique: the same topic can be asked again, even with the same context, as with Forecasting
   * 40 and 15 days ago.
   */
  readonly topic: string;
  /** Days, counted from today. */
  readonly asked: number;
  /**
   * Negative when the time is over. Asked at -5 and due at 9 means a span of 14 days, of which
   * nine are left.
   */
  readonly due: number;
  /**
   * Answers are matched by position, and null marks one left out: [4, null] has a number first and
   * no text after it. They are present for each COMPLETED entry, but can also exist earlier, as in
   * the ASSIGNED one with [2, null]. answeredOn is a day offset too and is often missing.
   */
  readonly people: readonly (readonly [
    eeid: string,
    status: string,
    answers?: readonly Answer[],
    answeredOn?: number,
  ])[];
  /**
   * Details that belong to the topic: the skill rounds carry skillName and the project rounds
   * projectName, while the others have none.
   */
  readonly context?: Readonly<Record<string, string>>;
  /** The one who asked has read what came. */
  readonly isSeen?: true;
  /**
   * Concerns the round as a whole, apart from the status of each person. It is given only where
   * the round was cancelled, so readers need a default.
   */
  readonly state?: string;
}

/** What was asked and answered before today. */
export const agreedFeedback: readonly Round[] = [
  {
    by: maya,
    topic: 'T-GENERAL',
    asked: -200,
    due: -186,
    isSeen: true,
    people: [
      [priya, 'COMPLETED', ['You listen before you decide.', 'Tell us earlier when a plan changes.']],
      [leila, 'CLOSED'],
    ],
  },
  {
    by: maya,
    topic: 'T-GENERAL',
    asked: -90,
    due: -76,
    isSeen: true,
    people: [
      [tom, 'COMPLETED', ['The weekly plan is easy to follow.', null]],
      [daniel, 'COMPLETED', ['Reliable figures, always on time.', 'Say no more often.']],
    ],
  },
  {
    by: maya,
    topic: 'T-GENERAL',
    asked: -5,
    due: 9,
    people: [
      [priya, 'COMPLETED', ['You explain why something matters.', 'Shorter meetings, please.'], -2],
      [tom, 'COMPLETED', ['You trust us with our own schedules.', null], -1],
      [grace, 'ASSIGNED'],
      [leila, 'OPEN'],
      [daniel, 'CANCELLED'],
    ],
  },
  {
    by: maya,
    topic: 'T-PULSE',
    asked: -12,
    due: 2,
    isSeen: true,
    people: [
      [priya, 'COMPLETED', [4, 'A board with this week’s priorities.']],
      [tom, 'COMPLETED', [4, null]],
      [grace, 'COMPLETED', [2, 'Fewer changes on Fridays.']],
      [daniel, 'COMPLETED', [3, null]],
      [leila, 'OPEN'],
    ],
  },
  {
    by: maya,
    topic: 'T-ANONYMOUS',
    asked: -20,
    due: 8,
    isSeen: true,
    people: [
      [priya, 'COMPLETED', [4, 'Ask the quiet ones first.']],
      [tom, 'OPEN'],
      [grace, 'COMPLETED', [1, 'Let us finish our sentences.']],
      [daniel, 'COMPLETED', [3, null]],
    ],
  },
  {
    by: maya,
    topic: 'T-SKILL',
    asked: -40,
    due: -26,
    isSeen: true,
    context: { skillName: 'Forecasting' },
    people: [[daniel, 'COMPLETED', [2, 'Add a worst case to each forecast.']]],
  },
  {
    by: maya,
    topic: 'T-SKILL',
    asked: -15,
    due: 6,
    isSeen: true,
    context: { skillName: 'Forecasting' },
    people: [
      [leila, 'COMPLETED', [3, 'Your Easter forecast was spot on.']],
      [priya, 'OPEN'],
    ],
  },
  {
    by: maya,
    topic: 'T-PROJECT',
    asked: -60,
    due: -46,
    isSeen: true,
    context: { projectName: 'Line 4' },
    people: [[tom, 'COMPLETED', ['A plan that everybody could read.']]],
  },
  { by: priya, topic: 'T-MEETINGS', asked: -3, due: 11, people: [[maya, 'OPEN']] },
  {
    by: tom,
    topic: 'T-SKILL',
    asked: -6,
    due: 1,
    context: { skillName: 'Scheduling' },
    people: [
      [maya, 'ASSIGNED', [2, null]],
      [priya, 'OPEN'],
    ],
  },
  { by: daniel, topic: 'T-GENERAL', asked: -8, due: 6, people: [[maya, 'OPEN']] },
  { by: leila, topic: 'T-ANONYMOUS', asked: -9, due: 5, people: [[maya, 'OPEN']] },
  {
    by: chloe,
    topic: 'T-PROJECT',
    asked: -10,
    due: 4,
    context: { projectName: 'Winter mix' },
    people: [[maya, 'OPEN']],
  },
  { by: grace, topic: 'T-GENERAL', asked: -30, due: -16, people: [[maya, 'CANCELLED']], state: 'CANCELLED' },
];
