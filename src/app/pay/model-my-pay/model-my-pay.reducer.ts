import { InjectionToken } from '@angular/core';
import { ActionReducerMap, createReducer, on } from '@ngrx/store';
import { RemoteValue, failEmptied, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import * as actions from './model-my-pay.actions';
import {
  AddressDetails,
  AddressSuggestion,
  CalculatedPayStatement,
  DeductionTaxCategory,
  FilingStatus,
  LocalTax,
  LocalTaxCodes,
  RegularPaySettings,
  StateTaxInfoSetup,
} from './model-my-pay.model';

export const MODEL_MY_PAY_FEATURE = 'modelMyPay';

export interface CompanyPay {
  readonly settings: RegularPaySettings;
  readonly taxCategories: readonly DeductionTaxCategory[];
}
export interface FilingStatuses {
  readonly before2020: readonly FilingStatus[];
  readonly since2020: readonly FilingStatus[];
}

export interface ModelMyPayState {
  /** Of one company at a time. */
  readonly pay: RemoteValue<CompanyPay>;
  readonly calculated: RemoteValue<CalculatedPayStatement>;
  /** Of the chosen state, as the counties are. */
  readonly stateTaxInputs: RemoteValue<StateTaxInfoSetup>;
  readonly countiesWithTaxes: RemoteValue<readonly string[]>;
  readonly filingStatuses: RemoteValue<FilingStatuses>;
  readonly validateW4FederalForm: boolean;
  readonly validateStateForm: boolean;
  readonly tryNewW4: boolean;
  /** What the employee chose instead of the taxes that the last pay had. */
  readonly localTaxes: { readonly address: string | null; readonly localTaxes: readonly LocalTax[] } | null;
}

const triedOut = {
  calculated: notLoaded,
  validateW4FederalForm: false,
  validateStateForm: false,
  tryNewW4: false,
  localTaxes: null,
} satisfies Partial<ModelMyPayState>;

const initialState: ModelMyPayState = {
  ...triedOut,
  pay: notLoaded,
  stateTaxInputs: notLoaded,
  countiesWithTaxes: notLoaded,
  filingStatuses: notLoaded,
};

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

export const modelMyPayReducer = createReducer(
  initialState,
  on(actions.LoadModelMyPay, (state, { companyId }): ModelMyPayState => ({
    ...state,
    pay: startValue(state.pay, companyId),
  })),
  on(actions.LoadModelMyPaySuccess, (state, { companyId, settings, taxCategories }): ModelMyPayState => ({
    ...state,
    pay: takeValue(state.pay, { settings, taxCategories }, companyId),
  })),
  on(actions.LoadModelMyPayFail, (state, { companyId, error }): ModelMyPayState => ({
    ...state,
    pay: failValue(state.pay, error, companyId),
  })),

  on(actions.SetFederalFormValidation, (state, { validate }): ModelMyPayState => ({
    ...state,
    validateW4FederalForm: validate,
  })),
  on(actions.SetStateFormValidation, (state, { validate }): ModelMyPayState => ({
    ...state,
    validateStateForm: validate,
  })),
  on(actions.SwapToNewFederalForm, (state): ModelMyPayState => ({ ...state, tryNewW4: !state.tryNewW4 })),
  on(actions.SelectLocalTaxes, (state, { address, localTaxes }): ModelMyPayState => ({
    ...state,
    localTaxes: { address, localTaxes },
  })),

  on(actions.CalculatePayStatement, (state, { payStatement }): ModelMyPayState => ({
    ...state,
    calculated: startValue(state.calculated, payStatement.companyId),
  })),
  on(actions.CalculatePayStatementSuccess, (state, { companyId, payStatement }): ModelMyPayState => ({
    ...state,
    calculated: takeValue(state.calculated, payStatement, companyId),
  })),
  on(actions.CalculatePayStatementFail, (state, { companyId, error }): ModelMyPayState => ({
    ...state,
    calculated: failValue(state.calculated, error, companyId),
  })),
  on(actions.ResetModelMyPay, (state): ModelMyPayState => ({ ...state, ...triedOut })),

  on(actions.LoadStateTaxInputs, (state, { stateAbbreviation }): ModelMyPayState => ({
    ...state,
    stateTaxInputs: startValue(state.stateTaxInputs, stateAbbreviation),
  })),
  on(actions.LoadStateTaxInputsSuccess, (state, { stateAbbreviation, setup }): ModelMyPayState => ({
    ...state,
    stateTaxInputs: takeValue(state.stateTaxInputs, setup, stateAbbreviation),
  })),
  on(actions.LoadStateTaxInputsFail, (state, { stateAbbreviation, error }): ModelMyPayState => ({
    ...state,
    stateTaxInputs: failValue(state.stateTaxInputs, error, stateAbbreviation),
  })),
  on(actions.LoadCountiesWithTaxes, (state, { stateAbbreviation }): ModelMyPayState => ({
    ...state,
    countiesWithTaxes: startValue(state.countiesWithTaxes, stateAbbreviation),
  })),
  on(actions.LoadCountiesWithTaxesSuccess, (state, { stateAbbreviation, counties }): ModelMyPayState => ({
    ...state,
    countiesWithTaxes: takeValue(state.countiesWithTaxes, counties, stateAbbreviation),
  })),
  on(actions.LoadCountiesWithTaxesFail, (state, { stateAbbreviation, error }): ModelMyPayState => ({
    ...state,
    countiesWithTaxes: failValue(state.countiesWithTaxes, error, stateAbbreviation),
  })),
  on(actions.LoadFederalFilingStatuses, (state): ModelMyPayState => ({
    ...state,
    filingStatuses: startValue(state.filingStatuses),
  })),
  // the federal form begins anew with each other list: the same one must not undo what was typed there
  on(actions.LoadFederalFilingStatusesSuccess, (state, { before2020, since2020 }): ModelMyPayState => {
    const [known, come] = [state.filingStatuses.value, { before2020, since2020 }];
    return { ...state, filingStatuses: takeValue(state.filingStatuses, known && isSame(known, come) ? known : come) };
  }),
  on(actions.LoadFederalFilingStatusesFail, (state, { error }): ModelMyPayState => ({
    ...state,
    filingStatuses: failValue(state.filingStatuses, error),
  })),
);

/** The search for the work address, and which local taxes there are. */
export interface LevyraState {
  readonly suggestedAddresses: RemoteValue<readonly AddressSuggestion[]>;
  readonly address: string | null;
  readonly addressDetails: RemoteValue<AddressDetails>;
  readonly localTaxCodes: RemoteValue<LocalTaxCodes>;
}

const noAddress: LevyraState = {
  suggestedAddresses: notLoaded,
  address: null,
  addressDetails: notLoaded,
  localTaxCodes: notLoaded,
};

export const levyraReducer = createReducer(
  noAddress,
  on(actions.OpenWorkAddressSearch, actions.EditWorkAddress, (state): LevyraState => ({
    ...state,
    suggestedAddresses: notLoaded,
  })),
  on(actions.LoadSuggestedAddresses, (state): LevyraState => ({
    ...state,
    suggestedAddresses: startValue(state.suggestedAddresses),
  })),
  on(actions.LoadSuggestedAddressesSuccess, (state, { suggestions }): LevyraState => ({
    ...state,
    suggestedAddresses: takeValue(state.suggestedAddresses, suggestions),
  })),
  on(actions.LoadSuggestedAddressesFail, (state, { error }): LevyraState => ({
    ...state,
    suggestedAddresses: failEmptied(state.suggestedAddresses, error),
  })),
  on(actions.SelectWorkAddress, (state, { address }): LevyraState => ({
    ...state,
    address,
    addressDetails: startValue(notLoaded),
    localTaxCodes: notLoaded,
  })),
  on(actions.LoadAddressDetailsSuccess, (state, { details }): LevyraState => ({
    ...state,
    addressDetails: takeValue(state.addressDetails, details),
  })),
  on(actions.LoadAddressDetailsFail, (state, { error }): LevyraState => ({
    ...state,
    addressDetails: failValue(state.addressDetails, error),
  })),
  on(actions.LoadLocalTaxCodes, (state): LevyraState => ({ ...state, localTaxCodes: startValue(notLoaded) })),
  on(actions.LoadLocalTaxCodesSuccess, (state, { localTaxCodes }): LevyraState => ({
    ...state,
    localTaxCodes: takeValue(state.localTaxCodes, localTaxCodes),
  })),
  on(actions.LoadLocalTaxCodesFail, (state, { error }): LevyraState => ({
    ...state,
    localTaxCodes: failValue(state.localTaxCodes, error),
  })),
  on(actions.ClearLevyra, (): LevyraState => noAddress),
);

export interface ModelMyPayFeatureState {
  readonly modelMyPay: ModelMyPayState;
  readonly levyra: LevyraState;
}
export const MODEL_MY_PAY_REDUCERS = new InjectionToken<ActionReducerMap<ModelMyPayFeatureState>>('Reducers');
export const modelMyPayReducers: ActionReducerMap<ModelMyPayFeatureState> = {
  modelMyPay: modelMyPayReducer,
  levyra: levyraReducer,
};
