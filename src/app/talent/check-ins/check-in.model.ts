import { ListedPerson, PageInfo } from '../performance/performance.model';

type Text = string | null | undefined;

export interface CheckInTopic {
  readonly title?: Text;
  readonly notes?: Text;
}
export interface CheckInSchedule {
  /** When the two meet. */
  readonly startAt?: Text;
  readonly endAt?: Text;
}
export interface CheckInView {
  readonly viewer: string;
  readonly viewedAt: string;
  readonly hasViewedLatest: boolean;
}
export interface CheckInErasure {
  readonly type?: number | null;
  readonly category?: Text;
}

/** A meeting of two people, and what they noted. A copy that wasn't saved yet has no id. */
export interface CheckIn {
  readonly id?: Text;
  readonly createdAt?: Text;
  readonly createdBy?: Text;
  /** The version: a change of an older one is refused. */
  readonly updatedAt?: Text;
  readonly updatedBy?: Text;
  readonly participants?: readonly string[] | null;
  readonly schedule?: CheckInSchedule | null;
  readonly title?: Text;
  readonly templateId?: Text;
  readonly topics?: readonly CheckInTopic[] | null;
  readonly views?: readonly CheckInView[] | null;
  /** Why its content was taken out. */
  readonly erasure?: CheckInErasure | null;
  /** The version that this client saved last. */
  readonly updatedAtOrBefore?: Text;
}

export type CheckInPerson = ListedPerson;

export interface CheckInLock {
  readonly id?: Text;
  /** False while somebody else writes. */
  readonly available?: boolean | null;
  /** In UTC, also where the text doesn't say so. */
  readonly lockUntil?: Text;
}

export interface CheckInSaveResult extends CheckInLock {
  readonly id: string;
  readonly createdAt?: Text;
  readonly updatedAt?: Text;
}

/** What a save sends. */
export interface CheckInChange {
  readonly id?: Text;
  readonly title: string;
  readonly templateId?: Text;
  readonly participants: readonly string[];
  readonly schedule: CheckInSchedule;
  readonly topics: readonly CheckInTopic[];
  readonly updatedAtOrBefore?: Text;
}

export interface CheckInSubmission {
  readonly checkin: CheckInChange;
  /** While the user writes; false: the user's own save. */
  readonly autosave: boolean;
  /** As a meeting of its own: the one that was edited is no longer reserved. */
  readonly asCopy?: true;
}

export interface CheckInList {
  readonly checkInList?: readonly CheckIn[] | null;
  readonly people?: readonly CheckInPerson[] | null;
  /** Check-ins that somebody is writing in. */
  readonly activeCheckinLocks?: readonly string[] | null;
}
export interface CheckInPage {
  readonly _embedded?: CheckInList | null;
  readonly page?: PageInfo | null;
}

/** What was written may have to be taken out by law. */
export function isComplianceErased(value: unknown): boolean {
  const type = (value as Partial<CheckIn> | null | undefined)?.erasure?.type;
  return type === 1 || type === 2 || type === 3;
}
