import { createAction, props } from '@ngrx/store';

export const EnableBiometricSignIn = createAction('[Local Auth] Enable Biometric Sign-In');
export const DisableBiometricSignIn = createAction('[Local Auth] Disable Biometric Sign-In');
export const SkipLocalAuthEnrollment = createAction('[Local Auth] Skip Enrollment');
export const LocalAuthEnrollmentSkipped = createAction('[Local Auth] Enrollment Skipped');
export const LocalAuthEnrollmentChanged = createAction(
  '[Local Auth] Enrollment Changed',
  props<{ payload: { readonly isEnrolled: boolean } }>(),
);
