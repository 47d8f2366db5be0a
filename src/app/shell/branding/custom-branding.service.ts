import { Injectable, InjectionToken, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { safeColors, safeLogo } from './branding-theme';
import { BrandingColors, customBrandingFeature } from './custom-branding';

export interface CustomBranding {
  readonly colors: BrandingColors;
  readonly logo: string | null;
}

/** Gives a value whenever the current company changes. */
export const ON_TENANT_CHANGED$ = new InjectionToken<Observable<unknown>>('ON_TENANT_CHANGED$');

@Injectable({ providedIn: 'root' })
export class CustomBrandingApiService {
  private readonly gateway = inject(GatewayRequest);

  getCustomBranding(): Observable<CustomBranding> {
    return this.gateway
      .get<{ colors?: unknown; logo?: unknown } | null>(gatewayPath`api/v1/branding`)
      .pipe(map((answer) => ({ colors: safeColors(answer?.colors), logo: safeLogo(answer?.logo) })));
  }
}

/** The company's own colours and logo. */
@Injectable({ providedIn: 'root' })
export class CustomBrandingFacade {
  private readonly store = inject(Store);

  getCustomBrandingColors(): Observable<BrandingColors> {
    return this.store.select(customBrandingFeature.selectColors);
  }
  getCustomBrandingLogo(): Observable<string | null> {
    return this.store.select(customBrandingFeature.selectLogo);
  }
  getCustomBrandingLoading(): Observable<boolean> {
    return this.store.select(customBrandingFeature.selectLoading);
  }
  getCustomBrandingError(): Observable<unknown> {
    return this.store.select(customBrandingFeature.selectError);
  }
}
