import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, MemoizedSelector, Store } from '@ngrx/store';
import { Observable, catchError, filter, map, merge, of, switchMap, take, tap } from 'rxjs';
import { Changes } from '../../core/changes/changes.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { ToastFromErrorService } from '../../core/errors/toast-from-error.service';
import { ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { TerminationDecided } from '../employment/job-data/employment.actions';
import { ProfileToEdit } from '../profile/profile-to-edit.service';
import { EditTermination, SubmitTermination, terminationActions as actions } from './termination.actions';
import { TERMINATION_MODAL } from './termination.model';
import { TerminationService } from './termination.service';
import {
  selectCobraQualifyingReasons,
  selectRoeReasons,
  selectTerminationLoadError,
  selectTerminationTypesByCountry,
} from './termination.state';

@Injectable()
export class TerminationEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly terminations = inject(TerminationService);
  private readonly employees = inject(EmployeeDataService);
  private readonly profiles = inject(ProfileToEdit);
  private readonly changes = inject(Changes);
  private readonly dialogs = inject(FormDialogs);
  private readonly texts = inject(ShownTexts);
  private readonly toasts = inject(ToastFromErrorService);
  private readonly logger = inject(LoggerService);

  readonly openForm$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(EditTermination),
        tap(
          ({ payload }) =>
            void this.dialogs.open(
              async () => {
                await this.profiles.newest(payload.employeeId);
                const loadError = this.store.selectSignal(selectTerminationLoadError)();
                if (loadError) throw loadError as Error;
                return (await import('./edit-termination.component')).EditTerminationComponent;
              },
              {
                id: TERMINATION_MODAL,
                componentProps: { id: payload.employeeId },
              },
            ),
        ),
      ),
    { dispatch: false },
  );

  /** What is missing; after a failure the next opening asks for the rest. */
  readonly loadFormData$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EditTermination),
      switchMap(({ payload }) =>
        merge(
          this.profileOf(payload.employeeId).pipe(
            switchMap(({ companyCountryCode: countryCode }) => {
              if (!countryCode) throw new Error('The company has no country.');
              return this.ifMissing(selectTerminationTypesByCountry({ countryCode }), () =>
                this.terminations
                  .getTerminationTypes(countryCode)
                  .pipe(map((reasonSet) => actions.typesLoaded({ payload: { countryCode, reasonSet } }))),
              );
            }),
          ),
          this.ifMissing(selectCobraQualifyingReasons, () =>
            this.terminations
              .getCobraQualifyingReasons()
              .pipe(map((reasons) => actions.cobraReasonsLoaded({ payload: { reasons } }))),
          ),
          this.ifMissing(selectRoeReasons, () =>
            this.terminations
              .getRoeReasons()
              .pipe(map((reasons) => actions.roeReasonsLoaded({ payload: { reasons } }))),
          ),
        ).pipe(
          catchError((error: unknown) => {
            this.logger.warn('TerminationEffects: the form can’t be filled.', { error });
            return of(
              actions.formDataFailed({ payload: { error } }),
              this.toasts.createToastFromError(error, 'LoadTerminationFormData', ToastType.Danger),
            );
          }),
        ),
      ),
    ),
  );

  readonly submitTermination$ = this.changes.on(SubmitTermination, ({ payload: { employeeId, request, name } }) => {
    const payload = { id: employeeId };
    return {
      send: (approvers) =>
        this.terminations.submitTerminationRequest(
          employeeId,
          approvers.length > 0 ? { ...request, approvers } : request,
        ),
      mayNeedApproval: true,
      saved: () => ({ value: this.texts.translate('mobile.termination.submitted', { name: name.fullName }) }),
      refused: 'mobile.profile.errorMessage',
      lookAt: 'pellix.Employment',
      loadAnew: () => [employeeActions.loadEmployee({ payload }), TerminationDecided({ payload })],
    };
  });

  private ifMissing<T>(
    selector: MemoizedSelector<object, T | undefined>,
    load: () => Observable<Action>,
  ): Observable<Action> {
    return this.store.select(selector).pipe(
      take(1),
      filter((known) => known === undefined),
      switchMap(load),
    );
  }

  /** Fails when the person can't be loaded. */
  private profileOf(id: string): Observable<PxProfile> {
    const profile$ = this.employees.getPxProfile(id);
    return profile$.pipe(
      take(1),
      switchMap((known) => {
        if (known) return of(known);
        this.employees.loadEmployee(id);
        const failure$ = this.actions$.pipe(
          ofType(employeeActions.loadEmployeeFail),
          filter(({ payload }) => payload.id === id),
          map(({ payload }): never => {
            throw payload.error;
          }),
        );
        return merge(profile$.pipe(filter((profile) => profile !== undefined)), failure$).pipe(take(1));
      }),
    );
  }
}
