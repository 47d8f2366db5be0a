import { addDays } from '../../core/dates/calendar-day';
import { MIDNIGHT } from '../../core/dates/clock-time';
import { instantAt, now, parseInstant, today } from '../../core/dates/instant';
import { ActionItem, ActionItemDueState, ActionItemsVariables } from './action-item.model';

/** Open items in the order in which they are shown. */
export const OPEN_STATES = [
  ActionItemDueState.OVERDUE,
  ActionItemDueState.DUE_TODAY,
  ActionItemDueState.DUE_SOON,
] as const;
export type OpenState = (typeof OPEN_STATES)[number];

const startOfTomorrow = () => instantAt(addDays(today(), 1), MIDNIGHT);

/** No open item is left out: what has no due date stands with those that come later. */
export function dueWindow(state: OpenState): ActionItemsVariables {
  switch (state) {
    case ActionItemDueState.OVERDUE:
      return { dueDateIsBefore: now(), includeNoDueDate: false };
    case ActionItemDueState.DUE_TODAY:
      return {
        dueDateIsAtOrAfter: now(),
        dueDateIsBefore: startOfTomorrow(),
        includeNoDueDate: false,
      };
    case ActionItemDueState.DUE_SOON:
      return { dueDateIsAtOrAfter: startOfTomorrow(), includeNoDueDate: true };
  }
}

export function dueStateOf({ completedAt, dueDate }: ActionItem): ActionItemDueState {
  if (completedAt) return ActionItemDueState.COMPLETED;
  const due = parseInstant(dueDate);
  if (!due || due >= startOfTomorrow()) return ActionItemDueState.DUE_SOON;
  return due < now() ? ActionItemDueState.OVERDUE : ActionItemDueState.DUE_TODAY;
}
