import { Instant } from '../../core/dates/time-kinds';

/** The page size of every list of this area, with the exceptions that their callers name. */
export const HrsdPageSize = 30;
/** The related people that requests and drafts bring along. */
export const HRSD_PEOPLE = ['creator', 'employee'] as const;

export enum HrsdRequestStatus {
  CREATED = 'created',
  PENDING = 'pending',
  OPENED = 'opened',
  CLOSED = 'closed',
  ARCHIVED = 'archived',
  DRAFT = 'draft',
}
export const OPEN_STATUSES = [HrsdRequestStatus.CREATED, HrsdRequestStatus.PENDING, HrsdRequestStatus.OPENED] as const;
export const CLOSED_STATUSES = [HrsdRequestStatus.CLOSED, HrsdRequestStatus.ARCHIVED] as const;
/** The list to which a request belongs. */
export type RequestSide = 'open' | 'closed';
export const statusesOf = (side: RequestSide): readonly HrsdRequestStatus[] =>
  side === 'open' ? OPEN_STATUSES : CLOSED_STATUSES;
export const sideOf = (status: HrsdRequestStatus): RequestSide =>
  (CLOSED_STATUSES as readonly HrsdRequestStatus[]).includes(status) ? 'closed' : 'open';

/** Where an attachment hangs: at the request, at one of its messages, or as the answer of a file field. */
export enum HrsdAttachmentKind {
  ATTACHMENTS = 'attachments',
  COMMENTS = 'comments',
  FILES = 'files',
}

export interface HrsdPerson {
  readonly external_id?: string | null;
  readonly first_name?: string | null;
  readonly last_name?: string | null;
}
export interface AttachmentReference {
  readonly id: string;
  readonly name: string;
}
export interface HrsdRequest {
  readonly id: string;
  readonly name?: string | null;
  readonly request_number: number;
  readonly status: HrsdRequestStatus;
  readonly closed_at: Instant | null;
  readonly read_only: boolean;
  readonly attachments?: readonly AttachmentReference[];
}
export interface HrsdComment {
  readonly id: string;
  readonly content: string;
  readonly created_at: Instant | null;
  readonly creator?: HrsdPerson | null;
  readonly attachments?: readonly AttachmentReference[];
}
export interface HrsdDraft {
  readonly id: string;
  readonly name?: string | null;
  readonly form_id: string;
  /** The slug of the category to which it will go. */
  readonly category_id?: string | null;
  readonly updated_at: Instant | null;
  readonly attachments?: readonly AttachmentReference[];
}

export interface NewComment {
  readonly attachment_upload_ids: readonly string[];
  readonly content: string;
}
export interface RequestEdit {
  readonly status: HrsdRequestStatus;
}

export interface HrsdClientSettings {
  readonly default_language?: string | null;
}
export interface LocalizedValue {
  readonly language_code: string;
  readonly value: string;
}
export interface HrsdCategory {
  readonly id: string;
  /** By which its request forms are asked for. */
  readonly slug: string;
  readonly localized_name: readonly LocalizedValue[];
  readonly localized_description?: readonly LocalizedValue[];
  readonly disable_default_form?: boolean;
}
export interface ArticleVersion {
  readonly language_code: string;
  readonly title: string;
  /** Lists leave it out. */
  readonly body?: string;
}
export interface HrsdArticle {
  readonly id: string;
  readonly categories_ids: readonly string[];
  readonly versions?: readonly ArticleVersion[];
}
/** Which articles a list holds. */
export interface ArticleFilter {
  readonly embeddedInfo?: readonly string[];
  readonly featuredOnEmployeeHomepage?: boolean;
  readonly permanentOnEmployeeHomepage?: boolean;
  readonly onceOnEmployeeHomepage?: boolean;
  readonly categoriesIds?: readonly string[];
  readonly searchText?: string;
  readonly sort?: string;
}

/** A part of a list, and where the next one begins. */
export interface HrsdPage<T> {
  readonly items: readonly T[];
  readonly nextCursor: string | null;
}
