import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, map, of, switchMap } from 'rxjs';
import { AppNetworkStatusChange } from '../../app-state/app.actions';
import { MYSELF } from '../../ids/employee-id';
import { RouterNavigated } from '../../navigation/navigation.actions';
import { AuthDataService } from '../../session/session';
import { companyActions } from '../companies/company.actions';
import {
  selectCompaniesAreLoading,
  selectCompaniesError,
  selectMyDefaultId,
  selectMyIds,
  selectMyRecordsLoad,
  selectMyselfIsLoading,
} from '../employee-data.selectors';
import { homePageInit, myselfActions, postLoginLoadMyself } from './myself.actions';
import { PXEmployeeService } from '../people/px-employee.service';

@Injectable()
export class MyselfEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly employees = inject(PXEmployeeService);

  readonly loadAfterSignIn$ = createEffect(() =>
    this.actions$.pipe(
      ofType(postLoginLoadMyself),
      concatLatestFrom(() => this.store.select(selectMyselfIsLoading)),
      filter(([, isLoading]) => !isLoading),
      map(() => myselfActions.load()),
    ),
  );

  /** The first load may have failed, for want of a connection for example. */
  readonly loadWhenAbsent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(homePageInit, AppNetworkStatusChange),
      filter((action) => !('online' in action) || action.online),
      concatLatestFrom(() => [
        this.session.getIsLoggedIn(),
        this.store.select(selectMyDefaultId),
        this.store.select(selectMyselfIsLoading),
      ]),
      filter(([, isLoggedIn, defaultId, isLoading]) => isLoggedIn && !defaultId && !isLoading),
      map(() => myselfActions.load()),
    ),
  );

  /** One that was lost would leave the home page without the company's name. */
  readonly loadCompaniesAgain$ = createEffect(() =>
    this.actions$.pipe(
      ofType(homePageInit, AppNetworkStatusChange),
      filter((action) => !('online' in action) || action.online),
      concatLatestFrom(() => [
        this.store.select(selectCompaniesError),
        this.store.select(selectCompaniesAreLoading),
        this.store.select(selectMyIds),
      ]),
      filter(([, error, isLoading]) => !!error && !isLoading),
      map(([, , , ids]) => companyActions.loadCompanies({ payload: { ids } })),
    ),
  );

  /** Most pages wait for these records: whoever opens one must not have to go home first. */
  readonly loadOnNextPage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(RouterNavigated),
      concatLatestFrom(() => this.store.select(selectMyRecordsLoad)),
      filter(([, { error }]) => !!error),
      map(() => homePageInit()),
    ),
  );

  // a newer load comes after a change of the profile: only its answer holds the change
  readonly loadMyself$ = createEffect(() =>
    this.actions$.pipe(
      ofType(myselfActions.load),
      switchMap(() =>
        this.employees.getEmployee(MYSELF, false).pipe(
          map((payload) => myselfActions.loadSuccess({ payload })),
          catchError((error: unknown) => of(myselfActions.loadFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly loadMyCompanies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(myselfActions.loadSuccess),
      map(({ payload: { profile } }) =>
        companyActions.loadCompanies({ payload: { ids: profile.companies.map((coid) => `${profile.eeid}|${coid}`) } }),
      ),
    ),
  );
}
