/*
 * Fetches a company's branding from the gateway and offers the stored one to the app. The API
 * service filters the answer before handing it on; the facade only reads the store and starts no
 * request.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, InjectionToken, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, first, map, switchMap } from 'rxjs';
import { isFinalAnswer, retryWithBackoff } from '../../core/http/retry-with-backoff';
import { urlJoin } from '../../core/http/url-join';
import { ApiBaseUrlToken } from '../../core/session/session';
import { safeColors, safeLogo } from './branding-theme';
import { BrandingColors, customBrandingFeature } from './custom-branding';

/**
 * What `safeColors` and `safeLogo` leave of the answer: a refused logo is null, refused colours
 * are missing.
 */
export interface CustomBranding {
  readonly colors: BrandingColors;
  readonly logo: string | null;
}

/** Gives a value whenever the current company changes. */
export const ON_TENANT_CHANGED$ = new InjectionToken<Observable<unknown>>('ON_TENANT_CHANGED$');

@Injectable({ providedIn: 'root' })
export class CustomBrandingApiService {
  private readonly http = inject(HttpClient);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken);

  /** Not a `GatewayRequest`, which ends with the session: the sign-in page that comes then shows the logo. */
  getCustomBranding(): Observable<CustomBranding> {
    // `first(Boolean)` waits for an address that isn't empty and takes just that one. The retry
    // stands after it in the chain, so a new attempt reads the address anew. An answer of null
    // gives `{ colors: {}, logo: null }` rather than an error.
    return this.gatewayUrl$.pipe(
      first(Boolean),
      switchMap((url) => this.http.get<{ colors?: unknown; logo?: unknown } | null>(urlJoin(url, 'api/v1/branding'))),
      retryWithBackoff({ retryIf: (error) => !isFinalAnswer(error) }),
      map((answer) => ({ colors: safeColors(answer?.colors), logo: safeLogo(answer?.logo) })),
    );
  }
}

/** The company's own colours and logo. */
@Injectable({ providedIn: 'root' })
export class CustomBrandingFacade {
  private readonly store = inject(Store);

  /**
   * Gives the current value at once, then each change. An empty object means no colours are
   * loaded, or the company has none.
   */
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
