import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { Subject, of } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { CountriesService, StateOption } from '../../core/code-tables/countries.service';
import { CalendarDay } from '../../core/dates/time-kinds';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { ProfileChange } from './edit-profile.actions';
import { PersonalInfoEditFormComponent } from './personal-info-edit-form.component';

const profile = {
  eeid: '7',
  id: '7|C1',
  firstName: 'Maya',
  lastName: 'Lindqvist',
  preferredNameOrEmpty: '',
  emails: null,
  phoneNumbers: null,
  addresses: [
    { type: 'HOME', addressLine1: '1 Main', city: 'Tacoma', stateCode: 'WA', zip: '98402', countryCode: 'USA' },
  ],
} as unknown as PxProfile;

let states: Record<string, Subject<readonly StateOption[]>>;
let dispatch: { readonly mock: { readonly calls: readonly (readonly unknown[])[] } };
let fixture: ComponentFixture<PersonalInfoEditFormComponent>;

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

beforeEach(async () => {
  states = { USA: new Subject(), CAN: new Subject(), SGP: new Subject() };
  const countries = {
    getCountries: () => of([]),
    getStateOptionsForCountry: (code: string) => states[code],
    validateZip: () => null,
  };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideMockStore({ initialState: {} }),
      { provide: AuthDataService, useClass: FakeSession },
      { provide: CountriesService, useValue: countries },
      { provide: FeatureFlagsService, useValue: { isOn: () => of(true) } },
    ],
  });
  dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  fixture = TestBed.createComponent(PersonalInfoEditFormComponent);
  fixture.componentRef.setInput('profile', profile);
  await fixture.whenStable();
});

const controls = () => fixture.componentInstance['profileForm'].controls;
const sent = () =>
  dispatch.mock.calls.map(([action]) => (action as { payload: { profile: ProfileChange } }).payload.profile);
const submit = () => (fixture.nativeElement as HTMLElement).querySelector('form')!.dispatchEvent(new Event('submit'));

test('nothing of the former country is sent with the new one, and a country without states needs none', async () => {
  const address = controls().addresses.at(0).controls;
  address.countryCode.setValue('CAN');
  expect([address.stateCode.value, address.zip.value]).toEqual([null, null]);
  submit();
  expect(sent()).toEqual([]);

  address.countryCode.setValue('SGP');
  states['CAN'].next([{ stateCode: 'AB', state: 'Alberta' }]);
  expect(address.stateCode.value).toBeNull();
  states['SGP'].next([]);
  await fixture.whenStable();
  submit();
  expect(sent()[0].addresses).toMatchObject([{ countryCode: 'SGP', stateCode: null, zip: null }]);
});

test('who only tries another country finds the state and the postal code as they were', () => {
  const address = controls().addresses.at(0).controls;
  for (const [code, first] of [
    ['CAN', 'AB'],
    ['USA', 'AK'],
  ]) {
    address.countryCode.setValue(code);
    states[code].next([{ stateCode: first, state: first }]);
  }
  expect([address.stateCode.value, address.zip.value]).toEqual(['WA', '98402']);
});

test('a number from abroad keeps its “+” when only its country changes', async () => {
  fixture = TestBed.createComponent(PersonalInfoEditFormComponent);
  const phone = { type: 'Home', number: '+46 8 123 45 67', countryCode: 'SWE', primary: true };
  fixture.componentRef.setInput('profile', { ...profile, phoneNumbers: [phone] });
  await fixture.whenStable();
  const { countryCode, number } = controls().phoneNumbers.at(0).controls;
  countryCode.setValue('USA');
  // the element tells of each new text, whoever has put it in
  const field = (fixture.nativeElement as HTMLElement).querySelector('pxa-phone-field orvo-input')!;
  field.dispatchEvent(new CustomEvent('orvoChange'));
  expect(number.value).toBe('+4681234567');
  // what somebody types, or the browser fills in without the focus, is written as the country does
  field.dispatchEvent(new Event('input'));
  expect(number.value).toBe('(468) 123-4567');
});

test('an address without a state can be sent while the states of its country load', async () => {
  fixture = TestBed.createComponent(PersonalInfoEditFormComponent);
  const address = { ...profile.addresses![0], stateCode: null, countryCode: 'SGP' };
  fixture.componentRef.setInput('profile', { ...profile, addresses: [address] });
  await fixture.whenStable();
  submit();
  expect(sent()).toHaveLength(1);
});

test('states that don’t come can be asked for again', async () => {
  const page = fixture.nativeElement as HTMLElement;
  states['USA'].error(new Error('offline'));
  await fixture.whenStable();
  const retry = page.querySelector<HTMLElement>('[role=alert] orvo-button')!;
  states['USA'] = new Subject();
  retry.click();
  states['USA'].next([{ stateCode: 'WA', state: 'Washington' }]);
  await fixture.whenStable();
  expect(page.querySelector('[role=alert]')).toBeNull();
  expect(controls().addresses.at(0).controls.stateCode.value).toBe('WA');
});

test('a work address isn’t edited as the home address, which can be added', async () => {
  const work = { type: 'Work', addressLine1: '9 Plant Road', city: 'Tacoma', countryCode: 'USA' };
  fixture = TestBed.createComponent(PersonalInfoEditFormComponent);
  fixture.componentRef.setInput('profile', { ...profile, addresses: [work] });
  await fixture.whenStable();
  expect(controls().addresses).toHaveLength(0);
  expect(fixture.componentInstance['getUpdatedPXEmployeeProfileRequest']().addresses).toEqual([work]);

  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[data-automation=add-home-address]')!.click();
  await fixture.whenStable();
  const home = { addressLine1: '1 Main', city: 'Tacoma', countryCode: 'USA' };
  controls().addresses.at(0).patchValue(home);
  states['USA'].next([{ stateCode: 'WA', state: 'Washington' }]);
  controls().addresses.at(0).patchValue({ zip: '98402' });
  submit();
  expect(sent()[0].addresses).toMatchObject([{ ...home, type: 'Home', stateCode: 'WA', zip: '98402' }, work]);
});

test('the day on show is sent, wherever the user is', () => {
  states['USA'].next([{ stateCode: 'WA', state: 'Washington' }]);
  controls().effectiveImmediately.setValue(false);
  controls().effectiveDate.setValue('2024-03-19' as CalendarDay);
  submit();
  expect(sent()[0].effectiveDate).toBe(Date.UTC(2024, 2, 19));
});
