import { createAction, props } from '@ngrx/store';
import { LocalizedString } from '../../core/text/localized-string';
import {
  AddressDetails,
  AddressSuggestion,
  CalculatedPayStatement,
  DeductionTaxCategory,
  FilingStatus,
  LocalTax,
  LocalTaxCodes,
  PayStatementToCalculate,
  RegularPaySettings,
  StateTaxInfoSetup,
} from './model-my-pay.model';

interface OfState {
  readonly stateAbbreviation: string;
}
interface Failed {
  readonly error: unknown;
}

/** The employee's pay settings at that company, and what the deductions may be to the tax office. */
export const LoadModelMyPay = createAction('[Model My Pay] Load', props<{ companyId: string }>());
export const LoadModelMyPaySuccess = createAction(
  '[Model My Pay] Load Success',
  props<{
    companyId: string;
    settings: RegularPaySettings;
    taxCategories: readonly DeductionTaxCategory[];
  }>(),
);
export const LoadModelMyPayFail = createAction('[Model My Pay] Load Fail', props<Failed & { companyId: string }>());

export const SetFederalFormValidation = createAction(
  '[Model My Pay] Set Federal Form Validation',
  props<{ validate: boolean }>(),
);
export const SetStateFormValidation = createAction(
  '[Model My Pay] Set State Form Validation',
  props<{ validate: boolean }>(),
);
/** Between the current elections and the newer W-4, in either direction. */
export const SwapToNewFederalForm = createAction('[Model My Pay] Swap To New Federal Form');

export const CalculatePayStatement = createAction(
  '[Model My Pay] Calculate Pay Statement',
  props<{ payStatement: PayStatementToCalculate }>(),
);
export const CalculatePayStatementSuccess = createAction(
  '[Model My Pay] Calculate Pay Statement Success',
  props<{ companyId: string; payStatement: CalculatedPayStatement }>(),
);
export const CalculatePayStatementFail = createAction(
  '[Model My Pay] Calculate Pay Statement Fail',
  props<Failed & { companyId: string }>(),
);
/** The page begins anew: nothing that was tried out stays. */
export const ResetModelMyPay = createAction('[Model My Pay] Reset');
export const ViewModelMyPayDetails = createAction('[Model My Pay] View Details', props<{ companyId: string }>());

export const LoadStateTaxInputs = createAction('[Model My Pay] Load State Tax Inputs', props<OfState>());
export const LoadStateTaxInputsSuccess = createAction(
  '[Model My Pay] Load State Tax Inputs Success',
  props<OfState & { setup: StateTaxInfoSetup }>(),
);
export const LoadStateTaxInputsFail = createAction(
  '[Model My Pay] Load State Tax Inputs Fail',
  props<OfState & Failed>(),
);
export const LoadFederalFilingStatuses = createAction('[Model My Pay] Load Federal Filing Statuses', props<OfState>());
export const LoadFederalFilingStatusesSuccess = createAction(
  '[Model My Pay] Load Federal Filing Statuses Success',
  props<OfState & { before2020: readonly FilingStatus[]; since2020: readonly FilingStatus[] }>(),
);
export const LoadFederalFilingStatusesFail = createAction(
  '[Model My Pay] Load Federal Filing Statuses Fail',
  props<OfState & Failed>(),
);
export const LoadCountiesWithTaxes = createAction('[Model My Pay] Load Counties With Taxes', props<OfState>());
export const LoadCountiesWithTaxesSuccess = createAction(
  '[Model My Pay] Load Counties With Taxes Success',
  props<OfState & { counties: readonly string[] }>(),
);
export const LoadCountiesWithTaxesFail = createAction(
  '[Model My Pay] Load Counties With Taxes Fail',
  props<OfState & Failed>(),
);

/** Shows the local taxes of an address, for the employee to choose from. */
export const OpenLocalTaxes = createAction(
  '[Model My Pay] Open Local Taxes',
  props<{ selectedState: string; selectedAddress: string }>(),
);
/** The paycheck has these from now on. Without an address another state was chosen. */
export const SelectLocalTaxes = createAction(
  '[Model My Pay] Select Local Taxes',
  props<{ address: string | null; localTaxes: readonly LocalTax[] }>(),
);

export const LoadSuggestedAddresses = createAction('[Levyra] Load Suggested Addresses', props<{ text: string }>());
export const LoadSuggestedAddressesSuccess = createAction(
  '[Levyra] Load Suggested Addresses Success',
  props<{ suggestions: readonly AddressSuggestion[] }>(),
);
export const LoadSuggestedAddressesFail = createAction('[Levyra] Load Suggested Addresses Fail', props<Failed>());
interface Search extends OfState {
  /** The placeholder of the search. */
  readonly localizedString: LocalizedString;
}
export const OpenWorkAddressSearch = createAction('[Levyra] Open Work Address Search', props<Search>());
export const EditWorkAddress = createAction('[Levyra] Edit Work Address', props<Search>());
export const SelectWorkAddress = createAction(
  '[Levyra] Select Work Address',
  props<{ address: string; magicKey: string }>(),
);
export const LoadAddressDetailsSuccess = createAction(
  '[Levyra] Load Address Details Success',
  props<{ details: AddressDetails }>(),
);
export const LoadAddressDetailsFail = createAction('[Levyra] Load Address Details Fail', props<Failed>());
export const LoadLocalTaxCodes = createAction(
  '[Levyra] Load Local Tax Codes',
  props<{ latitude: number; longitude: number }>(),
);
export const LoadLocalTaxCodesSuccess = createAction(
  '[Levyra] Load Local Tax Codes Success',
  props<{ localTaxCodes: LocalTaxCodes }>(),
);
export const LoadLocalTaxCodesFail = createAction('[Levyra] Load Local Tax Codes Fail', props<Failed>());
export const ClearLevyra = createAction('[Levyra] Clear');
