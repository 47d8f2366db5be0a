import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store } from '@ngrx/store';
import { beforeEach, describe, expect, test } from 'vitest';
import { employeeDataForTests, gatewayProfile } from '../../core/employee-data/employee-data.fixtures';
import { myselfActions } from '../../core/employee-data/myself/myself.actions';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { toEmployee, toProfile } from '../../core/employee-data/people/employee.normalizer';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { ProfileChange, SubmitEditedProfile } from './edit-profile.actions';
import { EditProfileEffects } from './edit-profile.effects';
import { restrictEditableEmails, restrictEditablePhoneNumbers } from './editable-profile';

const profileOf = (changes: Partial<PxProfile>): PxProfile => ({ ...toProfile(gatewayProfile()), ...changes });

test.each<[string, PxProfile['phoneNumbers'], string[]]>([
  [
    'alternate numbers stay out',
    [
      { type: 'Work', number: '1', primary: true },
      { type: 'Home', number: '2' },
    ],
    ['1', ''],
  ],
  ['types stand in any letter case', [{ type: 'WORK', number: '1', primary: true }], ['1', '']],
  ['no list, no places', null, []],
])('phones that can be edited: %s', (_, phoneNumbers, numbers) => {
  expect(restrictEditablePhoneNumbers(profileOf({ phoneNumbers })).map(({ number }) => number)).toEqual(numbers);
});

test('a missing kind of e-mail address gets a place behind the others', () => {
  const emails = restrictEditableEmails(profileOf({ emails: [null, { type: 'Alternate', address: 'a@b.cd' }] }));
  expect(emails.map(({ type }) => type)).toEqual(['Alternate', 'Primary']);
  expect(restrictEditableEmails(profileOf({ emails: null }))).toEqual([]);
});

describe('a change of the profile', () => {
  const peers = employeeDataForTests();
  let store: Store;
  let server: HttpTestingController;
  let seen: Action[];
  const told = () =>
    seen.map((action) => (action as { payload?: { translationKey?: string } }).payload?.translationKey);
  const change = (eeid: string): ProfileChange => ({
    ...profileOf({ eeid, id: `${eeid}|C1`, employeeId: eeid }),
    effectiveDate: 0,
  });
  const submit = (eeid: string) => {
    store.dispatch(SubmitEditedProfile({ payload: { profile: change(eeid) } }));
    return server.expectOne(({ method }) => method === 'POST');
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [...peers.providers, provideEffects(EditProfileEffects), { provide: FormDialogs, useValue: {} }],
    });
    store = TestBed.inject(Store);
    server = TestBed.inject(HttpTestingController);
    const profile = toProfile(gatewayProfile());
    store.dispatch(myselfActions.loadSuccess({ payload: { profile, employee: toEmployee(profile, 'C1', null) } }));
    seen = [];
    TestBed.inject(ScannedActionsSubject).subscribe((action) => seen.push(action));
  });

  test.each([
    ['7', 'myself', true],
    ['8', '8', false],
  ])('that of %s goes to "%s" and is loaded anew', (eeid, path, isOwn) => {
    const request = submit(eeid);
    expect(request.request.url).toContain(`/employees/${path}/profile`);
    expect(request.request.body).toMatchObject({ profile: { eeid, effectiveDate: 0 }, approvers: [] });
    request.flush({ status: 'Applied' });
    expect(told()).toContain('mobile.person.updateSubmit');
    const types = seen.map(({ type }) => type);
    expect([types.includes(myselfActions.load.type), types.includes(employeeActions.loadEmployee.type)]).toEqual([
      isOwn,
      true,
    ]);
  });

  test('one that waits for approval is told and counted', () => {
    submit('8').flush({ status: 'Pending' });
    expect(told().filter(Boolean)).toEqual(['mobile.core.successfullySubmittedRequest']);
    expect(seen).toContainEqual(
      expect.objectContaining({ payload: { employeeId: '8|C1', jobCode: 'AddrPhoneWizard' } }),
    );
  });

  test.each([
    [
      { errors: [{ general: { type: 'error.effectivedate.payperiod-invalid' } }] },
      'mobile.person.error.effectiveDate.invalid',
    ],
    [{ errors: [null] }, 'mobile.profile.errorMessage'],
    ['no record', 'mobile.profile.errorMessage'],
  ])('a refusal with %j says "%s"', (body, message) => {
    submit('8').flush(body, { status: 400, statusText: 'Bad Request' });
    expect(told().filter(Boolean)).toEqual([message]);
  });
});
