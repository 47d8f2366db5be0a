import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { ActionCreator, ActionReducer, createReducer, on } from '@ngrx/store';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoNamed, SelmoPage } from '../foundation/selmo-records';

type Brings<P> = ActionCreator<string, (props: { payload: P }) => { payload: P; type: string }>;

/** Things by the name that requests take, in the order in which they came. */
export const selmoNamedAdapter = createEntityAdapter<SelmoNamed>({ selectId: ({ name }) => name });

export interface SelmoTransactionTypesState extends EntityState<SelmoNamed> {
  readonly transactionTypesLoaded: boolean;
}

/** What a clock can be, for each topic that shows clocks; `loaded` is its action that brings the types. */
export function SelmoTransactionTypesReducer(
  loaded: Brings<{ readonly transactionTypes: readonly SelmoNamed[] }>,
): ActionReducer<SelmoTransactionTypesState> {
  const atStart: SelmoTransactionTypesState = { ...selmoNamedAdapter.getInitialState(), transactionTypesLoaded: false };
  return createReducer(
    atStart,
    on(loaded, (state, { payload }): SelmoTransactionTypesState =>
      selmoNamedAdapter.upsertMany([...payload.transactionTypes], { ...state, transactionTypesLoaded: true }),
    ),
    on(SelmoActions.clearAllData, (): SelmoTransactionTypesState => atStart),
  );
}

/** Jobs, dockets and the like, as their pages come; of an action that brings several kinds it takes what `isOwn` tells. */
export function SelmoNamedLookupReducer<P extends { readonly page: SelmoPage<SelmoNamed> }>(
  loaded: Brings<P>,
  isOwn: (payload: P) => boolean = () => true,
): ActionReducer<EntityState<SelmoNamed>> {
  const atStart = selmoNamedAdapter.getInitialState();
  return createReducer(
    atStart,
    on(loaded, (state, { payload }): EntityState<SelmoNamed> =>
      isOwn(payload) ? selmoNamedAdapter.upsertMany([...payload.page.entities], state) : state,
    ),
    on(SelmoActions.clearAllData, (): EntityState<SelmoNamed> => atStart),
  );
}
