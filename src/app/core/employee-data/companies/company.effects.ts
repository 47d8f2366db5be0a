import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, forkJoin, map, of, switchMap } from 'rxjs';
import { companyActions } from './company.actions';
import { PXEmployeeService } from '../people/px-employee.service';

@Injectable()
export class CompanyEffects {
  private readonly actions$ = inject(Actions);
  private readonly employees = inject(PXEmployeeService);

  // the companies of a newer profile replace those of an older one
  readonly loadCompanies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(companyActions.loadCompanies),
      switchMap(({ payload: { ids } }) =>
        forkJoin(
          ids.map((id) =>
            this.employees.getCompanyForEmployee(id).pipe(
              map((company) => ({ company })),
              catchError((error: unknown) => of({ error: error ?? true })),
            ),
          ),
        ),
      ),
      map((results) => {
        const companies = results.flatMap((result) => ('company' in result ? result.company : []));
        const failed = results.find((result) => 'error' in result);
        return failed
          ? companyActions.loadCompaniesFail({ payload: { error: failed.error, companies } })
          : companyActions.loadCompaniesSuccess({ payload: { companies } });
      }),
    ),
  );
}
