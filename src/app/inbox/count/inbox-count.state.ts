/*
 * Keeps the inbox count with its loading flag and latest error: a load clears the error, a success
 * replaces the number, and a failure records what went wrong.
 */
import { createAction, createReducer, on, props } from '@ngrx/store';
import { InboxCountState } from '../todo-count';

export const LoadInboxTodoCount = createAction('[Inbox Count] Load Inbox Todo Count');
export const LoadInboxTodoCountSuccess = createAction(
  '[Inbox API] Load Todo Count Success',
  props<{ payload: number }>(),
);
export const LoadInboxTodoCountFail = createAction('[Inbox API] Load Todo Count Fail', props<{ payload: unknown }>());

/**
 * `null` means that no count has arrived yet, which is different from a counted 0.
 */
const initialState: InboxCountState = { loading: false, error: null, todoCount: null };

/** After a failure the last known number stays. */
export const inboxCountReducer = createReducer(
  initialState,
  on(LoadInboxTodoCount, (state): InboxCountState => ({ ...state, loading: true, error: null })),
  on(LoadInboxTodoCountSuccess, (_, { payload }): InboxCountState => ({
    loading: false,
    error: null,
    todoCount: payload,
  })),
  on(LoadInboxTodoCountFail, (state, { payload }): InboxCountState => ({ ...state, loading: false, error: payload })),
);
