import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { SourceProduct } from './wfm-slice';

/** One of the companies of the group, as the workforce product knows it. */
export interface ComponentCompany {
  readonly id: string;
  /** Names the company in the header "COID". */
  readonly coId: string;
  readonly name: string;
}

/** A person at one company. */
export interface WfmPersona {
  readonly id: string;
  readonly employee?: {
    readonly id?: string;
    readonly eeId: string;
    readonly firstName?: string | null;
    readonly lastName?: string | null;
    readonly preferredFirstName?: string | null;
    readonly suffix?: string | null;
  };
  readonly componentCompany?: { readonly id: string; readonly coId: string; readonly companyCode?: string };
}

type Product = SourceProduct | null;

export const wfmCompanyActions = createActionGroup({
  source: 'WFM Component Companies',
  events: {
    Load: props<{ payload: { readonly sourceProduct: Product } }>(),
    'Load Success': props<{
      payload: { readonly wfmProductComponentCompanies: readonly ComponentCompany[]; readonly sourceProduct: Product };
    }>(),
    'Load Fail': props<{ payload: { readonly error: unknown; readonly sourceProduct: Product } }>(),
    'Show Company Selector': props<{ payload: { readonly product: SourceProduct } }>(),
    /** Null after a colleague's page, for who has chosen none: they are asked. */
    'Choose Company': props<{
      payload: { readonly product: SourceProduct; readonly companyId: string | null; readonly isOfColleague?: boolean };
    }>(),
    /** After a failure: asks again for what is missing of companies and persona. */
    'Load Missing': props<{ payload: { readonly product: SourceProduct } }>(),
  },
});

export const wfmPersonaActions = createActionGroup({
  source: 'WFM Personas',
  events: {
    'Load For Company': props<{ payload: { readonly coid: string; readonly sourceProduct: SourceProduct } }>(),
    'Load For Company Success': props<{
      payload: { readonly coid: string; readonly persona: WfmPersona; readonly sourceProduct: SourceProduct };
    }>(),
    'Load For Company Fail': props<{ payload: { readonly error: unknown; readonly sourceProduct: SourceProduct } }>(),
    'Load For Companies': props<{
      payload: { readonly coids: readonly string[]; readonly sourceProduct: SourceProduct };
    }>(),
    'Load For Companies Success': props<{
      payload: {
        readonly coids: readonly string[];
        readonly personas: readonly WfmPersona[];
        readonly sourceProduct: SourceProduct;
      };
    }>(),
    'Load For Companies Fail': props<{ payload: { readonly error: unknown; readonly sourceProduct: SourceProduct } }>(),
    /** Whom the page is about; null while that isn't known. */
    /** Without a persona: it is still being looked for, or `error` says why it can't be found. */
    'Select Persona': props<{
      payload: { readonly persona: WfmPersona | null; readonly pageId?: string; readonly error?: unknown };
    }>(),
    'Clear Persona': emptyProps(),
  },
});
