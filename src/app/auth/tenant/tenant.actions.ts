import { createAction, props } from '@ngrx/store';
import { Tenant } from './tenant.model';

export enum TenantLookupErrorType {
  /** The code is unknown or malformed. */
  INVALID = 'INVALID',
  OTHER = 'OTHER',
}

export interface TenantLookupError {
  readonly companyAccessCode: string;
  readonly errorType: TenantLookupErrorType;
}

export const LoadTenantByAccessCode = createAction(
  '[Current Tenant] Load By Access Code',
  props<{ payload: { companyAccessCode: string } }>(),
);
export const LoadTenantSuccess = createAction(
  '[Current Tenant] Load Success',
  props<{
    payload: {
      tmsTenant: Tenant;
      companyAccessCode: string;
      timestamp: number;
      /** The company has the workforce-management product as well. Only the host application tells. */
      halvridane?: boolean;
    };
  }>(),
);
export const LoadTenantFail = createAction('[Current Tenant] Load Fail', props<{ payload: TenantLookupError }>());
export const TenantAssociated = createAction(
  '[Current Tenant] Associated',
  props<{ payload: { tmsTenant: Tenant; companyAccessCode: string } }>(),
);
/** A lookup ended without a tenant and without a failure to show. */
export const TenantLoadCancelled = createAction('[Current Tenant] Load Cancelled');
/** The device forgets the company, and with it whoever is signed in. */
export const ClearTenant = createAction('[Current Tenant] Clear');
/** Takes the company that the host application has. */
export const LoadQuillonTenant = createAction('[Current Tenant] Load From Host');
export const QuillonTenantUpserted = createAction('[Current Tenant] Registered With Host');
/** The company's services have moved: what hangs on them is asked for again. */
export const RefreshTenant = createAction('[Current Tenant] Refresh');
