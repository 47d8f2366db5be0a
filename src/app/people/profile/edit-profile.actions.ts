import { createAction, props } from '@ngrx/store';
import { PxProfile } from '../../core/employee-data/people/employee.model';

/** The whole record of a person with what was changed in it. */
export type ProfileChange = PxProfile & {
  /** 00:00 in Greenwich of the day from which the change holds. */
  readonly effectiveDate: number;
};

export const UserTappedEditProfile = createAction(
  '[Personal Info] User Tapped Edit Profile',
  props<{ payload: { readonly id: string } }>(),
);
export const UserTappedEditNamePronunciation = createAction(
  '[Personal Info] User Tapped Edit Name Pronunciation',
  props<{ payload: { readonly id: string } }>(),
);
export const SubmitEditedProfile = createAction(
  '[Personal Info] Submit Edited Profile',
  props<{ payload: { readonly profile: ProfileChange } }>(),
);
export const EditProfileSuccess = createAction(
  '[Personal Info] Edit Profile Success',
  props<{ payload: { readonly profile: ProfileChange } }>(),
);
export const EditProfileFail = createAction(
  '[Personal Info] Edit Profile Fail',
  props<{ payload: { readonly error: unknown } }>(),
);
/** The user named no approver. */
export const EditProfileWithdrawn = createAction('[Personal Info] Edit Profile Withdrawn');
export const EditProfileSubmitFinished = createAction('[Personal Info] Edit Profile Submit Finished');
