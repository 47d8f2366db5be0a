import { createAction, props } from '@ngrx/store';
import { EmployeePage } from '../people/employee.model';
import { SearchFilter } from '../people/px-employee.service';

/** Filter key → the chosen values. */
export type DirectoryFilters = Readonly<Record<string, readonly string[]>>;

interface Instance {
  readonly instanceId: string;
}

export const InitDirectorySearch = createAction('[Directory] Init Search', props<Instance & { query: string }>());
export const SetDirectoryQuery = createAction('[Directory] Set Query', props<Instance & { query: string }>());
export const SetDirectoryFilters = createAction(
  '[Directory] Set Filters',
  props<Instance & { filters: DirectoryFilters }>(),
);
export const RefreshDirectorySearch = createAction('[Directory] Refresh Search', props<Instance>());
export const LoadDirectoryFilters = createAction('[Directory] Load Filters');
export const LoadDirectoryFiltersSuccess = createAction(
  '[Directory] Load Filters Success',
  props<{ filters: readonly SearchFilter[] }>(),
);
export const LoadDirectoryFiltersFail = createAction('[Directory] Load Filters Fail', props<{ error: unknown }>());
export const DirectorySearch = createAction('[Directory] Search', props<Instance & { page: number }>());
export const DirectorySearchSuccess = createAction(
  '[Directory] Search Success',
  props<Instance & { response: EmployeePage }>(),
);
export const DirectorySearchFail = createAction('[Directory] Search Fail', props<Instance & { error: unknown }>());
export const LoadMoreDirectoryResults = createAction('[Directory] Load More Results', props<Instance>());
export const ClearDirectory = createAction('[Directory] Clear');

// The search over everything knows them by other names.
export {
  LoadMoreDirectoryResults as DirectorySearchLoadMore,
  RefreshDirectorySearch as DirectorySearchRefresh,
  SetDirectoryQuery as DirectorySearchQuery,
};
/** Forgets the search of one screen. */
export const DirectorySearchClear = createAction('[Directory] Clear Search', props<Instance>());
