/*
 * Keeps the requests, comments and drafts of the help desk in memory and fills them with sample
 * entries for two employees on construction. The route handlers filter and change the two public
 * lists directly, while the desk supplies times, ids and numbers. Times come from the world's
 * clock, so the sample entries lie a set number of days before whatever it says at the start.
 * Order carries meaning: seeding pushes to the end, the handlers put new entries in front.
 */
import type { World } from '../frame/world';
import { findEmployee } from '../workforce';
import type { Answers, FileReference } from './answers';
import type { Files } from './files';

export const statuses = ['created', 'pending', 'opened', 'closed', 'archived'] as const;
export type Status = (typeof statuses)[number];

interface Person {
  readonly id: string;
  readonly external_id: string;
  readonly first_name: string;
  readonly last_name: string;
}
interface Comment {
  readonly id: string;
  readonly content: string;
  readonly created_at: string;
  readonly creator: Person;
  readonly attachments: readonly FileReference[];
}
export interface HelpRequest extends Answers {
  readonly id: string;
  readonly owner: string;
  readonly form_id: string;
  readonly request_number: number;
  readonly created_at: string;
  readonly read_only: boolean;
  name: string;
  status: Status;
  closed_at: string | null;
  /** Newest first. */
  readonly comments: Comment[];
}
export interface Draft extends Answers {
  readonly id: string;
  readonly owner: string;
  readonly form_id: string;
  readonly name: string;
  /** The slug of the category to which it will go. */
  readonly category_id: string;
  readonly updated_at: string;
}

const adviser: Person = { id: 'u-hr-7', external_id: 'HR-7', first_name: 'Anna', last_name: 'Kowalski' };
/**
 * An eeid that findEmployee doesn't know still gives a person, with empty names. For 100245 the id
 * is u-100245.
 */
export function personOf(eeid: string): Person {
  const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
  return { id: `u-${eeid}`, external_id: eeid, first_name: firstName, last_name: lastName };
}

const MAYA = '100245';
const PRIYA = '100311';
const DAY = 86_400_000;
const nothing: Answers = { values: {}, attachments: [] };

/** An answer for each type of field. */
const everyAnswer = (subject: string, note: FileReference): Answers['values'] => ({
  subject: [subject],
  note: [{ id: note.id, filename: note.name }],
  since: ['2024-02-05'],
  urgency: ['soon'],
  reason: ['health'],
  aids: ['desk', 'light'],
  height: ['118'],
  shift: ['early'],
  days: ['mon', 'thu'],
  place: [
    { id: 'us', name: 'United States', code: 'US' },
    { id: 'us/chicago', name: 'Chicago', code: 'US-Chi' },
    { id: 'us/chicago/line-8', name: 'Packaging', code: 'US-Chi-8' },
  ],
  contact: ['maya@lindqvist.example'],
  details: ['My back hurts when a<b: I’m taller than the desk was made for.'],
  consent: [true],
});

const talk = [
  'Hello Maya, thank you for writing. May I come by and measure your desk?',
  'Yes, any day before noon.',
  'I was there today. A desk of 118 cm fits; it has been ordered.',
  'Great. Do I have to be there when it comes?',
];

/** What the help desk keeps for each person, from the start and as they change it. */
export class HelpDesk {
  readonly requests: HelpRequest[] = [];
  readonly drafts: Draft[] = [];
  private count = 0;

  constructor(
    private readonly world: World,
    private readonly files: Files,
  ) {
    // The order of seeding fixes the numbers: Maya's 42 requests get 1001 to 1042, Priya's gets
    // 1043, and the first one that a user sends gets 1044.
    this.fillForMaya();
    const subject = { subject: ['Overtime in February'], details: ['Eight hours are missing.'] };
    this.seed(PRIYA, 'opened', 'Overtime in February', 3, { ...nothing, values: subject });
    const note = this.files.add(PRIYA, 'file-priya', 'Note.jpg', 1);
    const stool = 'A stool for the late shift';
    this.seedDraft(PRIYA, 'draft-stool', stool, 1, everyAnswer(stool, note), [], 'form-work-place');
  }

  now = (): string => this.world.clock.now().toISOString();
  /**
   * One counter serves every kind, so numbers are not consecutive within a kind. The 38 seeded
   * comments use up 1 to 38, and a draft saved right after the start is draft-39.
   */
  nextId = (kind: string): string => `${kind}-${++this.count}`;
  /**
   * Reserves nothing: two calls without a new request between them give the same number. It stays
   * unique only as long as requests are never removed.
   */
  nextNumber = (): number => 1001 + this.requests.length;

  /**
   * Only builds the comment; the caller puts it at the front of a request. Seeding passes a time
   * in the past.
   */
  commentBy(creator: Person, content: string, attachments: readonly FileReference[], created_at = this.now()): Comment {
    return { id: this.nextId('comment'), content, created_at, creator, attachments };
  }

  private ago(days: number): string {
    return new Date(this.world.clock.now().getTime() - days * DAY).toISOString();
  }

  /**
   * Adds a request that was created two days before days, and closed at days if its status says
   * so. Pay slip 3 with 45 days was created 47 days ago and closed 45 days ago; an open one has
   * null in closed_at.
   */
  private seed(
    owner: string,
    status: Status,
    name: string,
    days: number,
    answers: Answers = nothing,
    { form_id = 'form-pay', read_only = false } = {},
  ): HelpRequest {
    const request_number = this.nextNumber();
    const isClosed = status === 'closed' || status === 'archived';
    const request: HelpRequest = {
      ...answers,
      ...{ id: `req-${request_number}`, owner, form_id, request_number, name, status, read_only, comments: [] },
      created_at: this.ago(days + 2),
      closed_at: isClosed ? this.ago(days) : null,
    };
    this.requests.push(request);
    return request;
  }

  private seedDraft(
    owner: string,
    id: string,
    name: string,
    days: number,
    values: Answers['values'],
    attachments: readonly FileReference[] = [],
    form_id = 'form-pay',
  ): void {
    const category_id = form_id === 'form-pay' ? 'pay' : 'health';
    this.drafts.push({ id, owner, form_id, category_id, name, updated_at: this.ago(days), values, attachments });
  }

  private fillForMaya(): void {
    const file = (id: string, name: string, pages: number) => this.files.add(MAYA, id, name, pages);
    // Needed before the request, because its answer in the note field refers to the file by id and
    // name.
    const note = file('file-note', 'Doctor’s note.jpg', 1);
    const desk = this.seed(
      MAYA,
      'opened',
      'A higher desk at the packaging line',
      20,
      {
        values: everyAnswer('A higher desk at the packaging line', note),
        attachments: [
          file('file-plan', 'Plan of the line.pdf', 3),
          file('file-photo', 'My desk.jpg', 1),
          file('file-sheet', 'Measures.xlsx', 0),
        ],
      },
      { form_id: 'form-work-place' },
    );
    const maya = personOf(MAYA);
    // Comment 0 is 40 days old and comment 37 is 3 days old, so unshift leaves the newest in
    // front. The adviser writes the even ones and Maya the odd ones; talk covers 0 to 3, and later
    // texts are made from the number. Comment 36 alone brings a file.
    for (let at = 0; at < 38; at++) {
      const attachments = at === 36 ? [file('file-offer', 'Offer.pdf', 2)] : [];
      const text =
        talk[at] ?? `Day ${at}: ${at % 2 ? 'still waiting for the desk.' : 'the supplier says it is on its way.'}`;
      desk.comments.unshift(this.commentBy(at % 2 ? maya : adviser, text, attachments, this.ago(40 - at)));
    }
    const pay = (subject: string): Answers => ({
      ...nothing,
      values: { subject: [subject], details: ['Please check.'] },
    });
    this.seed(MAYA, 'created', 'Wrong hours on my last pay', 1, pay('Wrong hours on my last pay'));
    this.seed(MAYA, 'pending', 'Letter for my landlord', 4, pay('Letter for my landlord'));
    // Opened yet read-only, so the handler for changes refuses it although its status would allow
    // them.
    this.seed(MAYA, 'opened', 'Correction of my start date', 9, pay('Correction of my start date'), {
      read_only: true,
    });
    this.seed(MAYA, 'opened', '   ', 12, pay(''));
    // Closed between 15 and 540 days ago, newest first: enough entries to fill more than a handful
    // of rows in one status.
    for (let at = 1; at <= 36; at++)
      this.seed(MAYA, 'closed', `Pay slip ${at} by mail`, at * 15, pay(`Pay slip ${at} by mail`));
    this.seed(MAYA, 'archived', 'Relocation to Chicago', 700, pay('Relocation to Chicago'));

    // The picture is stored under an id made from the draft's, such as file-draft-bonus. Calls
    // must go from the latest draft to the oldest, because seedDraft appends.
    const draft = (id: string, subject: string, details: string, days: number, picture: string): void =>
      this.seedDraft(MAYA, id, subject, days, { subject: [subject], payday: ['2024-03-15'], details: [details] }, [
        file(`file-${id}`, picture, 1),
      ]);
    draft('draft-bonus', 'Bonus of the night shift', 'The bonus of three nights is missing.', 2, 'Night plan.jpg');
    draft('draft-union', 'Union dues', 'I left the union in January.', 6, 'Letter to the union.pdf');
  }
}
