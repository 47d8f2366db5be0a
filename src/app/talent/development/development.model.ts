import { CalendarDay, Instant } from '../../core/dates/time-kinds';

/** Who has made something, as the records of the talent server name people. */
export interface Creator {
  readonly createdByEeid?: string | null;
  readonly createdByPreferredName?: string | null;
  readonly createdByFirstName?: string | null;
  readonly createdByLastName?: string | null;
}

export interface Goal extends Creator {
  readonly id: number;
  readonly title: string;
  /** Markup. Lists may leave it out. */
  readonly description?: string | null;
  /** May pass 100. */
  readonly percentComplete?: number | null;
  /** The progress may be changed by a note. */
  readonly canUpdateProgress?: boolean;
  readonly dueDate?: CalendarDay | null;
}

/** A goal that several people of a manager's team have. */
export interface TeamGoal {
  readonly id: number;
  readonly title: string;
  readonly description?: string | null;
  readonly percentComplete?: number | null;
  readonly canUpdateProgress?: boolean;
  readonly assigneesCount: number;
  /** Of all of them, not only of those that were loaded. */
  readonly assigneesWithoutProgressCount?: number;
}

export interface Assignee {
  readonly eeid: string;
  readonly preferredName?: string | null;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly percentComplete?: number | null;
}

export interface Competency {
  readonly id: number;
  readonly title: string;
  readonly description?: string | null;
  /** Under whom the store keeps it. */
  readonly employeeId: string;
}

/** What a note is about. */
export enum NoteLinkType {
  General = 'O',
  Goal = 'G',
  Competency = 'C',
}

export enum NoteVisibility {
  PUBLIC = 'PUBLIC',
  PRIVATE = 'PRIVATE',
  RESTRICTED = 'RESTRICTED',
}

export interface Note extends Creator {
  readonly id: number;
  readonly type: `${NoteLinkType}`;
  /** The goal or the competency. */
  readonly parentId?: number | null;
  /** Under whom the store keeps it. */
  readonly employeeId: string;
  /** Markup. */
  readonly content: string;
  readonly visibility?: `${NoteVisibility}`;
  readonly includeInReview?: boolean;
  /** What it has set the progress of its goal to. */
  readonly percentComplete?: number | null;
  readonly createDate: Instant | null;
  /** Whom it is about. */
  readonly forEeid: string;
  readonly forPreferredName?: string | null;
  readonly forFirstName?: string | null;
  readonly forLastName?: string | null;
}

/** Notes of different kinds may have the same id: an address names both. */
export const joinIds = (first: string | number, second: string | number, separator: string): string =>
  `${first}${separator}${second}`;
export const noteKey = ({ id, type }: Pick<Note, 'id' | 'type'>): string => joinIds(id, type, ':');

/** Which notes a list holds: those about a person, of all or of some kinds, or on one goal or competency. */
export interface NotesOfPerson {
  /** "myself" or an employee number. */
  readonly employeeId: string;
  readonly types?: readonly `${NoteLinkType}`[];
  readonly parentId?: string | number;
}
/** Or what has been written on the goal of a whole team. */
export interface NotesOfTeamGoal {
  readonly teamGoalId: string;
}
export type NoteList = NotesOfPerson | NotesOfTeamGoal;

/** A note as it is sent. */
export interface NoteToBeCreated {
  readonly type: NoteLinkType;
  /** For a note on a goal: what its progress is from now on; null where a note may not change it. */
  readonly percentComplete?: number | null;
  readonly includeInReview: boolean;
  /** The goal or the competency; a general note has none. */
  readonly parentId?: string | number;
  readonly content: string;
  readonly visibility: NoteVisibility;
  /** The number of the person whom it is about. */
  readonly forEeid: string;
}
export type EditNotePayload = Pick<Note, 'id' | 'type' | 'includeInReview' | 'content' | 'visibility'>;

/** So many records of a kind stand on a page that shows several kinds; the rest has a page, or a button. */
export const ITEM_LIMIT_PER_SECTION = 3;

/** One page of a list, as the talent server sends it. */
export interface ListAnswer<T> {
  readonly items: readonly T[];
  readonly hasMore?: boolean;
}
