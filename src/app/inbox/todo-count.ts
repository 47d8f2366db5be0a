import { createFeatureSelector, createSelector } from '@ngrx/store';

export const INBOX_FEATURE = 'inbox';

export interface InboxCountState {
  readonly loading: boolean;
  readonly error: unknown;
  readonly todoCount: number | null;
}

/** From here on the exact number tells nobody anything. */
export const INBOX_TODO_COUNT_CAP = 20;

/** The count comes when the first page stands. */
const selectInbox = createFeatureSelector<{ readonly count?: InboxCountState } | undefined>(INBOX_FEATURE);
export const selectInboxCount = createSelector(selectInbox, (inbox) => inbox?.count);
export const selectInboxTodoCount = createSelector(selectInboxCount, (count) => count?.todoCount ?? null);

/** What the tab and the menu row show beside "Inbox". */
export const getInboxTodoCountBadge = createSelector(selectInboxTodoCount, (count) => {
  if (!count) return null;
  return count > INBOX_TODO_COUNT_CAP ? `${INBOX_TODO_COUNT_CAP}+` : String(count);
});
