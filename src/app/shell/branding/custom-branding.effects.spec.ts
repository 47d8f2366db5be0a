/*
 * Runs the real reducer and effects against a tenant stream and an API that the test controls, to
 * show which company's colours end in the store. Each call to the API leaves a subject in
 * `requests`, so answers can be given late, out of order or as errors.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { customBrandingFeature } from './custom-branding';
import { CustomBrandingEffects } from './custom-branding.effects';
import { CustomBranding, CustomBrandingApiService, ON_TENANT_CHANGED$ } from './custom-branding.service';

it('keeps the colours of the newest company, also when a later load fails', () => {
  const tenant = new Subject<string | null>();
  const requests: Subject<CustomBranding>[] = [];
  const getCustomBranding = () => {
    const request = new Subject<CustomBranding>();
    requests.push(request);
    return request;
  };
  TestBed.configureTestingModule({
    providers: [
      provideStore({ customBranding: customBrandingFeature.reducer }),
      provideEffects(CustomBrandingEffects),
      { provide: ON_TENANT_CHANGED$, useValue: tenant },
      { provide: CustomBrandingApiService, useValue: { getCustomBranding } },
    ],
  });
  const branding = TestBed.inject(Store).selectSignal(customBrandingFeature.selectCustomBrandingState);
  const [blue, red] = ['#00f', '#f00'].map((color) => ({ colors: { '--orvo-brand': color }, logo: null }));

  tenant.next('blue');
  tenant.next('red');
  expect(branding().loading).toBe(true);
  // Red's request is the second, hence index 1. Blue answers afterwards, but its request was
  // dropped when red came, so the colours stay red.
  requests[1].next(red);
  requests[0].next(blue);
  expect(branding()).toMatchObject({ colors: red.colors, loading: false });

  tenant.next('red again');
  // The failure ends loading and sets `error`, while the colours loaded before stay.
  requests[2].error('offline');
  expect(branding()).toMatchObject({ colors: red.colors, loading: false, error: 'offline' });

  // No company means a `clear`, which takes the error away along with the colours.
  tenant.next(null);
  expect(branding()).toMatchObject({ colors: {}, error: null });
});
