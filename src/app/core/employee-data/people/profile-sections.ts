/** The rows of a profile to which the search leads. */
export const ProfileSectionIds = {
  PROFILE: 'profile',
  PROFILE_PAY_RATE: 'pay-rate',
  PROFILE_EMPLOYEE_NUMBER: 'employee-number',
  PROFILE_TITLE: 'title',
  PROFILE_RESIDENCE: 'residence',
  PROFILE_PRIMARY_EMAIL: 'primary-e-mail',
  PROFILE_ALTERNATE_EMAIL: 'alternate-e-mail',
  PROFILE_WORKADDRESS: 'work-address',
  PROFILE_COMPANY: 'company',
  PROFILE_MANAGER: 'manager',
  PROFILE_PERSONALINFO: 'personal-info',
  PROFILE_EMPLOYMENTINFO: 'employment-info',
  PROFILE_EMERGENCY_CONTACTS: 'emergency-contacts',
  PROFILE_LICENSES: 'licenses',
} as const;

/** The element id of a profile's row, by its section or by its label. */
export const profileRowId = (name: string): string => `profile-${name.replaceAll(' ', '-')}`.toLocaleLowerCase();
