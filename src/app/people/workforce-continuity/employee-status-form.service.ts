import { Injectable, inject } from '@angular/core';
import { FormBuilder } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, catchError, map, switchMap, take, throwError } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { ToastFromErrorService } from '../../core/errors/toast-from-error.service';
import { ToastType } from '../../core/errors/toast.actions';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { EmployeeStatusFormMapper } from './employee-status-form-mapper';
import { WorkforceContinuityApiService } from './workforce-continuity-api.service';
import { CHECK_IN_THANKS_PAGE } from './workforce-continuity.pages';
import {
  CheckInToastId,
  EmployeeStatusForm,
  EmployeeStatusFormResponse,
  MatchingCheck,
} from './workforce-continuity.model';
import { workforceContinuityActions } from './workforce-continuity.state';

/** The check-in that was being answered is closed, or has changed. */
const FORM_HAS_CHANGED = 520;

/** The signed-in employee's own check-in. */
@Injectable({ providedIn: 'root' })
export class EmployeeStatusFormService {
  private readonly store = inject(Store);
  private readonly api = inject(WorkforceContinuityApiService);
  private readonly myself = inject(MyselfDataService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastFromErrorService);
  private readonly builder = inject(FormBuilder);
  private readonly loading = inject(AppLoadingService);

  getFormStructureMyself$(): Observable<EmployeeStatusForm> {
    return this.myEeid().pipe(
      switchMap((eeid) => this.api.getWorkforceCheckPagesByEeid(eeid)),
      map((pages) => EmployeeStatusFormMapper.buildForm(pages ?? {}, this.builder)),
    );
  }

  submitForm(
    matchingChecks: readonly MatchingCheck[],
    formData: EmployeeStatusForm['formData'],
  ): Observable<EmployeeStatusFormResponse> {
    const submission = EmployeeStatusFormMapper.buildSubmission(matchingChecks, { formData });
    const answer$ = this.myEeid().pipe(
      switchMap((eeid) => this.api.submitEmployeeWorkforceContinuityForm(eeid, submission)),
    );
    return this.loading.watchObservable(answer$, 'EmployeeStatusFormService.submitForm').pipe(
      catchError((error: unknown) => {
        if ((error as { status?: number } | null)?.status === FORM_HAS_CHANGED) this.navigation.back();
        this.store.dispatch(this.toasts.createToastFromError(error, CheckInToastId.ERROR, ToastType.Danger));
        return throwError(() => error);
      }),
    );
  }

  private myEeid(): Observable<string> {
    return this.myself.getMyId().pipe(
      take(1),
      map((id) => splitEmployeeId(id).eeid),
    );
  }
}

@Injectable({ providedIn: 'root' })
export class EmployeeStatusFormHelperService {
  private readonly store = inject(Store);
  private readonly myself = inject(MyselfDataService);
  private readonly navigation = inject(NavigationService);

  /** The way back leads past the form, which is closed now. */
  formSubmitSuccessHandler(response: EmployeeStatusFormResponse): void {
    this.myself
      .getMyId()
      .pipe(take(1))
      .subscribe((id) => {
        this.store.dispatch(workforceContinuityActions.loadFormIds({ employeeId: splitEmployeeId(id).eeid }));
        this.navigation.forward(CHECK_IN_THANKS_PAGE, { state: { response }, replaceUrl: true });
      });
  }
}
