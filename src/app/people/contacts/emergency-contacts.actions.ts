import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { EmergencyContact, EmergencyContactFormData, EmergencyContactView } from './emergency-contact.model';

interface Change {
  readonly eeid: string;
  readonly contact: EmergencyContact;
}
interface Of {
  readonly eeid: string;
}

/** `eeid` is always the whole id: number and company. */
export const emergencyContactActions = createActionGroup({
  source: 'Emergency Contacts',
  events: {
    'Navigated To Emergency Contacts Page': props<{ payload: { readonly id: string } }>(),
    'Navigated To Emergency Contact Details Page': props<{ payload: { readonly id: string } }>(),
    'Load Emergency Contacts': props<{ payload: Of }>(),
    'Load Emergency Contacts Success': props<{
      payload: Of & { readonly contacts: readonly EmergencyContactView[] };
    }>(),
    'Load Emergency Contacts Fail': props<{ payload: Of & { readonly error: unknown } }>(),
    'Load Form Data': emptyProps(),
    'Load Form Data Success': props<{ payload: EmergencyContactFormData }>(),
    'Load Form Data Fail': props<{ payload: { readonly error: unknown } }>(),
    /** Without a contact the form adds one. */
    'Open Emergency Contact Modal': props<{
      payload: { readonly employeeId: string; readonly contactId?: string };
    }>(),
    'Create Emergency Contact': props<{ payload: Change }>(),
    'Edit Emergency Contact': props<{ payload: Change }>(),
    'Remove Emergency Contact': props<{ payload: Of & { readonly contact: EmergencyContactView } }>(),
    /** Nobody has to approve it. */
    'Emergency Contact Removed': props<{ payload: Of & { readonly contactId: string } }>(),
  },
});
