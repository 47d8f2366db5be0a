import { createActionGroup, emptyProps } from '@ngrx/store';

/** The user's choice to sign in with finger or face. */
export const localAuthActions = createActionGroup({
  source: 'Local Auth',
  events: {
    'Enable Biometric Sign In': emptyProps(),
    'Disable Biometric Sign In': emptyProps(),
    'Skip Enrollment': emptyProps(),
    'Enrollment Skipped': emptyProps(),
  },
});
