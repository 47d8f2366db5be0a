import { Injectable, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, mergeMap, of, switchMap, take, tap } from 'rxjs';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { WorkflowSubmitService, handleWorkflowResponse } from '../../core/changes/workflow-submit.service';
import { personPageActions } from '../../core/employee-data/people/employee.actions';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { failedChangeText } from '../failed-change';
import { PeopleConstants } from '../people-constants';
import * as edit from './edit-profile.actions';
import { VIEW_PERSONAL_INFO } from './profile-rights';

/** What a server says of an effective date that its payroll can't take. */
const PAY_PERIOD_INVALID = 'error.effectivedate.payperiod-invalid';

interface Refusal {
  readonly errors?: readonly ({ readonly general?: { readonly type?: string } } | null)[];
}

@Injectable()
export class EditProfileEffects {
  private readonly actions$ = inject(Actions);
  private readonly employees = inject(EmployeeDataService);
  private readonly people = inject(PXEmployeeService);
  private readonly myself = inject(MyselfDataService);
  private readonly workflow = inject(WorkflowSubmitService);
  private readonly overlays = inject(OverlayOpener);
  private readonly flags = inject(FeatureFlagsService);
  private readonly rights = inject(PersonRights);

  readonly userTappedEditProfile$ = this.openForm(edit.UserTappedEditProfile, PeopleConstants.EditProfileModal, () =>
    import('./personal-info-edit-form.component').then((module) => module.PersonalInfoEditFormComponent),
  );
  readonly userTappedEditNamePronunciation$ = this.openForm(
    edit.UserTappedEditNamePronunciation,
    PeopleConstants.NamePronunciationLandingModal,
    () =>
      import('../names/name-pronunciation-landing.component').then(
        (module) => module.NamePronunciationLandingComponent,
      ),
  );

  // mergeMap: a change runs to its end, whatever is sent after it
  readonly getEditedProfile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(edit.SubmitEditedProfile),
      mergeMap(({ payload: { profile } }) =>
        this.workflow
          .submit((approvers) => this.people.submitEditProfileRequest({ profile, approvers }))
          .pipe(
            handleWorkflowResponse({
              onSuccess: () => [
                edit.EditProfileSuccess({ payload: { profile } }),
                ShowTranslatedToast({
                  payload: {
                    id: 'SubmitEditFormEmployeeSuccess',
                    translationKey: 'mobile.person.updateSubmit',
                    type: ToastType.Success,
                  },
                }),
                edit.EditProfileSubmitFinished(),
              ],
              onPending: () => [
                LoadPendingWorkflowItemsCount({
                  payload: {
                    employeeId: `${profile.employeeId}|${profile.companyId}`,
                    jobCode: PeopleConstants.AddrPhoneWizard,
                  },
                }),
                edit.EditProfileSubmitFinished(),
              ],
              onWithdrawn: () => edit.EditProfileWithdrawn(),
              onFail: (error) => {
                // the user is told to look whether it went through
                if (isUnanswered(error)) this.employees.loadEmployee(profile.id);
                return [edit.EditProfileFail({ payload: { error } }), edit.EditProfileSubmitFinished()];
              },
            }),
            catchError((error: unknown) => of(edit.EditProfileFail({ payload: { error } }))),
          ),
      ),
    ),
  );

  readonly fetchProfileOnEditSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(edit.EditProfileSuccess),
        mergeMap(({ payload: { profile } }) =>
          this.people.getMyId().pipe(
            take(1),
            tap((myId) => {
              if (this.people.isSamePersonById(myId, profile.eeid)) this.myself.load();
              // at the company whose record was changed
              this.employees.loadEmployee(profile.id);
            }),
          ),
        ),
      ),
    { dispatch: false },
  );

  readonly getFailResponse$ = createEffect(() =>
    this.actions$.pipe(
      ofType(edit.EditProfileFail),
      map(({ payload }) => {
        const reason = (payload.error as Refusal | null | undefined)?.errors?.[0]?.general?.type;
        return ShowTranslatedToast({
          payload: {
            id: 'SubmitEditFormEmployeeFail',
            translationKey:
              reason === PAY_PERIOD_INVALID
                ? 'mobile.person.error.effectiveDate.invalid'
                : failedChangeText(payload.error),
            type: ToastType.Danger,
          },
        });
      }),
    ),
  );

  /** What waits for approval may have been decided since the last visit. */
  readonly countPendingOnPersonPages$ = createEffect(() =>
    this.actions$.pipe(
      ofType(personPageActions.navigatedToPersonHub, personPageActions.navigatedToPersonal),
      switchMap(({ payload: { id } }) =>
        this.rights.wholeId(id).pipe(
          switchMap((employeeId) =>
            this.rights.has(employeeId, VIEW_PERSONAL_INFO).pipe(
              take(1),
              filter(Boolean),
              switchMap(() => this.flags.isOn(flag.INBOX_COUNTS_PELLIX)),
              take(1),
              filter(Boolean),
              mergeMap(() =>
                [PeopleConstants.AddrPhoneWizard, PeopleConstants.EEOtherPhone].map((jobCode) =>
                  LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode } }),
                ),
              ),
            ),
          ),
        ),
      ),
    ),
  );

  private openForm(
    tapped: typeof edit.UserTappedEditProfile | typeof edit.UserTappedEditNamePronunciation,
    id: string,
    component: () => Promise<ModalOptions['component']>,
  ) {
    return createEffect(
      () =>
        this.actions$.pipe(
          ofType(tapped),
          mergeMap(({ payload }) => this.employees.getEmployeePersonalInformation(payload.id).pipe(take(1))),
          filter((profile) => profile !== undefined),
          tap(
            (profile) =>
              void this.overlays.openModal(async () => ({
                id,
                component: await component(),
                componentProps: { profile },
                cssClass: 'lum-form',
              })),
          ),
        ),
      { dispatch: false },
    );
  }
}
