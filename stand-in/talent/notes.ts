/*
 * Keeps notes that people write about themselves and each other, in memory, and decides who may
 * read, write and change them. Notes written through create sit in one shared list, while a
 * starting set for each employee is built when first needed and then kept. Reading goes through
 * about, which joins both lists and filters by visibility; find builds on about, and own on find,
 * so update and delete can touch only what the user may also read. The functions hand out the
 * stored objects themselves, which is why a change made to a found note lasts.
 */
import type { DemoUser } from '../demo-users';
import { problem } from '../frame/answer';
import { type Shape, wrongWith } from '../frame/shape';
import { type Employee, findEmployee, leads } from '../workforce';
import { hasGoals, sharedGoalOf } from './goals';

export type NoteType = 'O' | 'G' | 'C';
const VISIBILITIES = ['PUBLIC', 'PRIVATE', 'RESTRICTED'];
const LONGEST = 4000;

/**
 * The fields without readonly are the three that update overwrites; everything else is fixed once
 * the note exists.
 */
interface Note {
  readonly id: number;
  readonly type: NoteType;
  readonly parentId: number | null;
  readonly percentComplete: number | null;
  readonly about: string;
  readonly by: string;
  readonly createDate: string;
  content: string;
  visibility: string;
  includeInReview: boolean;
}

/** The three kinds that a user may write about themselves, and about the people below. */
const rights: Readonly<Record<string, { readonly own: readonly NoteType[]; readonly others: readonly NoteType[] }>> = {
  '100245': { own: ['O', 'G', 'C'], others: ['O', 'G', 'C'] },
  '100112': { own: ['O', 'G', 'C'], others: ['G'] },
  '200087': { own: [], others: [] },
};
/**
 * A user without an entry may write all three types about themselves and none about others. An
 * entry with empty lists, as for 200087, takes away even the notes about oneself.
 */
const rightsOf = ({ eeid }: DemoUser) => rights[eeid] ?? { own: ['O', 'G', 'C'], others: [] };

export const noteFlags = (user: DemoUser): Readonly<Record<string, boolean>> => {
  const { own, others } = rightsOf(user);
  return {
    TALENT_OBSERVATIONS_CREATE: own.includes('O'),
    TALENT_GOALS_NOTES_CREATE: own.includes('G'),
    TALENT_COMPETENCIES_NOTES_CREATE: own.includes('C'),
    TALENT_MGR_OBSERVATIONS_CREATE: others.includes('O'),
    TALENT_MGR_GOALS_NOTES_CREATE: others.includes('G'),
    TALENT_MGR_COMPETENCIES_NOTES_CREATE: others.includes('C'),
  };
};

/**
 * Empty text is refused and exactly 4000 characters still pass. Markup counts towards the length.
 */
const content = (value: unknown): boolean => typeof value === 'string' && value !== '' && value.length <= LONGEST;
const visibility = (value: unknown): boolean => VISIBILITIES.includes(value as string);
/**
 * A parentId may come as text: "71" passes because it is converted before the test, and null
 * passes because Number(null) is 0. create does the conversion again before it stores the value.
 */
const created: Shape = {
  type: (value) => ['O', 'G', 'C'].includes(value as string),
  'percentComplete?': (value) => value === null || (Number.isInteger(value) && Number(value) >= 0),
  includeInReview: 'boolean',
  'parentId?': (value) => Number.isInteger(Number(value)),
  content,
  visibility,
  forEeid: 'string',
};
/**
 * The type is only checked to be a string, since update uses it to look the note up and doesn't
 * store it.
 */
const edited: Shape = { id: 'number', type: 'string', includeInReview: 'boolean', content, visibility };

/** Somebody about whom there is more than a page of notes. */
const MUCH_TO_SAY = '100311';

/** What has been written down about everybody. */
export class Notes {
  private readonly added: Note[] = [];
  private readonly known = new Map<string, Note[]>();

  constructor(private readonly now: () => Date) {}

  /** What the user may read of them, the newest first. */
  about(user: DemoUser, employee: Employee): readonly Note[] {
    // Added notes go before the first ones, and both lists run from new to old. A PRIVATE note
    // matches none of the visibility cases, so it reaches its author alone; a RESTRICTED one also
    // reaches whoever leads the person it is about.
    return [...this.added.filter(({ about }) => about === employee.eeid), ...this.firstNotes(employee)].filter(
      ({ by, about, visibility: seenBy }) =>
        by === user.eeid || seenBy === 'PUBLIC' || (seenBy === 'RESTRICTED' && leads(user.eeid, about)),
    );
  }

  find(user: DemoUser, employee: Employee, id: string | undefined, type: string | null): Note {
    // A missing id becomes NaN, which equals nothing, so it ends in the 404. A note that the user
    // may not read gives the same 404 as one that doesn't exist.
    const found = this.about(user, employee).find((note) => note.id === Number(id) && note.type === type);
    if (!found) throw problem(404, 'No such note');
    return found;
  }

  create(user: DemoUser, employee: Employee, body: unknown): Note {
    const wrong = wrongWith(body, created);
    if (wrong) throw problem(400, wrong);
    const { type, parentId = null, percentComplete = null, forEeid, ...rest } = body as Note & { forEeid: string };
    if (forEeid !== employee.eeid) throw problem(400, 'The note is about somebody else');
    const may = rightsOf(user)[user.eeid === employee.eeid ? 'own' : 'others'];
    if (!may.includes(type)) throw problem(403, 'No right to write such notes');
    // Type O must have no parent, and G and C must have one. For G without a parent the test reads
    // false !== true, so it is refused; for O without one it reads true !== true and passes.
    if ((type === 'O') !== (parentId === null)) throw problem(400, 'A note is linked to what its type says');
    // The fields are picked one by one, so extra fields in the body aren't stored. Author, subject
    // and date come from the arguments and the clock, not from the body.
    const note: Note = {
      ...{ type, percentComplete, content: rest.content, visibility: rest.visibility },
      includeInReview: rest.includeInReview,
      parentId: parentId === null ? null : Number(parentId),
      id: 5000 + this.added.length,
      about: employee.eeid,
      by: user.eeid,
      createDate: this.now().toISOString(),
    };
    this.added.unshift(note);
    return note;
  }

  update(user: DemoUser, employee: Employee, id: string | undefined, body: unknown): Note {
    const wrong = wrongWith(body, edited);
    if (wrong) throw problem(400, wrong);
    const { type, content: text, visibility: seenBy, includeInReview } = body as Note;
    const note = this.own(user, employee, id, type);
    // This writes into the stored note, so no list has to be updated. Type, parent, percentage and
    // date stay as they were.
    return Object.assign(note, { content: text, visibility: seenBy, includeInReview });
  }

  delete(user: DemoUser, employee: Employee, id: string | undefined, type: string | null): void {
    const note = this.own(user, employee, id, type);
    // The note is in one of the two lists, and the includes check protects the other: indexOf
    // would give -1 there, and splice(-1, 1) would remove its last note.
    for (const list of [this.added, this.firstNotes(employee)]) {
      if (list.includes(note)) list.splice(list.indexOf(note), 1);
    }
  }

  private own(user: DemoUser, employee: Employee, id: string | undefined, type: string | null): Note {
    // Looking it up first means that an unreadable note answers 404, and only a readable one by
    // somebody else answers 403.
    const note = this.find(user, employee, id, type);
    if (note.by !== user.eeid) throw problem(403, 'Only who has written a note changes it');
    return note;
  }

  /**
   * Builds the starting notes from the employee's number and the clock, then stores the array so
   * that later edits and deletions act on the same objects. An employee without a manager gets an
   * empty list, as most of the texts need a manager for their author.
   */
  private firstNotes(employee: Employee): Note[] {
    const { eeid, manager } = employee;
    const known = this.known.get(eeid) ?? [];
    if (known.length > 0 || !manager) return known;
    const DAY = 24 * 3600 * 1000;
    // A higher position means an older note: position 0 is 1 day old, position 5 is 5 * 3 + 1 = 16
    // days old. The rest is spread last so that it can replace the defaults.
    const note = (at: number, by: string, type: NoteType, text: string, rest: Partial<Note> = {}): Note => ({
      ...{ id: Number(eeid) * 100 + at, type, by, about: eeid, content: text },
      ...{ parentId: null, percentComplete: null, visibility: 'PUBLIC', includeInReview: true },
      createDate: new Date(this.now().getTime() - (at * 3 + 1) * DAY).toISOString(),
      ...rest,
    });
    const [goal, other] = [Number(eeid) * 10, Number(eeid) * 10 + 1];
    const notes = [
      note(
        0,
        manager,
        'G',
        '<p>The plan was out on <b>Thursday</b> again.</p><p>Fewer calls &amp; fewer overtime hours.</p>',
        { parentId: goal, percentComplete: 40 },
      ),
      note(1, eeid, 'O', 'I would like to see how the other plant does it.\n\nHenrik could show me around.', {
        visibility: 'PUBLIC',
      }),
      note(2, manager, 'C', '<p>Noticed early that cardboard would run out.</p>', { parentId: 71 }),
      note(3, eeid, 'G', 'Measured all changeovers of the week.', { parentId: other, percentComplete: 0 }),
      note(4, manager, 'O', '<p>Could lead a shift in a year.</p>', { visibility: 'RESTRICTED' }),
      note(5, eeid, 'O', 'Ask for a day off before the audit.', { visibility: 'PRIVATE', includeInReview: false }),
    ].filter(({ type }) => type !== 'G' || hasGoals(employee));
    const shared = sharedGoalOf(employee);
    if (shared) notes.push(note(6, eeid, 'G', 'Moved the pallets out of the way.', { parentId: shared }));
    if (eeid === MUCH_TO_SAY) {
      // The position continues from the current length, so the dates go on falling while the weeks
      // count from 1. The last note has position 45 and is 136 days old.
      for (let week = 1; notes.length < 46; week++) {
        notes.push(
          note(notes.length, manager, 'O', `<p>Week ${week}: the plan was complete, and two orders came late.</p>`),
        );
      }
    }
    this.known.set(eeid, notes);
    return notes;
  }
}

/**
 * The prefix lets the same fields appear twice in one answer, for the subject and for the author.
 * For an unknown employee the number is still given, with null as the preferred name.
 */
const names = (prefix: 'for' | 'createdBy', eeid: string) => {
  const employee = findEmployee(eeid);
  return {
    [`${prefix}Eeid`]: eeid,
    [`${prefix}PreferredName`]: employee?.preferredName ?? null,
    [`${prefix}FirstName`]: employee?.firstName,
    [`${prefix}LastName`]: employee?.lastName,
  };
};
export const told = ({ about, by, ...note }: Note) => ({ ...note, ...names('for', about), ...names('createdBy', by) });
