/** The kind of a phone, for the contacts of a person. */
export const PhoneTypeCode = { HOME: 'H', WORK: 'W', OTHER: 'O' } as const;
export type PhoneTypeCode = (typeof PhoneTypeCode)[keyof typeof PhoneTypeCode];

export const PeopleConstants = {
  /** Kinds of change, as the server's workflow names them: what waits for approval is counted under them. */
  Contacts: 'Contacts',
  AddrPhoneWizard: 'AddrPhoneWizard',
  EEOtherPhone: 'EEOtherPhone',
  Picture: 'Picture',
  JobPosition: 'JobPosition',
  Licenses: 'EELicenses',
  Documents: 'EEDocuments',

  /** Ids of modals. */
  EditProfileModal: 'edit-profile-modal',
  NamePronunciationLandingModal: 'name-pronunciation-landing-modal',

  /** Countries, as companies have them. */
  USA: 'USA',
  Canada: 'CAN',
  /** Types of phones and addresses, in lower case: records write them in any. */
  Home: 'home',
  Work: 'work',
} as const;
