import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { alternatePhoneRights } from './alternate-phone-rights';
import { distinctPhones } from './alternate-phones.model';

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
