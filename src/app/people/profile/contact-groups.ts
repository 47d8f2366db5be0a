import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { CountriesService } from '../../core/code-tables/countries.service';
import { Address } from '../../core/employee-data/people/employee.model';
import { PhoneNumber, displayPhoneNumber } from '../../core/ids/phone-number';
import { PeopleConstants } from '../people-constants';
import { addPhoneRules } from '../phones/phone-rules';

const EMAIL =
  /^[^@.><]+(?:\.[^@.><]+)*@(?:[a-zA-Z0-9](?:[a-zA-Z0-9_-]*[a-zA-Z0-9])?\.)+[a-zA-Z0-9](?:[a-zA-Z0-9_-]*[a-zA-Z0-9])$/;
const COUNTRIES_WITH_ZIP = ['USA', 'CAN'];

/** Types of phones and addresses stand in any letter case. */
export const isOfType = (type: string | null | undefined, wanted: string): boolean => type?.toLowerCase() === wanted;

export const isCountryCodeCanOrUSA = (countryCode: string | null): boolean =>
  COUNTRIES_WITH_ZIP.includes(countryCode ?? '');

/** A text of the form, which is checked when the user leaves it. */
export const text = (value: string | null | undefined, ...validators: ValidatorFn[]) =>
  new FormControl<string | null>(value ?? null, validators);
/** Something that is chosen: it counts at once. */
export const choice = <T>(value: T | null | undefined, ...validators: ValidatorFn[]) =>
  new FormControl<T | null>(value ?? null, { validators, updateOn: 'change' });

export const emailGroup = ({ type, address }: { readonly type?: string; readonly address?: string }) =>
  new FormGroup({ address: text(address, Validators.pattern(EMAIL)), type: text(type) });
export type EmailGroup = ReturnType<typeof emailGroup>;

export function createPhoneNumbersFormGroup(phone: PhoneNumber) {
  const group = new FormGroup({
    type: new FormControl({ value: phone.type ?? null, disabled: true }),
    primary: choice(phone.primary),
    number: text(displayPhoneNumber(phone.number, phone.countryCode)),
    extension: text(phone.extension),
    private: choice(phone.private),
    countryCode: choice(phone.countryCode),
  });
  const { number, countryCode, extension } = group.controls;
  addPhoneRules({ number, countryCode, extension: hasExtension(phone.type) ? extension : undefined });
  return group;
}
export type PhoneGroup = ReturnType<typeof createPhoneNumbersFormGroup>;

export const hasExtension = (phoneType: string | null | undefined): boolean =>
  isOfType(phoneType, PeopleConstants.Work);

export function createAddressFormGroup(address: Address, countries: CountriesService) {
  const { required, maxLength } = Validators;
  const countryCode = choice(address.countryCode, required);
  const zipRule: ValidatorFn = (zip) =>
    isCountryCodeCanOrUSA(countryCode.value)
      ? (required(zip) ?? countries.validateZip(countryCode.value ?? '')?.(zip) ?? null)
      : null;
  return new FormGroup({
    type: text(address.type),
    addressLine1: text(address.addressLine1, required, maxLength(30)),
    addressLine2: text(address.addressLine2),
    city: text(address.city, required, maxLength(30)),
    county: text(address.county, maxLength(30)),
    // the list of states decides whether there must be one
    stateCode: choice(address.stateCode, required),
    zip: choice(address.zip, zipRule),
    countryCode,
  });
}
export type AddressGroup = ReturnType<typeof createAddressFormGroup>;
