import { createAction, props } from '@ngrx/store';
import { CompanyInfo, PreLoginCompSettings } from './comp-settings.model';

export const LoadCompSettings = createAction('[Comp Settings] Load', props<{ payload: { tenantId: string } }>());
export const LoadCompSettingsSuccess = createAction(
  '[Comp Settings] Load Success',
  props<{ payload: { tenantId: string; value: PreLoginCompSettings; timestamp: number } }>(),
);
/** The settings could not be read. The fall-back serves only where nothing better is known of the tenant. */
export const LoadCompSettingsFallBack = createAction(
  '[Comp Settings] Load Fall-Back',
  props<{ payload: { tenantId: string; value: PreLoginCompSettings; timestamp: number } }>(),
);

/** For pages that show the company; needs a signed-in user. */
export const LoadCompanyInfo = createAction('[Comp Settings] Load Company Info');
export const LoadCompanyInfoSuccess = createAction(
  '[Comp Settings] Load Company Info Success',
  props<{ payload: { tenantId: string | null; value: CompanyInfo; timestamp: number } }>(),
);
export const LoadCompanyInfoFail = createAction(
  '[Comp Settings] Load Company Info Fail',
  props<{ payload: { tenantId: string | null; error: unknown } }>(),
);
