import { Injectable, Type, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, mergeMap, switchMap, take, tap } from 'rxjs';
import { refusalOf } from '../../core/changes/change-toasts';
import { Changes } from '../../core/changes/changes.service';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { selectMyEeid } from '../../core/employee-data/employee-data.selectors';
import { myselfActions } from '../../core/employee-data/myself/myself.actions';
import { employeeActions, personPageActions } from '../../core/employee-data/people/employee.actions';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { NamePronunciationActions } from '../names/name-pronunciation.actions';
import { PeopleConstants } from '../people-constants';
import * as edit from './edit-profile.actions';
import { VIEW_PERSONAL_INFO } from './profile-rights';
import { ProfileToEdit } from './profile-to-edit.service';

/** What a server says of an effective date that its payroll can't take. */
const PAY_PERIOD_INVALID = 'error.effectivedate.payperiod-invalid';

interface Refusal {
  readonly errors?: readonly ({ readonly general?: { readonly type?: string } } | null)[];
}

@Injectable()
export class EditProfileEffects {
  private readonly actions$ = inject(Actions);
  private readonly profiles = inject(ProfileToEdit);
  private readonly people = inject(PXEmployeeService);
  private readonly changes = inject(Changes);
  private readonly dialogs = inject(FormDialogs);
  private readonly myEeid = inject(Store).selectSignal(selectMyEeid);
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

  readonly getEditedProfile$ = this.changes.on(edit.SubmitEditedProfile, ({ payload: { profile } }) => {
    const employeeId = `${profile.employeeId}|${profile.companyId}`;
    return {
      send: (approvers) => this.people.submitEditProfileRequest({ profile, approvers }),
      mayNeedApproval: true,
      saved: 'mobile.person.updateSubmit',
      refused: (error) =>
        (error as Refusal | null)?.errors?.[0]?.general?.type === PAY_PERIOD_INVALID
          ? 'mobile.person.error.effectiveDate.invalid'
          : refusalOf({ refused: 'mobile.profile.errorMessage' }, error),
      lookAt: 'pellix.Personal',
      loadAnew: () => [
        ...(profile.eeid === this.myEeid() ? [myselfActions.load()] : []),
        // at the company whose record was changed
        employeeActions.loadEmployee({ payload: { id: profile.id } }),
        NamePronunciationActions.load({ payload: { eeid: profile.eeid } }),
        LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.AddrPhoneWizard } }),
      ],
    };
  });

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
    component: () => Promise<Type<unknown>>,
  ) {
    return createEffect(
      () =>
        this.actions$.pipe(
          ofType(tapped),
          tap(({ payload }) => {
            let profile: PxProfile | undefined;
            const load = async () => {
              profile = await this.profiles.newest(payload.id);
              return component();
            };
            void this.dialogs.open(load, { id, componentProps: () => ({ profile }) });
          }),
        ),
      { dispatch: false },
    );
  }
}
