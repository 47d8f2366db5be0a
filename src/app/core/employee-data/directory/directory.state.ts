import { createFeature, createReducer, createSelector, on } from '@ngrx/store';
import { selectAllEmployees } from '../employee-data.selectors';
import { SearchFilter } from '../people/px-employee.service';
import { RemoteCollection, RemoteCollectionSteps } from '../../lists/remote-collection';
import * as directory from './directory.actions';
import { DirectoryFilters } from './directory.actions';

/** One search of one screen. */
export interface SearchInstance {
  readonly query: string;
  readonly currentFilters: DirectoryFilters;
  /** The ids of the people found; the people themselves are with all employees. */
  readonly found: RemoteCollection<string>;
}
export interface PeopleSearchState {
  readonly filters: readonly SearchFilter[] | null;
  readonly instances: Readonly<Record<string, SearchInstance>>;
}

const steps = new RemoteCollectionSteps<string>({ selectId: (id) => id });
const nothingAsked: SearchInstance = { query: '', currentFilters: {}, found: steps.initial };
const initialState: PeopleSearchState = { filters: null, instances: {} };
/** Who was found belongs to what was asked: with other words or filters the list begins anew. */
const ownerOf = ({ query, currentFilters }: SearchInstance): string => JSON.stringify([query, currentFilters]);

function change(
  state: PeopleSearchState,
  instanceId: string,
  step: (instance: SearchInstance) => Partial<SearchInstance>,
): PeopleSearchState {
  const instance = state.instances[instanceId] ?? nothingAsked;
  return { ...state, instances: { ...state.instances, [instanceId]: { ...instance, ...step(instance) } } };
}

export const peopleSearchFeature = createFeature({
  name: 'peopleSearch',
  reducer: createReducer(
    initialState,
    on(directory.InitDirectorySearch, (state, { instanceId, query }): PeopleSearchState =>
      change(state, instanceId, () => ({ ...nothingAsked, query })),
    ),
    on(directory.SetDirectoryQuery, (state, { instanceId, query }): PeopleSearchState =>
      change(state, instanceId, () => ({ query })),
    ),
    on(directory.SetDirectoryFilters, (state, { instanceId, filters }): PeopleSearchState =>
      change(state, instanceId, ({ currentFilters }) => ({ currentFilters: { ...currentFilters, ...filters } })),
    ),
    on(directory.LoadDirectoryFiltersSuccess, (state, { filters }): PeopleSearchState => ({ ...state, filters })),
    on(directory.DirectorySearch, (state, { instanceId }): PeopleSearchState =>
      change(state, instanceId, (instance) => ({ found: steps.start(instance.found, { owner: ownerOf(instance) }) })),
    ),
    on(directory.DirectorySearchSuccess, (state, { instanceId, response }): PeopleSearchState =>
      change(state, instanceId, (instance) => ({
        found: steps.success(instance.found, {
          ...response,
          items: response.items.map(({ id }) => id),
          owner: ownerOf(instance),
        }),
      })),
    ),
    on(directory.DirectorySearchFail, (state, { instanceId, error }): PeopleSearchState =>
      change(state, instanceId, (instance) => ({
        found: steps.fail(instance.found, { error, owner: ownerOf(instance) }),
      })),
    ),
    on(directory.DirectorySearchClear, (state, { instanceId }): PeopleSearchState => {
      const { [instanceId]: _gone, ...instances } = state.instances;
      return { ...state, instances };
    }),
    on(directory.ClearDirectory, (): PeopleSearchState => initialState),
  ),
});

export const selectDirectoryFilters = peopleSearchFeature.selectFilters;
export const selectSearch = (instanceId: string) =>
  createSelector(peopleSearchFeature.selectInstances, (instances) => instances[instanceId] ?? nothingAsked);
export const selectFound = (instanceId: string) => {
  const found = steps.selectors(createSelector(selectSearch(instanceId), (instance) => instance.found));
  return {
    ...found,
    people: createSelector(found.items, selectAllEmployees, (ids, employees) =>
      ids.flatMap((id) => employees[id] ?? []),
    ),
  };
};
