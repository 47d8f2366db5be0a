import {
  createActionGroup,
  createFeatureSelector,
  createReducer,
  createSelector,
  emptyProps,
  on,
  props,
} from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { CompanyBenefitsSummary } from './benefits.model';

export const BENEFITS_FEATURE = 'benefits';

export const benefitsActions = createActionGroup({
  source: 'Benefits',
  events: {
    'Load Benefits Summaries': emptyProps(),
    'Load Benefits Summaries Success': props<{ payload: readonly CompanyBenefitsSummary[] }>(),
    'Load Benefits Summaries Fail': props<{ payload: { readonly error: unknown } }>(),
    'Load Company Benefits Details': props<{ payload: { readonly companyId: string } }>(),
    'Load Company Benefits Details Success': props<{ payload: CompanyBenefitsSummary }>(),
    'Load Company Benefits Details Fail': props<{ payload: { readonly companyId: string; readonly error: unknown } }>(),
  },
});
const actions = benefitsActions;
export const LoadCompanyBenefitsDetails = actions.loadCompanyBenefitsDetails;

export interface BenefitsState {
  readonly companySummaries: RemoteCollection<CompanyBenefitsSummary>;
}

const steps = new RemoteCollectionSteps<CompanyBenefitsSummary>({ selectId: ({ companyId }) => companyId });
type Summaries = BenefitsState['companySummaries'];
const initialState: Summaries = { ...steps.initial, loading: true };

export const BENEFITS_REDUCERS = {
  companySummaries: createReducer(
    initialState,
    on(actions.loadBenefitsSummaries, (state): Summaries => steps.start(state)),
    on(actions.loadBenefitsSummariesSuccess, (state, { payload }): Summaries =>
      steps.success(state, { items: payload }),
    ),
    on(actions.loadCompanyBenefitsDetails, (state): Summaries => ({ ...state, loading: true })),
    on(actions.loadCompanyBenefitsDetailsSuccess, (state, { payload }): Summaries =>
      steps.adapter.setOne(payload, { ...state, loading: false, error: null }),
    ),
    on(actions.loadBenefitsSummariesFail, actions.loadCompanyBenefitsDetailsFail, (state, { payload }): Summaries =>
      steps.fail(state, payload),
    ),
  ),
};

const getBenefitsState = createFeatureSelector<BenefitsState>(BENEFITS_FEATURE);
const summaries = steps.selectors(createSelector(getBenefitsState, (state) => state?.companySummaries ?? initialState));
export const selectBenefitsLoading = summaries.loading;
export const selectBenefitsError = summaries.error;
export const selectBenefitsTotal = summaries.total;
export const selectHasSomeBenefits = createSelector(summaries.items, (all) =>
  all.some(({ benefits }) => !!benefits?.length),
);
export const selectCompanyBenefitsSummary = ({ companyId }: { readonly companyId: string }) =>
  createSelector(summaries.byId, (byId) => byId[companyId]);
export const selectCompanyBenefit = (key: { readonly companyId: string; readonly deductionCode: string }) =>
  createSelector(selectCompanyBenefitsSummary(key), (summary) =>
    summary?.benefits?.find(({ deductionCode }) => deductionCode === key.deductionCode),
  );
