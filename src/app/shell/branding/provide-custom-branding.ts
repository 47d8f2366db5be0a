import {
  EnvironmentProviders,
  InjectionToken,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { distinctUntilChanged } from 'rxjs';
import { TenantIdToken } from '../../core/session/session';
import { provideStoredPaths } from '../../core/storage-sync/storage-sync.meta-reducer';
import { customBrandingFeature } from './custom-branding';
import { CustomBrandingEffects } from './custom-branding.effects';
import { ON_TENANT_CHANGED$ } from './custom-branding.service';

const IMPORTS = new InjectionToken<readonly true[]>('custom branding');

/** Loads the colours and the logo of each company that becomes the current one. */
export const provideCustomBranding = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    { provide: IMPORTS, useValue: true, multi: true },
    provideEnvironmentInitializer(() => {
      if (inject(IMPORTS).length > 1 || inject(IMPORTS, { skipSelf: true, optional: true })) {
        throw new Error(
          'Imported CustomBrandingModule multiple times, it should only be imported once for root in the app module',
        );
      }
    }),
    provideState(customBrandingFeature),
    provideEffects(CustomBrandingEffects),
    // the next start wears the company's colours from the first moment on, also without a connection
    provideStoredPaths({ persist: ['customBranding.colors'] }),
    { provide: ON_TENANT_CHANGED$, useFactory: () => inject(TenantIdToken).pipe(distinctUntilChanged()) },
  ]);
