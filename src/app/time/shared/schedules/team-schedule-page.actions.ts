import { createAction, props } from '@ngrx/store';

/** A manager has opened the page of the team's schedule: the products start theirs with it. */
export const TeamSchedulePageInit = createAction(
  '[Team Schedule Page] Init',
  props<{ payload: { readonly params: Readonly<Record<string, string>> | null } }>(),
);
