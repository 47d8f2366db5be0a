import { EnvironmentProviders, inject, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { distinctUntilChanged } from 'rxjs';
import { TenantIdToken } from '../../core/session/session';
import { customBrandingFeature } from './custom-branding';
import { CustomBrandingEffects } from './custom-branding.effects';
import { ON_TENANT_CHANGED$ } from './custom-branding.service';

/** Loads the colours and the logo of each company that becomes the current one. */
export const provideCustomBranding = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideState(customBrandingFeature),
    provideEffects(CustomBrandingEffects),
    { provide: ON_TENANT_CHANGED$, useFactory: () => inject(TenantIdToken).pipe(distinctUntilChanged()) },
  ]);
