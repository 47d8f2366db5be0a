/** The id of the form's modal. */
export const EMERGENCY_CONTACT_MODAL = 'emergency-contact-modal';
