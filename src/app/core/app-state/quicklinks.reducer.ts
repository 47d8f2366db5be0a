import { createFeature, createReducer, createSelector, on } from '@ngrx/store';
import { splitEmployeeId } from '../ids/employee-id';
import { DisableQuicklink, EnableQuicklink, SortQuicklinks } from './quicklinks.actions';

export interface QuicklinkPreference {
  readonly order: number;
  readonly hidden: boolean;
}
/** By quick-link id. A link without an entry follows its own default. */
export type QuicklinkPreferences = Readonly<Record<string, QuicklinkPreference>>;

export interface QuicklinksState {
  /** By employee number. */
  readonly userPreferencesByEmployee: Readonly<Record<string, QuicklinkPreferences>>;
}

const change = (
  state: QuicklinksState,
  employeeId: string,
  edit: (preferences: QuicklinkPreferences) => QuicklinkPreferences,
): QuicklinksState => {
  const { eeid } = splitEmployeeId(employeeId);
  const all = state.userPreferencesByEmployee;
  return { ...state, userPreferencesByEmployee: { ...all, [eeid]: edit(all[eeid] ?? {}) } };
};

const show = (preferences: QuicklinkPreferences, id: string, hidden: boolean): QuicklinkPreferences => {
  // a link that had no place yet comes last
  const order = preferences[id]?.order ?? Object.keys(preferences).length;
  return { ...preferences, [id]: { order, hidden } };
};

const initialState: QuicklinksState = { userPreferencesByEmployee: {} };

export const quicklinksFeature = createFeature({
  name: 'quicklinks',
  reducer: createReducer(
    initialState,
    on(EnableQuicklink, (state, { payload }): QuicklinksState =>
      change(state, payload.employeeId, (preferences) => show(preferences, payload.quicklinkId, false)),
    ),
    on(DisableQuicklink, (state, { payload }): QuicklinksState =>
      change(state, payload.employeeId, (preferences) => show(preferences, payload.quicklinkId, true)),
    ),
    on(SortQuicklinks, (state, { payload }): QuicklinksState =>
      change(state, payload.employeeId, (preferences) => ({
        ...preferences,
        ...Object.fromEntries(
          payload.sortedQuicklinkIds.map((id, order) => [id, { order, hidden: preferences[id]?.hidden ?? false }]),
        ),
      })),
    ),
  ),
});

/** The preferences of one employee, or null when there are none. */
export const getQuicklinkPreferences = ({ employeeId }: { employeeId: string | null | undefined }) =>
  createSelector(quicklinksFeature.selectUserPreferencesByEmployee, (all): QuicklinkPreferences | null => {
    const { eeid } = splitEmployeeId(employeeId);
    return eeid === '' ? null : (all[eeid] ?? null);
  });
