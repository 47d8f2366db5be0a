import { TypedDocumentNode } from '@apollo/client';
import { gql } from 'apollo-angular';
import { ListedPerson, PageInfo } from '../performance/performance.model';

/** The dialogs in which one is written. */
export const ACTION_ITEM_ADD_MODAL = 'ActionItemAddModal';
export const ACTION_ITEM_EDIT_MODAL = 'ActionItemEditModal';

type Text = string | null | undefined;

/** Something that two people have agreed on: one does it, the other is the one it was agreed with. */
export interface ActionItem {
  readonly id: string;
  readonly title: string;
  /** Who does it. */
  readonly assignee: string;
  readonly subject: string;
  /** The last moment of the day, in UTC. */
  readonly dueDate?: Text;
  /** Empty while it is open. */
  readonly completedAt?: Text;
}

/** What the form of one gives: without an id it is a new one. */
export interface ActionItemChange {
  readonly id?: string;
  readonly title: string;
  readonly assignee: string;
  readonly subject: string;
  readonly dueDate: string | null;
}

export enum ActionItemDueState {
  OVERDUE = 'OVERDUE',
  DUE_TODAY = 'DUE_TODAY',
  DUE_SOON = 'DUE_SOON',
  COMPLETED = 'COMPLETED',
}

export const ActionItemSectionLabel = {
  [ActionItemDueState.OVERDUE]: 'mobile.perf.actionItems.section.overdue',
  [ActionItemDueState.DUE_TODAY]: 'mobile.perf.actionItems.section.dueToday',
  [ActionItemDueState.DUE_SOON]: 'mobile.perf.actionItems.section.dueSoon',
} as const;

export interface ActionItemsVariables {
  readonly assignee?: string;
  readonly assigneeOrSubject?: string;
  readonly subject?: string;
  readonly dueDateIsAtOrAfter?: string;
  readonly dueDateIsAtOrBefore?: string;
  readonly dueDateIsBefore?: string;
  /** Absent: open and completed ones. */
  readonly completed?: boolean;
  readonly includeNoDueDate?: boolean;
  readonly page?: number;
  readonly size?: number;
  readonly sort?: string;
}

/** For whoever counts them: a size that holds them all, not only a page. */
export const ALL_ACTION_ITEMS = 500;

export interface ActionItemsData {
  readonly actionItems?: {
    readonly _embedded?: {
      readonly actionItemList?: readonly ActionItem[] | null;
      readonly people?: readonly ListedPerson[] | null;
    } | null;
    readonly page?: PageInfo | null;
  } | null;
}

export interface ActionItemList {
  readonly items: readonly ActionItem[];
  readonly people: readonly ListedPerson[];
  /** Also those that didn't come with this answer. */
  readonly total: number;
}

export const ACTION_ITEMS: TypedDocumentNode<ActionItemsData, ActionItemsVariables> = gql`
  query actionItems(
    $assignee: String
    $assigneeOrSubject: String
    $subject: String
    $dueDateIsAtOrAfter: String
    $dueDateIsAtOrBefore: String
    $dueDateIsBefore: String
    $completed: Boolean
    $includeNoDueDate: Boolean
    $page: Int
    $size: Int
    $sort: String
  ) {
    actionItems(
      assignee: $assignee
      assigneeOrSubject: $assigneeOrSubject
      subject: $subject
      dueDateIsAtOrAfter: $dueDateIsAtOrAfter
      dueDateIsAtOrBefore: $dueDateIsAtOrBefore
      dueDateIsBefore: $dueDateIsBefore
      completed: $completed
      includeNoDueDate: $includeNoDueDate
      page: $page
      size: $size
      sort: $sort
    ) {
      _embedded {
        actionItemList {
          applicationId
          assignee
          businessId
          completedAt
          createdAt
          createdBy
          dueDate
          id
          subject
          title
          updatedAt
          updatedBy
          views {
            hasViewedLatest
            viewedAt
            viewer
          }
        }
        people {
          email
          first_name
          job_title
          last_name
          name
          preferred_name
          uuid
        }
      }
      page {
        number
        size
        totalElements
        totalPages
      }
    }
  }
`;

/** An answer without a list is an empty one. */
export function readActionItems({ actionItems }: ActionItemsData): ActionItemList {
  const items = actionItems?._embedded?.actionItemList ?? [];
  return {
    items,
    people: actionItems?._embedded?.people ?? [],
    total: actionItems?.page?.totalElements ?? items.length,
  };
}
