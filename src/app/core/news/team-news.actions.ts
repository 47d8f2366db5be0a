import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { Instant } from '../dates/time-kinds';
import { ListPage } from '../lists/remote-collection';
import { SuggestedTaskDetails, TeamNewsItem, TeamNewsPage } from './team-news.model';

interface OfEmployee {
  /** As the page's address has it: the number, or number and company. */
  readonly employeeId: string;
}
interface OfEntry {
  readonly teamNewsId: number;
}
interface OfTask extends OfEntry {
  readonly suggestedTaskId: number;
}
interface Failure {
  readonly error: unknown;
}

export const teamNewsActions = createActionGroup({
  source: 'Team News',
  events: {
    'Team News Page Opened': emptyProps(),
    'Load Team News': emptyProps(),
    'Load More Team News': emptyProps(),
    'Load Team News Success': props<{ payload: TeamNewsPage & { readonly page: number } }>(),
    'Load Team News Fail': props<{ payload: Failure }>(),

    'Employee News Page Opened': props<{ payload: OfEmployee }>(),
    'Load Employee News': props<{ payload: OfEmployee }>(),
    'Load More Employee News': props<{ payload: OfEmployee }>(),
    'Load Employee News Success': props<{ payload: OfEmployee & ListPage<TeamNewsItem> }>(),
    'Load Employee News Fail': props<{ payload: OfEmployee & Failure }>(),

    'Load Unread Team News Count': emptyProps(),
    'Load Unread Team News Count Success': props<{ payload: { readonly count: number } }>(),
    'Load Unread Team News Count Fail': props<{ payload: { readonly err: unknown } }>(),
    'Load Unread Employee News Count': props<{ payload: OfEmployee }>(),
    'Load Unread Employee News Count Success': props<{ payload: OfEmployee & { readonly count: number } }>(),
    'Load Unread Employee News Count Fail': props<{ payload: OfEmployee & { readonly err: unknown } }>(),
    'Mark Team News As Read Success': emptyProps(),
    'Mark Team News As Read Fail': props<{ payload: Failure }>(),
    'Mark Employee News As Read Success': props<{ payload: OfEmployee }>(),
    'Mark Employee News As Read Fail': props<{ payload: Failure }>(),

    'Load Team News Details': props<{ payload: OfEntry }>(),
    'Load Team News Details Success': props<{ payload: TeamNewsItem }>(),
    'Load Team News Details Fail': props<{ payload: OfEntry & Failure }>(),

    'Load Suggested Task Details': props<{ payload: OfTask }>(),
    'Load Suggested Task Details Success': props<{ payload: OfTask & { readonly task: SuggestedTaskDetails } }>(),
    'Load Suggested Task Details Fail': props<{ payload: OfTask & Failure }>(),
    'Create Team News Task': props<{
      payload: OfTask & { readonly eeid: string; readonly dueDate: Instant | null };
    }>(),
    'Complete Team News Task': props<{ payload: OfTask & { readonly eeid: string; readonly comments: string } }>(),
    'Save Task Success': props<{ payload: OfTask & { readonly isCompleted: boolean } }>(),
    'Save Task Fail': props<{ payload: OfTask & Failure }>(),
  },
});
