import { Provider } from '@angular/core';
import { META_REDUCERS } from '@ngrx/store';
import { hasUserLeft } from '../../auth/session/has-user-left';
import { forgetUser } from '../../core/session/forget-user';

/** Slices that belong to the device or the company, that are stored by person, or that clear their user's part themselves. */
const KEPT_SLICES = [
  'app',
  'appReviews',
  'appShell',
  'auth',
  'compSettings',
  'currentTenant',
  'customBranding',
  'featureFlags',
  'hostNotice',
  'navigation',
  'openIdConfig',
  'push',
  'quicklinks',
];

/** Behind the storage sync, which then writes what is left. */
export const provideForgottenUser = (): Provider => ({
  provide: META_REDUCERS,
  multi: true,
  useValue: forgetUser(hasUserLeft, KEPT_SLICES),
});
