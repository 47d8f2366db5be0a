import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { EMPTY, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { Changes } from '../../core/changes/changes.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { EmergencyContact, toView } from './emergency-contact.model';
import { EmergencyContactFormComponent } from './emergency-contact-form.component';
import { emergencyContactActions as actions } from './emergency-contacts.actions';
import { emergencyContactsReducer } from './emergency-contacts.state';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

const eeid = '100245|C1';
const usa = { code: 'USA' };
const contact: EmergencyContact = {
  contactId: '7',
  firstName: 'Erik',
  middleName: 'Jon',
  lastName: 'Lindqvist',
  suffix: 'JR',
  relationship: 'SPS',
  gender: 'M',
  phonePreference: 'W',
  homePhone: { number: '(253) 555-0177', country: usa },
  workPhone: { number: '(206) 555-0123', country: usa, extension: '12' },
  cellPhone: { number: '(253) 555-0188', country: usa, type: { code: 'CEL', description: 'Cell' } },
};

test('who changes the first name sends all the rest as it was', async () => {
  const dispatch = vi.fn(() => EMPTY);
  const emergencyContacts = [
    actions.loadFormDataSuccess({ payload: {} }),
    actions.loadEmergencyContactsSuccess({ payload: { eeid, contacts: [toView(contact)] } }),
  ].reduce(emergencyContactsReducer, undefined);
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: { people: { emergencyContacts } } }),
      { provide: Changes, useValue: { dispatch } },
      { provide: FeatureFlagsService, useValue: { isOn: () => of(true) } },
    ],
  });
  const fixture = TestBed.createComponent(EmergencyContactFormComponent);
  fixture.componentRef.setInput('employeeId', eeid);
  fixture.componentRef.setInput('contactId', '7');
  await fixture.whenStable();
  fixture.componentInstance['form'].controls.firstName.setValue('Eric');
  (fixture.nativeElement as HTMLElement).querySelector('form')!.dispatchEvent(new Event('submit'));
  expect(dispatch.mock.calls).toMatchObject([[{ payload: { eeid, contact: { ...contact, firstName: 'Eric' } } }]]);
});
