import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { inboxMayHaveChanged } from '../../core/changes/inbox-item.actions';
import { LoadPendingWorkflowItemsCountSuccess } from '../../core/changes/pending-workflow.actions';
import { pendingWorkflowFeature } from '../../core/changes/pending-workflow.state';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { NavigationService } from '../../core/navigation/navigation.service';
import { navigationFeature } from '../../core/navigation/navigation.state';
import { RouterService } from '../../core/navigation/router.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { PeopleConstants } from '../people-constants';
import { PEOPLE_FEATURE } from '../people.state';
import { EmergencyContact, fromV1, getPhoneList, toV1, toView, withUsualFirst } from './emergency-contact.model';
import { EmergencyContactPhoneRules, emergencyContactForm } from './emergency-contact-phones';
import { emergencyContactActions as actions } from './emergency-contacts.actions';
import { EmergencyContactsEffects } from './emergency-contacts.effects';
import { emergencyContactsReducer } from './emergency-contacts.state';

const usa = { code: 'USA' };
const contact = (rest: Partial<EmergencyContact> = {}): EmergencyContact => ({
  contactId: '7',
  firstName: 'Erik',
  lastName: 'Lindqvist',
  relationship: 'SPS',
  phonePreference: 'H',
  homePhone: { number: '2535550177', country: usa },
  workPhone: { number: '2065550123', country: usa, extension: 'x12' },
  cellPhone: { number: '2535550188', country: usa, type: { code: 'CEL', description: 'Cell' } },
  cellPhoneDescription: 'Cell',
  ...rest,
});
const noPhone = { number: '', country: usa };

test.each([
  ['H', {}, ['(253) 555-0177', '(206) 555-0123 ; 12', '(253) 555-0188']],
  ['W', {}, ['(206) 555-0123 ; 12', '(253) 555-0177', '(253) 555-0188']],
  ['O', {}, ['(253) 555-0188', '(253) 555-0177', '(206) 555-0123 ; 12']],
  ['W', { workPhone: noPhone }, ['(253) 555-0177', '(253) 555-0188']],
])('with %s preferred %o lists %o', (phonePreference, rest, numbers) => {
  expect(getPhoneList(contact({ phonePreference, ...rest })).map(({ number }) => number)).toEqual(numbers);
});

test('version 1 takes flat texts, and gives back the same contact with the name of its other phone', () => {
  const flat = toV1(contact());
  expect(flat).toMatchObject({ workPhone: '2065550123', workExtension: 'x12', cellPhoneDescription: 'Cell' });
  expect(toView(fromV1(flat)).phoneList.map(({ label }) => label)).toEqual([
    'pellix.HomePhoneShort',
    'pellix.WorkPhoneShort',
    'Cell',
  ]);
});

test('the usual code stands first in its list', () => {
  const codes = (text: string) => [...text].map((code) => ({ code }));
  expect(withUsualFirst({ relationship: codes('AZBZ'), gender: codes('FM') })).toEqual({
    relationship: codes('ZABZ'),
    gender: codes('FM'),
  });
});

describe('the phones of the form', () => {
  const wrongAfter = (changes: readonly Record<string, string>[], hasCountries = true): string[] => {
    const form = emergencyContactForm();
    new EmergencyContactPhoneRules(form, () => hasCountries).start();
    for (const change of changes) form.patchValue(change);
    return Object.entries(form.controls).flatMap(([name, { invalid }]) =>
      invalid && /phone(?!Pref)/i.test(name) ? name : [],
    );
  };
  const home = { homePhone: '(253) 555-0177', homePhoneCountry: 'USA' };

  test.each<[string, Record<string, string>[], string[]]>([
    ['nothing is asked for at first', [{}], []],
    ['the preferred one is', [{ phonePreference: 'H' }], ['homePhone']],
    [
      'the other phone with its kind and country',
      [{ phonePreference: 'O' }],
      ['cellPhoneCountry', 'cellPhone', 'cellPhoneType'],
    ],
    ['no longer once another is preferred', [{ phonePreference: 'O' }, { phonePreference: 'H', ...home }], []],
    ['an extension asks for its number', [{ workExtension: '12' }], ['workPhone']],
    ['and lets it go', [{ workExtension: '12' }, { workExtension: '' }], []],
    ['a number asks for its country', [{ homePhone: '2535550177' }], ['homePhoneCountry']],
    ['a number that was typed has to be one', [{ ...home, homePhone: '555' }], ['homePhone']],
    ['a number can be taken out again', [home, { homePhone: '' }], []],
    ['unless it is preferred', [{ ...home, phonePreference: 'H' }, { homePhone: '' }], ['homePhone']],
    [
      'choosing the preferred phone takes its number as it is',
      [{ ...home, homePhone: '555' }, { phonePreference: 'H' }],
      [],
    ],
  ])('%s', (_, changes, wrong) => {
    expect(wrongAfter(changes)).toEqual(wrong);
  });

  test('without countries none is asked for', () => {
    expect(wrongAfter([{ homePhone: '2535550177', phonePreference: 'H' }], false)).toEqual([]);
  });
});

describe('changes', () => {
  const [back, home] = [vi.fn(), vi.fn()];
  const eeid = '100245|C1';
  let store: Store;
  let server: HttpTestingController;
  let seen: Action[];
  let mayView: boolean;
  const types = () => seen.map(({ type }) => type.replace(/^.*\] /, ''));

  beforeEach(() => {
    vi.clearAllMocks();
    mayView = true;
    TestBed.configureTestingModule({
      providers: [
        ...gatewayForTests().providers,
        provideKeysAsTexts(),
        provideState(navigationFeature),
        provideState(pendingWorkflowFeature),
        provideState(PEOPLE_FEATURE, { emergencyContacts: emergencyContactsReducer }),
        provideEffects(EmergencyContactsEffects),
        { provide: FeatureFlagsService, useValue: { isOn: () => of(false) } },
        { provide: MyselfDataService, useValue: { isMyself: () => of(true) } },
        { provide: PersonRights, useValue: { wholeId: () => of(eeid), has: () => of(mayView) } },
        { provide: ModalController, useValue: {} },
        { provide: NavigationService, useValue: { back, home } },
        {
          provide: RouterService,
          useValue: { componentTree: of([{ component: 'EmergencyContactDetailsPage', params: { contactId: '7' } }]) },
        },
      ],
    });
    store = TestBed.inject(Store);
    server = TestBed.inject(HttpTestingController);
    seen = [];
    TestBed.inject(ScannedActionsSubject).subscribe((action) => seen.push(action));
  });

  test('who may not see them is led home', () => {
    mayView = false;
    store.dispatch(actions.navigatedToEmergencyContactsPage({ payload: { id: eeid } }));
    expect([home.mock.calls.length, types().at(-1)]).toEqual([1, 'Show Translated']);
    server.expectNone(() => true);
  });

  test('a visit asks for the list again when a change may have been approved since', () => {
    const visit = () => {
      store.dispatch(actions.navigatedToEmergencyContactsPage({ payload: { id: eeid } }));
      return types().filter((type) => type === 'Load Emergency Contacts').length;
    };
    store.dispatch(actions.loadEmergencyContactsSuccess({ payload: { eeid, contacts: [toView(contact())] } }));
    expect(visit()).toBe(0);
    store.dispatch(inboxMayHaveChanged());
    expect(visit()).toBe(1);
    store.dispatch(actions.loadEmergencyContactsSuccess({ payload: { eeid, contacts: [toView(contact())] } }));
    const waiting = { employeeId: eeid, jobCode: PeopleConstants.Contacts, count: 1 };
    store.dispatch(LoadPendingWorkflowItemsCountSuccess({ payload: waiting }));
    expect(visit()).toBe(2);
  });
});
