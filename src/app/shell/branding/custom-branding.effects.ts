/*
 * Loads the branding whenever the company changes and puts it in the store. A change becomes a
 * `load` or `clear` action, and both run through `answer$`, so a `clear` also cancels a request
 * under way. An error is turned into a value inside `switchMap`, which keeps the stream alive for
 * the next company. `share` lets the colours' and the logo's effect live on one request.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, share, switchMap } from 'rxjs';
import { customBrandingActions } from './custom-branding';
import { CustomBrandingApiService, ON_TENANT_CHANGED$ } from './custom-branding.service';

@Injectable()
export class CustomBrandingEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(CustomBrandingApiService);
  private readonly tenantChanged$ = inject(ON_TENANT_CHANGED$);

  readonly requestCustomBranding$ = createEffect(() =>
    this.tenantChanged$.pipe(map((tenant) => (tenant ? customBrandingActions.load() : customBrandingActions.clear()))),
  );

  // switchMap: only the newest company's answer counts
  private readonly answer$ = this.actions$.pipe(
    ofType(customBrandingActions.load, customBrandingActions.clear),
    switchMap(({ type }) =>
      type === customBrandingActions.clear.type
        ? []
        : this.api.getCustomBranding().pipe(catchError((error: unknown) => of({ error }))),
    ),
    share(),
  );

  readonly onRequestCustomBrandingColors$ = createEffect(() =>
    this.answer$.pipe(
      map((answer) =>
        'error' in answer
          ? customBrandingActions.loadFailed({ payload: answer.error })
          : customBrandingActions.loadColorsSuccess({ payload: answer.colors }),
      ),
    ),
  );

  /**
   * Gives nothing on an error, which the colours' effect already reports. `loadLogoSuccess` is
   * what ends `loading`, so a null logo has to be sent too.
   */
  readonly onRequestCustomBrandingLogo$ = createEffect(() =>
    this.answer$.pipe(
      switchMap((answer) =>
        'error' in answer ? [] : [customBrandingActions.loadLogoSuccess({ payload: answer.logo })],
      ),
    ),
  );
}
