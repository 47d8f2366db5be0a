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
