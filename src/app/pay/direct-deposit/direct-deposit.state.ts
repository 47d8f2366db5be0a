import { createReducer, createSelector, on } from '@ngrx/store';
import { RemoteValue, failValue, isFreeFor, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { selectPaySlice } from '../pay.state';
import { directDepositActions as actions } from './direct-deposit.actions';
import {
  ChangedDirectDeposit,
  CompanyDepositTypes,
  DIRECT_DEPOSIT_EMPLOYEE,
  DirectDeposit,
  DirectDepositKey,
  DirectDepositTypeOption,
  DirectDepositsAnswer,
  DirectDepositsByCompany,
  isSameAccount,
} from './direct-deposit.model';

export interface DirectDepositsState {
  readonly all: RemoteValue<DirectDepositsAnswer>;
  /** The one account that was opened last. */
  readonly opened: RemoteValue<DirectDeposit>;
  readonly accountTypes: RemoteValue<readonly DirectDepositTypeOption[]>;
  readonly depositTypes: readonly DirectDepositTypeOption[];
  readonly isChanging: boolean;
}

const initialState: DirectDepositsState = {
  all: notLoaded,
  opened: notLoaded,
  accountTypes: notLoaded,
  depositTypes: [],
  isChanging: false,
};

const me = DIRECT_DEPOSIT_EMPLOYEE;
const keyOf = ({ companyId, sequence }: DirectDepositKey): string => `${companyId}|${sequence}`;

/** What is saved shows also when the accounts can't be loaded anew. */
function takeIn(
  state: DirectDepositsState,
  { directDeposit: saved, before = saved }: ChangedDirectDeposit,
): DirectDepositsState {
  const { previousAllocationType: _, ...account } = saved;
  const { all, opened } = state;
  // another one may have its place by now
  const isIt = (one: DirectDeposit) => keyOf(one) === keyOf(account) && isSameAccount(one, before);
  const companies = all.value?.companies.map((company) => ({
    ...company,
    directDeposits: company.directDeposits.map((one) => (isIt(one) ? account : one)),
  }));
  return {
    ...state,
    all: all.value && companies ? { ...all, value: { ...all.value, companies } } : all,
    opened: opened.value && isIt(opened.value) ? { ...opened, value: account } : opened,
  };
}

const accountAt = (answer: DirectDepositsAnswer | null, key: string | null): DirectDeposit | undefined =>
  answer?.companies.flatMap(({ directDeposits }) => directDeposits).find((one) => keyOf(one) === key);

/** It is as the list has it, unless that has another one at its place. */
function asListed(opened: RemoteValue<DirectDeposit>, answer: DirectDepositsAnswer): RemoteValue<DirectDeposit> {
  const now = accountAt(answer, opened.owner);
  const isIt = now && (!opened.value || isSameAccount(now, opened.value));
  return isIt ? { ...opened, value: { ...opened.value, ...now } } : opened;
}

/** What was kept under the same place may have been another account. */
function startAccount({ all, opened }: DirectDepositsState, key: string): RemoteValue<DirectDeposit> {
  const started = startValue(opened, key);
  const listed = accountAt(all.value, key);
  const isIt = !listed || (started.value && isSameAccount(listed, started.value));
  return isIt ? started : { ...started, value: listed };
}

export const directDepositsReducer = createReducer(
  initialState,
  on(actions.loadDirectDeposits, (state, { payload: { isAfterChange } }): DirectDepositsState => ({
    ...state,
    all: { ...startValue(state.all, me), ...(isAfterChange && { day: null }) },
  })),
  on(actions.loadDirectDepositsSuccess, (state, { payload }): DirectDepositsState => ({
    ...state,
    all: takeValue(state.all, payload, me),
    opened: asListed(state.opened, payload),
  })),
  on(actions.loadDirectDepositsFail, (state, { payload }): DirectDepositsState => ({
    ...state,
    all: failValue(state.all, payload.error, me),
  })),
  on(actions.loadDirectDeposit, (state, { payload }): DirectDepositsState => ({
    ...state,
    opened: startAccount(state, keyOf(payload)),
  })),
  on(actions.loadDirectDepositSuccess, (state, { payload }): DirectDepositsState => ({
    ...state,
    opened: takeValue(state.opened, payload, keyOf(payload)),
  })),
  on(actions.loadDirectDepositFail, (state, { payload }): DirectDepositsState => ({
    ...state,
    opened: failValue(state.opened, payload.error, keyOf(payload)),
  })),
  on(actions.loadAccountTypes, (state): DirectDepositsState => ({
    ...state,
    accountTypes: startValue(state.accountTypes),
  })),
  on(actions.loadAccountTypesSuccess, (state, { payload }): DirectDepositsState => ({
    ...state,
    accountTypes: takeValue(state.accountTypes, payload),
  })),
  on(actions.loadAccountTypesFail, (state, { payload }): DirectDepositsState => ({
    ...state,
    accountTypes: failValue(state.accountTypes, payload.error),
  })),
  on(actions.loadDepositTypesSuccess, (state, { payload }): DirectDepositsState => ({
    ...state,
    depositTypes: payload,
  })),
  on(
    actions.addDirectDeposit,
    actions.editDirectDeposit,
    actions.activateDirectDeposit,
    actions.inactivateDirectDeposit,
    actions.deleteDirectDeposit,
    (state): DirectDepositsState => ({ ...state, isChanging: true }),
  ),
  on(
    actions.directDepositAdded,
    actions.directDepositAddPending,
    actions.directDepositEdited,
    actions.directDepositEditPending,
    actions.directDepositActivated,
    actions.directDepositActivatePending,
    actions.directDepositInactivated,
    actions.directDepositInactivatePending,
    actions.directDepositDeleted,
    actions.directDepositDeletePending,
    actions.directDepositOperationFailed,
    (state): DirectDepositsState => ({ ...state, isChanging: false }),
  ),
  on(actions.directDepositEdited, actions.directDepositActivated, (state, { payload }): DirectDepositsState =>
    takeIn(state, payload),
  ),
  on(actions.directDepositInactivated, (state, { payload }): DirectDepositsState =>
    takeIn(state, { directDeposit: { ...payload.directDeposit, active: false } }),
  ),
  on(actions.resetDirectDeposits, (): DirectDepositsState => initialState),
);

interface Of {
  readonly employeeId: string;
}
const getState = selectPaySlice('directDeposits', initialState);
export const getDirectDeposits = createSelector(getState, ({ all }) => all);
/** Everything is the signed-in employee's: for anybody else there is nothing. */
const companiesOf = ({ employeeId }: Of) =>
  createSelector(getDirectDeposits, ({ value, owner }) => (owner === employeeId ? (value?.companies ?? []) : []));

const groupsOf = (of: Of, active: boolean) =>
  createSelector(companiesOf(of), (companies): readonly DirectDepositsByCompany[] =>
    companies.map((company) => ({
      ...company,
      directDeposits: company.directDeposits.filter((deposit) => deposit.active === active),
    })),
  );
const countOf = (of: Of, counts: (deposit: DirectDeposit) => boolean) =>
  createSelector(
    companiesOf(of),
    (companies) => companies.flatMap(({ directDeposits }) => directDeposits).filter(counts).length,
  );

export const getDirectDepositLoadingStatusForEmployee = (_: Of) =>
  createSelector(getDirectDeposits, ({ loading }) => loading);
export const getDirectDepositLoadedStatusForEmployee = ({ employeeId }: Of) =>
  createSelector(getDirectDeposits, ({ value, owner }) => value !== null && owner === employeeId);
/** False from a change until the accounts have come anew: nobody knows their places. */
export const areDirectDepositsCurrent = createSelector(
  getDirectDeposits,
  ({ value, day }) => value !== null && day !== null,
);
export const getDirectDepositErrorStatus = (_: Of) => createSelector(getDirectDeposits, ({ error }) => error);

/** `limit` counts the accounts of all companies together. A company that has some, but no room, isn't called empty. */
export const getActiveDirectDepositsForEmployee = ({ limit, ...of }: Of & { readonly limit?: number }) =>
  createSelector(groupsOf(of, true), (groups): readonly DirectDepositsByCompany[] => {
    let left = limit ?? Infinity;
    return groups.flatMap((group) => {
      const directDeposits = group.directDeposits.slice(0, left);
      left -= directDeposits.length;
      if (group.directDeposits.length > 0 && directDeposits.length === 0) return [];
      return [{ ...group, directDeposits, numberOfDirectDeposits: group.directDeposits.length }];
    });
  });
export const getActiveDirectDepositsCountForEmployee = (of: Of) => countOf(of, ({ active }) => active);
export const getInactiveDirectDepositsForEmployee = (of: Of) => groupsOf(of, false);
export const getInactiveDirectDepositsCountForEmployee = (of: Of) => countOf(of, ({ active }) => !active);
export const getDirectDepositsCountForEmployee = (of: Of) => countOf(of, () => true);
export const getDirectDepositPendingChangesCountForEmployee = (_: Of) =>
  createSelector(getDirectDeposits, ({ value }) => value?.pendingChanges ?? 0);

export const getCompanyDirectDeposits = ({ companyId, ...of }: Of & { readonly companyId: string }) =>
  createSelector(
    companiesOf(of),
    (companies) => companies.find((company) => company.companyId === companyId)?.directDeposits ?? [],
  );
/** As it was loaded by itself, else as the list has it. */
export const getDirectDepositForEmployee = (key: Of & DirectDepositKey) =>
  createSelector(getState, getCompanyDirectDeposits(key), ({ opened }, deposits): DirectDeposit | undefined =>
    opened.owner === keyOf(key) && opened.value
      ? opened.value
      : deposits.find(({ sequence }) => sequence === key.sequence),
  );
/** Whether the place is still that of the account that was opened there. */
export const hasKeptItsPlace = (key: DirectDepositKey) =>
  createSelector(getState, ({ all, opened }): boolean => {
    const now = accountAt(all.value, keyOf(key));
    return !!now && (opened.owner !== keyOf(key) || !opened.value || isSameAccount(now, opened.value));
  });
/** False where the user has opened another account since. */
export const mayLoadDirectDeposit = (key: DirectDepositKey) =>
  createSelector(getState, ({ opened }) => isFreeFor(opened, keyOf(key)));
export const getDirectDepositDetailLoading = (key: DirectDepositKey) =>
  createSelector(getState, ({ opened }) => opened.owner !== keyOf(key) || opened.loading);
export const getDirectDepositDetailError = (key: DirectDepositKey) =>
  createSelector(getState, ({ opened }): unknown => (opened.owner === keyOf(key) ? opened.error : null));

/** What a new account is checked against: only active ones take their share. */
export const getValidDirectDepositsForEmployee = (of: Of) =>
  createSelector(groupsOf(of, true), (groups) =>
    groups.map(({ companyId, directDeposits }) => ({ companyId, directDeposits })),
  );
export const getValidDepositTypesByCompanyForEmployee = (of: Of) =>
  createSelector(companiesOf(of), (companies): readonly CompanyDepositTypes[] =>
    companies.map(({ companyId, depositTypes }) => ({ companyId, depositTypes })),
  );
export const getAddDirectDepositLoadingStatus = (_: Of) => createSelector(getState, ({ isChanging }) => isChanging);
export const getAccountTypesLoad = createSelector(getState, ({ accountTypes }) => accountTypes);
export const getAccountTypes = createSelector(getAccountTypesLoad, ({ value }) => value ?? []);
export const getDepositTypes = createSelector(getState, ({ depositTypes }) => depositTypes);
/** Those for which an account can be added. */
export const getCompanies = createSelector(companiesOf({ employeeId: me }), (companies) =>
  companies
    .filter(({ canAdd }) => canAdd)
    .map(({ companyId, companyName, country }) => ({ id: companyId, name: companyName, country })),
);
