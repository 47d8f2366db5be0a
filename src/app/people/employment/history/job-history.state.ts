/*
 * Keeps the job histories that were asked for, one entry per complete employee id, together with
 * the state of their loading. A load marks the entry, success fills in the records and the day,
 * and failure leaves an error. The effects read the entry through the selector to decide whether
 * to ask again.
 */
import { createReducer, createSelector, on } from '@ngrx/store';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { today } from '../../../core/dates/instant';
import { personPageActions } from '../../../core/employee-data/people/employee.actions';
import { KeptOnDay, withoutDays } from '../../../core/lists/kept-day';
import { selectPeopleSlice } from '../../people.state';
import * as actions from './job-history.actions';
import { JobHistoryRecord } from './job-history.model';

export interface JobHistoryEntry extends Partial<KeptOnDay> {
  /** Newest first. It stays while it is loaded anew, and when that fails. */
  readonly jobHistory?: readonly JobHistoryRecord[];
  readonly loading: boolean;
  /**
   * Null once a load starts or succeeds. A failure that brings null or undefined is stored as
   * true, so that it can still be told from no failure.
   */
  readonly error?: unknown;
}
/** By the complete employee id. */
export type JobHistoryState = Readonly<Record<string, JobHistoryEntry>>;

/**
 * Merges into the entry that is there: what the new one leaves out stays. A load therefore keeps
 * jobHistory and day, and an old error goes only because error: null is passed along.
 */
const change = (state: JobHistoryState, id: string, entry: JobHistoryEntry): JobHistoryState => ({
  ...state,
  [id]: { ...state[id], ...entry },
});

/**
 * A reset leaves no entries, so the selector gives null again; for a page that is still being
 * watched, the effects take that as a reason to load anew.
 */
export const jobHistoryReducer = createReducer<JobHistoryState>(
  {},
  on(actions.LoadEmployeeJobHistory, (state, { payload }): JobHistoryState =>
    change(state, payload.id, { loading: true, error: null }),
  ),
  on(actions.LoadEmployeeJobHistorySuccess, (state, { payload: { id, jobHistory } }): JobHistoryState =>
    change(state, id, { jobHistory, loading: false, error: null, day: today() }),
  ),
  // a change that waited may have been approved
  on(personPageActions.refreshRequested, InboxPageItemActionComplete, (state): JobHistoryState => withoutDays(state)),
  on(actions.LoadEmployeeJobHistoryFail, (state, { payload: { id, error } }): JobHistoryState =>
    change(state, id, { loading: false, error: error ?? true }),
  ),
  on(actions.ResetJobHistory, (): JobHistoryState => ({})),
);

interface Of {
  readonly employeeId: string;
}
/** Null: nobody has asked for it. */
export const getJobHistoryByEmployeeId = ({ employeeId }: Of) =>
  createSelector(
    selectPeopleSlice<JobHistoryState>('jobHistory', {}),
    (state): JobHistoryEntry | null => state[employeeId] ?? null,
  );
/**
 * Null when the person has no entry, the history isn't there yet or no record has this id. Each
 * call creates a selector with its own memo.
 */
export const getJobHistoryRecordByEmployeeId = ({ employeeId, recordId }: Of & { readonly recordId: string }) =>
  createSelector(
    getJobHistoryByEmployeeId({ employeeId }),
    (entry): JobHistoryRecord | null => entry?.jobHistory?.find(({ historyId }) => historyId === recordId) ?? null,
  );
