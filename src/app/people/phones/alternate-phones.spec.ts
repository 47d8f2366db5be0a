import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { ChangeOutcome } from '../../core/changes/workflow-response';
import { WorkflowSubmitService } from '../../core/changes/workflow-submit.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { GatewayRequest } from '../../core/http/gateway-request';
import { AltPhoneNumberWorkflowService } from './alt-phone-number-workflow.service';
import { alternatePhoneRights } from './alternate-phone-rights';
import { distinctPhones } from './alternate-phones.model';

test.each<[ChangeOutcome, string | null, boolean, boolean?]>([
  [{ kind: 'success' }, 'mobile.person.updateSubmit', true],
  [{ kind: 'pending' }, 'mobile.core.successfullySubmittedRequest', true],
  [{ kind: 'failure', error: null }, 'mobile.profile.errorMessage', false],
  // it may have been carried out: another try would add the number twice, so the list must be up to date
  [{ kind: 'failure', error: new HttpErrorResponse({ status: 0 }) }, 'mobile.people.change.noAnswer', false, true],
  [{ kind: 'withdrawn' }, null, false],
])('after %j the user reads %s; taken: %s', (outcome, message, isTaken, isReloaded = isTaken) => {
  const [loadEmployee, dispatch, seen] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: GatewayRequest, useValue: {} },
      { provide: WorkflowSubmitService, useValue: { submit: () => of(outcome) } },
      { provide: EmployeeDataService, useValue: { loadEmployee } },
      { provide: Store, useValue: { dispatch } },
    ],
  });
  TestBed.inject(AltPhoneNumberWorkflowService)
    .submitAltPhoneNumberDeleteWorkflowRequest('7|C1', { number: '555' }, 'Fax')
    .subscribe(seen);
  expect(seen).toHaveBeenCalledExactlyOnceWith(isTaken);
  expect(loadEmployee.mock.calls).toEqual(isReloaded ? [['7|C1']] : []);
  const payloads = dispatch.mock.calls.map(
    ([action]) => (action as { payload: { translationKey?: string; jobCode?: string } }).payload,
  );
  expect(payloads[0]?.translationKey ?? null).toBe(message);
  expect(payloads.some(({ jobCode }) => jobCode === 'EEOtherPhone')).toBe(isReloaded);
});

test.each([
  [true, true, true],
  [true, false, false],
  [false, true, false],
])('the own flag %s and that of the person %s show the numbers: %s', (isOn, ofPerson, isShown) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: FeatureFlagsService, useValue: { isOn: () => of(isOn) } },
      { provide: PersonRights, useValue: { has: () => of(ofPerson) } },
    ],
  });
  const { canView } = TestBed.runInInjectionContext(() => alternatePhoneRights(signal('8|C1')));
  TestBed.tick();
  expect(canView()).toBe(isShown);
});

test('a number that a record holds twice is listed once, unless it is of another kind', () => {
  const phone = { type: 'Fax', number: '555', countryCode: 'USA' };
  expect(distinctPhones([phone, { ...phone }, { ...phone, type: 'Pager' }])).toHaveLength(2);
});
