import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { ListPage } from '../../core/lists/remote-collection';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { License, LicenseChange, LicenseSummary } from './licenses.model';

interface Of {
  /** The whole id. */
  readonly employeeId: string;
}

export const licenseActions = createActionGroup({
  source: 'Licenses',
  events: {
    'Navigated To Licenses List Page': props<{ payload: { readonly id: string } }>(),
    'Load Licenses': props<{ payload: Of & { readonly page?: number } }>(),
    'Load Licenses Success': props<{ payload: Of & ListPage<License> }>(),
    'Load Licenses Fail': props<{ payload: Of & { readonly error: unknown } }>(),
    'Load Summary': props<{ payload: Of }>(),
    'Load Summary Success': props<{ payload: Of & LicenseSummary }>(),
    'Load Choices': emptyProps(),
    'Load Choices Success': props<{
      payload: {
        readonly licenseTypes: readonly CodeDescription[];
        readonly providerTypes: readonly CodeDescription[];
      };
    }>(),
    'Load Choices Fail': props<{ payload: { readonly error: unknown } }>(),
    'Open Form': props<{ payload: Of & { readonly licenseId?: string } }>(),
    'Save License': props<{ payload: Of & { readonly license: LicenseChange } }>(),
    'Remove License': props<{ payload: Of & { readonly id: string } }>(),
    /** Nobody has to approve it. */
    'License Removed': props<{ payload: Of & { readonly id: string } }>(),
  },
});
