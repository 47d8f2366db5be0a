import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { Observable, distinctUntilChanged, skip, startWith } from 'rxjs';
import { phoneNumberValidatorForCountryField } from '../../core/ids/phone-number';
import { PhoneTypeCode } from '../people-constants';

const text = (...validators: ValidatorFn[]) => new FormControl<string | null>('', validators);
/** Blanks are no name. */
const validateEmpty: ValidatorFn = ({ value }) => (String(value ?? '').trim() ? null : { required: true });

export const emergencyContactForm = () =>
  new FormGroup({
    firstName: text(Validators.required, validateEmpty),
    middleName: text(),
    lastName: text(Validators.required, validateEmpty),
    suffix: text(),
    relationship: text(Validators.required),
    gender: text(),
    phonePreference: text(Validators.required),
    homePhoneCountry: text(),
    homePhone: text(),
    workPhoneCountry: text(),
    workPhone: text(),
    workExtension: text(),
    cellPhoneCountry: text(),
    cellPhone: text(),
    cellPhoneType: text(),
  });
export type EmergencyContactForm = ReturnType<typeof emergencyContactForm>;

const NUMBERS = { H: 'homePhone', W: 'workPhone', O: 'cellPhone' } as const;
const COUNTRIES = { H: 'homePhoneCountry', W: 'workPhoneCountry', O: 'cellPhoneCountry' } as const;
type PhoneType = keyof typeof NUMBERS;
/** A check tells the old value again, which is no change. */
const changesOf = (field: FormControl<string | null>): Observable<string | null> =>
  field.valueChanges.pipe(startWith(field.value), distinctUntilChanged(), skip(1));
const TYPES = Object.keys(NUMBERS) as PhoneType[];

/**
 * Which of the three phones have to be given, and which of them rightly. Everything is decided at the moment of a check, by
 * what the fields hold then.
 */
export class EmergencyContactPhoneRules {
  /** Changed since the preferred phone was last chosen. A stored number in an odd form doesn't keep a contact from being saved. */
  private typed = new Set<PhoneType>();
  /** Their number was taken out: the country that is left asks for nothing. */
  private readonly emptied = new Set<PhoneType>();

  constructor(
    private readonly form: EmergencyContactForm,
    /** Whether the server wants them. */
    private readonly hasCountries: () => boolean,
  ) {
    const { phonePreference, workExtension, cellPhoneType } = form.controls;
    for (const type of TYPES) {
      const [number, country] = [form.controls[NUMBERS[type]], form.controls[COUNTRIES[type]]];
      const checkForm = phoneNumberValidatorForCountryField(country);
      number.addValidators([
        (control) => (this.isRequired(type) ? Validators.required(control) : null),
        (control) => (this.isChecked(type) ? checkForm(control) : null),
      ]);
      country.addValidators((control) => (this.needsCountry(type) ? Validators.required(control) : null));
      changesOf(number).subscribe((value) => {
        this.typed.add(type);
        if (value) this.emptied.delete(type);
        else this.emptied.add(type);
        this.check();
      });
      changesOf(country).subscribe(() => {
        this.emptied.delete(type);
        this.check();
      });
    }
    cellPhoneType.addValidators((control) => (this.isRequired('O') ? Validators.required(control) : null));
    changesOf(phonePreference).subscribe(() => {
      this.typed = new Set();
      this.check();
    });
    changesOf(workExtension).subscribe(() => this.check());
    changesOf(cellPhoneType).subscribe(() => this.check());
  }

  /** Whether the form asks for this phone. */
  isRequired(type: PhoneType): boolean {
    const { phonePreference, workExtension, cellPhone, cellPhoneType } = this.form.controls;
    if (phonePreference.value === type || this.hasCountry(type)) return true;
    if (type === PhoneTypeCode.WORK) return !!workExtension.value;
    return type === PhoneTypeCode.OTHER && !!(cellPhone.value || cellPhoneType.value);
  }

  /** After the form was filled: nothing of it was typed. */
  start(): void {
    this.typed = new Set();
    this.emptied.clear();
    this.check();
  }

  private isChecked(type: PhoneType): boolean {
    if (type === PhoneTypeCode.OTHER || (type === PhoneTypeCode.WORK && this.form.controls.workExtension.value)) {
      return true;
    }
    return this.typed.has(type) && this.hasCountry(type);
  }

  private needsCountry(type: PhoneType): boolean {
    return (
      this.hasCountries() && (!!this.form.controls[NUMBERS[type]].value || (type === 'O' && this.isRequired(type)))
    );
  }

  private hasCountry(type: PhoneType): boolean {
    return this.hasCountries() && !this.emptied.has(type) && !!this.form.controls[COUNTRIES[type]].value;
  }

  private check(): void {
    const { controls } = this.form;
    const fields: AbstractControl[] = TYPES.flatMap((type) => [controls[NUMBERS[type]], controls[COUNTRIES[type]]]);
    for (const field of [...fields, controls.cellPhoneType]) field.updateValueAndValidity();
  }
}
