import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, MemoizedSelector, Store } from '@ngrx/store';
import { Observable, catchError, filter, map, merge, mergeMap, of, switchMap, take, tap } from 'rxjs';
import { WorkflowSubmitService, handleWorkflowResponse } from '../../core/changes/workflow-submit.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { ToastFromErrorService } from '../../core/errors/toast-from-error.service';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { TerminationDecided } from '../employment/job-data/employment.actions';
import { showFailedChange } from '../failed-change';
import { EditTermination, SubmitTermination, terminationActions as actions } from './termination.actions';
import { TERMINATION_MODAL } from './termination.model';
import { TerminationService } from './termination.service';
import { selectCobraQualifyingReasons, selectRoeReasons, selectTerminationTypesByCountry } from './termination.state';

const tell = (translationKey: string, name: string): Action =>
  ShowTranslatedToast({
    payload: { id: 'SubmitTermination', translationKey, translationParams: { name }, type: ToastType.Success },
  });

@Injectable()
export class TerminationEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly terminations = inject(TerminationService);
  private readonly employees = inject(EmployeeDataService);
  private readonly workflow = inject(WorkflowSubmitService);
  private readonly overlays = inject(OverlayOpener);
  private readonly toasts = inject(ToastFromErrorService);
  private readonly logger = inject(LoggerService);

  readonly openForm$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(EditTermination),
        tap(
          ({ payload }) =>
            void this.overlays.openModal(async () => ({
              id: TERMINATION_MODAL,
              component: (await import('./edit-termination.component')).EditTerminationComponent,
              componentProps: { id: payload.employeeId },
              cssClass: 'lum-form',
            })),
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

  // mergeMap: a request runs to its end, whatever is sent after it
  readonly submitTermination$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubmitTermination),
      mergeMap(({ payload: { employeeId, request, name } }) => {
        // also after a failure: the employment may have ended although no answer came
        const payload = { id: employeeId };
        const anew = [employeeActions.loadEmployee({ payload }), TerminationDecided({ payload })];
        return this.workflow
          .submit((approvers) =>
            this.terminations.submitTerminationRequest(
              employeeId,
              approvers.length > 0 ? { ...request, approvers } : request,
            ),
          )
          .pipe(
            handleWorkflowResponse({
              onSuccess: () => [actions.submitSuccess(), tell('mobile.termination.submitted', name.fullName), ...anew],
              onPending: () => [actions.submitPending(), tell('mobile.termination.pending', name.fullName), ...anew],
              onFail: (error) => [actions.submitFail({ payload: { error } }), showFailedChange(error), ...anew],
              onWithdrawn: () => actions.submitWithdrawn(),
            }),
          );
      }),
    ),
  );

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
