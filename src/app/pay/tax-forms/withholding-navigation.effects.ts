/*
 * Leads the user to the page for withholding forms that fits the home country, whenever the
 * navigation action is dispatched.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { switchMap, tap } from 'rxjs';
import { NavigationService } from '../../core/navigation/navigation.service';
import { whileOnPage } from '../../core/navigation/shown-page';
import { WITHHOLDING_PAGE_CANADA, WITHHOLDING_PAGE_USA } from '../pay.pages';
import { homeCountry } from './home-country';
import { NavigateToWithholdingForms } from './withholding.actions';

/** By itself, since the pay hub leads to the forms too, and loads nothing else of them. */
@Injectable()
export class WithholdingNavigationEffects {
  private readonly actions$ = inject(Actions);
  private readonly navigation = inject(NavigationService);
  private readonly homeCountry$ = homeCountry().pipe(whileOnPage());

  /**
   * The code 'USA' leads to the page for the United States and every other code to the Canadian
   * one. With `switchMap`, a second request drops a first that still waits for the country. The
   * stream ends in a country code and not in an action, so `dispatch` has to be false.
   */
  readonly navigateToWithholdingForms$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(NavigateToWithholdingForms),
        switchMap(() => this.homeCountry$),
        tap((code) => this.navigation.forward(code === 'USA' ? WITHHOLDING_PAGE_USA : WITHHOLDING_PAGE_CANADA)),
      ),
    { dispatch: false },
  );
}
