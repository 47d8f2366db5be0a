import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { DeviceContact } from '../../platform/device-contacts';
import { Person } from './device-contacts-utils.service';

export const contactsAddActions = createActionGroup({
  source: 'Contacts Add',
  events: {
    'Add Contact': props<{ payload: Person }>(),
    'Add Contact Success': props<{ payload: DeviceContact }>(),
    'Add Contact Fail': props<{ payload: unknown }>(),
  },
});

export const contactsEditActions = createActionGroup({
  source: 'Contacts Edit',
  events: {
    'Edit Existing Contact': props<{ payload: Person }>(),
    'Edit Existing Contact Success': props<{ payload: DeviceContact }>(),
    'Edit Existing Contact Fail': props<{ payload: unknown }>(),
    'Not Authorized': emptyProps(),
  },
});
